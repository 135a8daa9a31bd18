/** Generates the four animations for the animation block. Run it with `npx tsx scripts/buildAnimations.ts`. */
import { writeFileSync } from 'node:fs';

/**
 * Assembles Lottie documents as plain objects and writes one JSON file for each. Small helpers
 * wrap values as fixed or animated properties, shapes are gathered into coloured groups and groups
 * into layers, and a function per kind of object returns what one object needs. All of them draw
 * from one seeded generator, so the order of the calls is part of the result: an extra draw shifts
 * the values of everything after it. The folder has to exist before the run, because writing a
 * file does not create it.
 */
const FOLDER = 'src/content/blocks/animation/generated';
/** The animation is square and covers the screen, so phones and desktops both show its centre. */
const SIZE = 1000;
/**
 * At 30 frames per second, this is 6 seconds. The latest possible ends fit in: 60 + 120 for a
 * balloon, 60 + 115 for confetti, 120 + 16 + 42 for the last firework and 70 + 110 for a
 * snowflake.
 */
const FRAMES = 180;

type Point = [x: number, y: number];
type Keyframe = [frame: number, value: number[]];

/**
 * State of a multiplicative generator. It must not be 0 or a multiple of the modulus, or each
 * later value would be 0 as well. A constant start makes repeated runs write the same files.
 */
let seed = 7;
/**
 * Both limits can occur, but about half as often as the whole numbers between them, because of the
 * rounding. The first call turns 7 into 117649, a tiny fraction of the modulus, and so returns
 * `min`.
 */
function between(min: number, max: number) {
  seed = (seed * 16807) % 2147483647;
  return Math.round(min + (seed / 2147483647) * (max - min));
}

const COLORS = [
  [0.98, 0.4, 0.49],
  [1, 0.76, 0.03],
  [0.26, 0.65, 0.96],
  [0.18, 0.73, 0.52],
  [0.61, 0.42, 0.93],
];
const anyColor = () => COLORS[between(0, COLORS.length - 1)];
const times = <T>(count: number, make: (index: number) => T) =>
  Array.from({ length: count }, (_, index) => make(index));

/**
 * Two control points of a Bézier curve as x1, y1, x2, y2: the first shapes how a value leaves its
 * keyframe, the second how it reaches the next. Where x equals y in both, the speed is constant.
 */
const easings = { linear: [0.3, 0.3, 0.7, 0.7], out: [0.1, 0.8, 0.3, 1], sway: [0.4, 0, 0.6, 1] };
const fixed = (value: unknown) => ({ a: 0, k: value });

function animated(keyframes: Keyframe[], easing: keyof typeof easings = 'linear') {
  const [x1, y1, x2, y2] = easings[easing];
  return { a: 1, k: keyframes.map(([t, s]) => ({ t, s, o: { x: x1, y: y1 }, i: { x: x2, y: y2 } })) };
}

const ellipse = (size: Point, centre: Point = [0, 0]) => ({ ty: 'el', s: fixed(size), p: fixed(centre) });
const box = (size: Point, centre: Point = [0, 0]) => ({
  ty: 'rc',
  s: fixed(size),
  p: fixed(centre),
  r: fixed(1),
});

/** A group of filled shapes. In a list of groups, the first is on top. */
const group = (color: number[], ...shapes: object[]) => ({
  ty: 'gr',
  it: [
    ...shapes,
    { ty: 'fl', c: fixed([...color, 1]), o: fixed(100) },
    { ty: 'tr', p: fixed([0, 0]), a: fixed([0, 0]), s: fixed([100, 100]), r: fixed(0), o: fixed(100) },
  ],
});

/** `motion` contains position (p), rotation (r), scale (s) and opacity (o). */
const layer = (start: number, end: number, motion: object, ...shapes: object[]) => ({
  ty: 4,
  ip: start,
  op: end,
  st: 0,
  sr: 1,
  ks: { a: fixed([0, 0]), s: fixed([100, 100]), r: fixed(0), o: fixed(100), ...motion },
  shapes,
});

/** Moves steadily from one height to another, while swaying from side to side. */
function drift(start: number, end: number, from: number, to: number, sway: number) {
  // Only the middle of the path keeps 20 from the edges. The sway is added to it, so an object can
  // cross them for a while.
  const x = between(20, SIZE - 20);
  // Four keyframes, a third of the time apart: from 0 to 100, they are at 0, 33, 67 and 100. Each
  // picks its own offset from the same x, so the offsets do not add up.
  const turns = times(
    4,
    (turn): Keyframe => [Math.round(start + ((end - start) * turn) / 3), [x + between(-sway, sway)]],
  );
  // Splits the position into separate x and y properties, which lets the sideways motion ease at
  // each turn while the height changes at constant speed.
  return {
    s: true,
    x: animated(turns, 'sway'),
    y: animated([
      [start, [from]],
      [end, [to]],
    ]),
  };
}

