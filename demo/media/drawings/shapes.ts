/** The colours and basic shapes of the drawings, as SVG markup for a size of 1600 x 900. */
export const SHEET = { width: 1600, height: 900 };

export const INK = '#1f3044';
export const TEAL = '#0f7b70';
export const MINT = '#8fd0c0';
export const RED = '#e0583f';
export const GOLD = '#f4b740';
export const BLUE = '#3f7fbf';
export const STEEL = '#9fb1c1';
export const WOOD = '#c98a4b';
export const CREAM = '#fbf6ea';
export const WHITE = '#ffffff';

export const rect = (x: number, y: number, width: number, height: number, fill: string, radius = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"/>`;
/**
 * `rx` and `ry` are half the width and half the height, unlike the full sizes that `rect` takes.
 */
export const oval = (x: number, y: number, rx: number, ry: number, fill: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}"/>`;
export const disc = (x: number, y: number, radius: number, fill: string) => oval(x, y, radius, radius, fill);
export const shape = (path: string, fill: string) => `<path d="${path}" fill="${fill}"/>`;
/**
 * The round ends extend a stroke by half its width, so a dash of length 0 still shows as a dot.
 * `wing` draws its rivets this way with `0 22`.
 */
export const line = (path: string, color: string, width: number, dashes = 'none') =>
  `<path d="${path}" fill="none" stroke="${color}" stroke-width="${width}" stroke-dasharray="${dashes}" stroke-linecap="round" stroke-linejoin="round"/>`;

/**
 * SVG applies the transformations from right to left: the content is scaled, then turned around
 * its own origin, then moved. So `x` and `y` are not scaled, and content should be drawn around 0
 * 0. Positive angles turn clockwise. Calls can be nested, as the leaves of a plant are.
 */
export const place = (x: number, y: number, scale: number, content: string, angle = 0) =>
  `<g transform="translate(${x} ${y}) rotate(${angle}) scale(${scale})">${content}</g>`;
export const faint = (opacity: number, content: string) => `<g opacity="${opacity}">${content}</g>`;
export const repeat = (count: number, render: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => render(index)).join('');

/**
 * The gradient has a fixed id, so a drawing should use this once; a second sky would repeat the
 * id. `x2="0" y2="1"` makes it run downwards, and the lower colour is reached at 80 % of the
 * height.
 */
export const sky = (top: string, bottom: string) =>
  `<linearGradient id="sky" x2="0" y2="1"><stop stop-color="${top}"/><stop offset=".8" stop-color="${bottom}"/></linearGradient>${rect(0, 0, 1600, 900, 'url(#sky)')}`;

/** A background for indoor drawings: a wall with a light disc, and a floor that starts at y = 720. */
export const room = (wall: string, floor: string) =>
  rect(0, 0, 1600, 900, wall) +
  faint(0.4, disc(800, 440, 390, WHITE)) +
  rect(0, 720, 1600, 180, floor) +
  faint(0.12, oval(800, 750, 400, 26, INK));

/**
 * The right disc ends at -8 + 64 = 56, level with the bar, so the cloud has a flat underside.
 */
export const cloud = (x: number, y: number, scale = 1) =>
  place(x, y, scale, rect(-130, 0, 270, 56, WHITE, 28) + disc(-40, 0, 52, WHITE) + disc(40, -8, 64, WHITE));

/**
 * The tip is 200 above the origin and the trunk ends 38 below it, both before scaling.
 */
export const fir = (x: number, y: number, scale: number, color: string) =>
  place(
    x,
    y,
    scale,
    shape('M0-200 44-120H24L64-54H36L82 10H-82L-36-54H-64L-24-120H-44Z', color) + rect(-9, 8, 18, 30, color),
  );

/**
 * The snow caps repeat the peaks of the far range at 520 210 and 1260 190, so they must be moved
 * together with them. The near range comes last and covers the foot of the far one.
 */
export const mountains = (far: string, near: string) =>
  shape('M0 520 190 330 300 420 520 210 740 450 900 340 1010 430 1260 190 1450 400 1600 310V900H0Z', far) +
  faint(
    0.8,
    shape(
      'M520 210 606 304 556 286 520 322 484 284 428 298ZM1260 190 1346 285 1292 270 1258 306 1222 268 1164 282Z',
      WHITE,
    ),
  ) +
  shape('M0 600Q260 450 560 570T1100 560 1600 520V900H0Z', near);

/** A small aircraft from the side, about 660 wide. */
export const aircraft = (trim = RED) =>
  line('M150 50 170 118M20 50 0 118', INK, 10) +
  disc(170, 122, 24, INK) +
  disc(0, 122, 24, INK) +
  shape('M-330-130H-280L-205-10H-315Z', trim) +
  shape('M-322-20-70-42-30-86H110L170-34 270-24Q304 12 268 48L120 66H-40L-316 14Z', WHITE) +
  shape('M-300 0 286 4 280 26-190 24Z', trim) +
  shape('M-14-70H36V-26H-52ZM50-70H102L148-26H50Z', BLUE) +
  rect(-70, -102, 220, 22, trim, 11) +
  shape('M284-8Q330 10 284 30Z', INK) +
  faint(0.55, oval(304, 10, 8, 100, INK));

export const wheel = (x: number, y: number, radius: number) =>
  disc(x, y, radius, INK) + disc(x, y, radius * 0.45, STEEL);