const fadeOut = (from: number, end: number) =>
  animated([
    [from, [100]],
    [end, [0]],
  ]);

/**
 * The path begins and ends out of sight. At the largest scale, 115, the top is about 43 above the
 * centre, less than the 50 below the edge at the start, and the string ends about 128 below it,
 * less than the 140 at the end.
 */
function balloon() {
  const start = between(0, 60);
  const end = start + between(95, 120);
  const scale = between(70, 115);
  const color = anyColor();
  return layer(
    start,
    end,
    {
      p: drift(start, end, SIZE + 50, -140, 25),
      r: animated(
        [
          [start, [between(-10, 10)]],
          [end, [between(-10, 10)]],
        ],
        'sway',
      ),
      s: fixed([scale, scale]),
    },
    group(
      color.map(part => Math.round(50 + 50 * part) / 100),
      ellipse([10, 18], [-14, -16]),
    ),
    group(color, ellipse([60, 74]), ellipse([10, 8], [0, 39])),
    group([0.6, 0.64, 0.7], box([1, 70], [0, 76])),
  );
}

function confetto() {
  const start = between(0, 60);
  const end = start + between(70, 115);
  // Squeezing the height to 15% and back looks like a piece of paper turning over. With seven
  // keyframes, the even ones, including the first and the last, show it at full height.
  const flips = times(
    7,
    (flip): Keyframe => [Math.round(start + ((end - start) * flip) / 6), [100, flip % 2 ? 15 : 100]],
  );
  const motion = {
    p: drift(start, end, -20, SIZE + 20, 45),
    r: animated([
      [start, [between(0, 180)]],
      [end, [between(-540, 720)]],
    ]),
    s: animated(flips),
  };
  return layer(start, end, motion, group(anyColor(), box([between(8, 13), between(5, 9)])));
}

/**
 * Rockets follow each other every 15 frames. The one with index 2 rises from frame 30 to 46 and is
 * gone at 88.
 */
function firework(index: number) {
  const start = index * 15;
  const burst = start + 16;
  const end = burst + 42;
  const [x, y] = [between(260, 740), between(270, 560)];
  const color = COLORS[index % COLORS.length];
  // Spreads sparks evenly on a circle around the layer's origin: 24 of them are 15 degrees apart.
  // The scale of the layer makes the ring grow, so the radius is the one at 100%.
  const ring = (count: number, radius: number) =>
    times(count, spark => {
      const angle = (2 * Math.PI * spark) / count;
      return ellipse([6, 6], [Math.round(radius * Math.cos(angle)), Math.round(radius * Math.sin(angle))]);
    });
  const scale = between(85, 130);
  const spreading = {
    p: animated([
      [burst, [x, y]],
      [end, [x, y + 30]],
    ]),
    s: animated(
      [
        [burst, [5, 5]],
        [end, [scale, scale]],
      ],
      'out',
    ),
    o: fadeOut(burst + 22, end),
  };
  // The rocket's layer ends at the frame where that of the sparks begins, at the same point. The
  // caller has to flatten these pairs into one list.
  return [
    layer(
      start,
      burst,
      {
        p: animated([
          [start, [x, SIZE]],
          [burst, [x, y]],
        ]),
      },
      group(color, ellipse([4, 22])),
    ),
    layer(
      burst,
      end,
      spreading,
      group(color, ...ring(24, 130), ...ring(10, 55)),
      group(anyColor(), ...ring(17, 95)),
    ),
  ];
}

/** A bluish rim keeps a flake visible on white. */
function snowflake() {
  // Flakes can stop as high as 800, still on the screen, so they fade during their last 20 frames
  // instead of vanishing at once.
  const start = between(0, 70);
  const end = start + between(85, 110);
  const size = between(4, 10);
  const motion = {
    p: drift(start, end, between(-150, -10), between(800, SIZE), 30),
    o: fadeOut(end - 20, end),
  };
  return layer(
    start,
    end,
    motion,
    group([1, 1, 1], ellipse([size, size])),
    group([0.66, 0.79, 0.92], ellipse([size + 3, size + 3])),
  );
}

/**
 * The order of these entries decides which random numbers each animation gets, and their keys
 * become the file names.
 */
const animations = {
  balloons: times(26, balloon),
  confetti: times(110, confetto),
  fireworks: times(9, firework).flat(),
  snow: times(110, snowflake),
};

for (const [name, layers] of Object.entries(animations)) {
  const data = { v: '5.7.0', nm: name, fr: 30, ip: 0, op: FRAMES, w: SIZE, h: SIZE, layers };
  writeFileSync(`${FOLDER}/${name}.json`, `${JSON.stringify(data)}\n`);
}
