/** Drawings of things in the hangars, the offices and the canteen. */
import {
  BLUE,
  CREAM,
  disc,
  faint,
  GOLD,
  INK,
  line,
  MINT,
  oval,
  place,
  RED,
  rect,
  repeat,
  room,
  STEEL,
  shape,
  TEAL,
  WHITE,
  WOOD,
  wheel,
} from './shapes';

/**
 * The drawings pick from these four by index. `books` and `receiver` use the index of a loop of
 * four directly, while `meeting` and `cake` wrap it with `% 4`. With fewer colours, the direct
 * uses would write `undefined` as a fill, and the wrapped ones would too until their divisor is
 * changed. The order matters as well: it sets which book, button, pennant or person gets which
 * colour.
 */
const COLORS = [TEAL, RED, GOLD, BLUE];
/**
 * The origin is the middle of the pot's foot at y = 750, which is 30 below the edge of the floor
 * that `room` draws at 720, so the plant stands on the floor. The five leaves turn around a point
 * 80 above the foot, at -48, -24, 0, 24 and 48 degrees, in alternating greens. The pot is added
 * last because later markup covers earlier: its rim is at -96, while the upright leaf ends at -80
 * - 6 = -86, so the lower end of that leaf is hidden in the pot.
 */
const plant = (x: number) =>
  place(
    x,
    750,
    1,
    repeat(5, i => place(0, -80, 1, oval(0, -90, 24, 84, i % 2 ? TEAL : '#3f9670'), i * 24 - 48)) +
      shape('M-56-96H56L42 0H-42Z', CREAM),
  );
/**
 * `x` and `y` are a point inside the bubble, not its corner: the body reaches from 130 left to 130
 * right, and from 70 above to 60 below. The tail begins at 50, so it overlaps the body by 10 and
 * leaves no gap, and its tip is 104 below the origin. In `meeting` the lowest bubble is at y =
 * 330, so its tip is at 434, clear of the heads in the back row, which start at 580 - 50 = 530.
 */
const bubble = (x: number, y: number, color: string) =>
  place(
    x,
    y,
    1,
    rect(-130, -70, 260, 130, color, 34) +
      shape('M-30 50-40 104 30 50Z', color) +
      line('M-80-26H80M-80 16H30', WHITE, 14),
  );
/**
 * The origin is the upper end of the handle, which runs down to 110. The head is the larger part
 * of a circle of radius 24 whose ends are 36 apart, drawn through the bottom, so it opens upwards.
 * Its centre is about 16 below the two ends, at -20, and its lowest point near 4, where it meets
 * the handle. `trolley` shrinks the spanners from 1.15 to 0.7; as the handle hangs from the
 * origin, their upper ends stay in one row.
 */
const spanner = (color: string) => line('M0 0V110', color, 16) + line('M-18-36a24 24 0 1 0 36 0', color, 14);

/**
 * Each key is the name under which a picture is requested, and each value is a list of markup that
 * `drawingSvg` joins in order. Later parts cover earlier ones, so a background comes first.
 * Positions that look irregular are calculated from the index, which keeps a drawing the same at
 * every rendering: in `soup`, `(i * 37) % 140` spreads the herbs between 50 and 189 from the
 * centre, inside the radius of 226. In `cake`, the pennants follow the string by a formula: the
 * first is at 160 - 5.5² * 2.8, about 75, so a changed string needs a changed formula.
 */
export const INDOORS = {
  markings: [
    rect(0, 0, 1600, 900, '#cfd6dc'),
    faint(
      0.4,
      repeat(8, i => line(`M${i * 200 + 100} 0V900M0 ${i * 200 + 50}H1600`, WHITE, 3)),
    ),
    repeat(
      2,
      i =>
        rect(130 + i * 1200, 0, 140, 900, '#4aa77a') +
        repeat(4, k => line(`M${170 + i * 1200} ${130 + k * 220}l30-34 30 34`, WHITE, 12)),
    ),
    rect(350, 70, 900, 760, '#f3dc9a', 30),
    line('M380 70H1250V830H350V70Z', GOLD, 20),
    line('M380 70H1250V830H350V70Z', INK, 10, '20 60'),
    disc(610, 380, 100, RED),
    disc(990, 380, 100, RED),
    disc(800, 690, 90, RED),
    rect(420, 330, 760, 104, WHITE, 50),
    rect(670, 680, 260, 56, WHITE, 28),
    shape('M800 150Q862 170 858 380L814 770H786L742 380Q738 170 800 150Z', '#eef2f5'),
    shape('M760 320Q800 250 840 320V346H760Z', BLUE),
    rect(470, 330, 34, 104, TEAL),
    rect(1096, 330, 34, 104, TEAL),
    line('M720 152H880M800 670V770', INK, 12),
  ],
  padlock: [
    room('#bcd9ee', '#9fc3de'),
    repeat(3, i =>
      line(`M${1130 - i * 44} ${330 - i * 46}q${60 + i * 44} ${-50 - i * 36} ${120 + i * 88} 0`, BLUE, 20),
    ),
    disc(1190, 370, 18, BLUE),
    line('M680 400V300a120 120 0 0 1 240 0V400', INK, 48),
    rect(600, 380, 400, 360, GOLD, 44),
    disc(800, 490, 40, INK),
    rect(784, 500, 32, 84, INK, 12),
    rect(470, 630, 660, 90, WHITE, 45),
    repeat(12, i => disc(536 + i * 48, 675, 14, INK)),
    plant(290),
  ],
  chart: [
    room('#f7dfae', '#ecc987'),
    repeat(4, i => rect(490 + i * 160, 570 - i * 90, 130, 176 + i * 90, i === 3 ? TEAL : MINT, 14)),
    line('M500 460 700 330 820 350 1040 180M960 176l84 0-14 82', RED, 22),
    repeat(5, i => rect(1190 + (i % 2) * 8, 716 - i * 34, 140, 30, '#e0992a', 15)),
    plant(310),
  ],
  pram: [
    room('#f6d3cb', '#eab9ae'),
    line('M690 690 900 560M910 690 700 560M590 440 530 300H450', INK, 18),
    disc(840, 396, 52, '#f0bf9b'),
    shape('M640 420Q720 340 810 420Z', CREAM),
    shape('M580 410H1040Q1040 600 860 600H760Q580 600 580 410Z', TEAL),
    shape('M850 410V210Q1040 220 1040 410Z', GOLD),
    line('M850 410 980 262', CREAM, 6),
    wheel(680, 690, 62),
    wheel(920, 690, 62),
    line('M1240 740Q1200 560 1250 400', INK, 4),
    oval(1250, 330, 66, 78, RED),
  ],
  meeting: [
    room('#cfe6df', '#cfe6df'),
    bubble(520, 300, TEAL),
    bubble(820, 200, RED),
    bubble(1090, 330, BLUE),
    repeat(2, row =>
      repeat(9, i =>
        place(
          40 + i * 190 + row * 90 - 40,
          580 + row * 150,
          1 + row * 0.1,
          rect(-76, 56, 152, 300, COLORS[(i + row * 2) % 4], 70) +
            disc(0, 0, 50, ['#f0bf9b', '#a9714b', '#d99c70'][(i + row) % 3]) +
            shape('M-52 6A52 56 0 1 1 52 6Q20-34-52 6Z', i % 4 === 1 ? WOOD : INK),
        ),
      ),
    ),
  ],
  books: [
    room('#d9d4ef', '#bfb8e0'),
    repeat(4, i =>
      place(
        540 + [0, 40, 10, 60][i],
        660 - i * 88,
        1,
        rect(0, 0, 500 - i * 24, 84, COLORS[i], 14) + rect(60, 16, 440 - i * 24, 52, CREAM),
      ),
    ),
    faint(0.35, disc(810, 230, 120, GOLD)),
    disc(810, 230, 76, GOLD),
    rect(776, 290, 68, 70, INK, 14),
    line('M786 230l24 24 24-24M810 254v36', CREAM, 8),
    rect(1130, 640, 100, 108, WHITE, 16),
    line('M1230 666q54 26 0 56', WHITE, 14),
    plant(330),
  ],
  trolley: [
    room('#c9dde6', '#a9c0cc'),
    rect(540, 150, 520, 250, CREAM, 14),
    repeat(6, i => place(610 + i * 76, 230, 1.15 - i * 0.09, spanner(i === 3 ? TEAL : INK))),
    line('M1070 450h70v110', INK, 16),
    rect(510, 400, 580, 290, RED, 18),
    rect(490, 384, 620, 34, INK, 12),
    repeat(
      3,
      i => rect(540, 440 + i * 80, 520, 66, '#c9472f', 10) + line(`M720 ${472 + i * 80}h160`, CREAM, 12),
    ),
    wheel(590, 716, 38),
    wheel(1010, 716, 38),
  ],
  wing: [
    room('#f3e3c3', '#d9c59c'),
    line('M470 750 540 520 610 750M990 750 1060 520 1130 750M500 660h80M1020 660h80', WOOD, 20),
    shape('M260 300 1240 370Q1380 400 1340 530H260Z', WHITE),
    shape('M260 300 720 333V530H260Z', INK),
    repeat(6, i => line(`M${290 + i * 80} ${308 + i * 6}V524`, MINT, 16)),
    line('M264 380 720 398M264 470H720', STEEL, 14),
    shape('M1130 362 1210 368V530H1130Z', RED),
    repeat(5, i => line(`M${750 + i * 80} ${356 + i * 6}V516`, STEEL, 7, '0 22')),
  ],
  rivets: [
    rect(0, 0, 1600, 900, '#b7c6d3'),
    shape('M0 0H700L520 900H0Z', '#cbd7e1'),
    shape('M1250 0H1600V900H1070Z', TEAL),
    faint(0.25, shape('M760 0H900L720 900H580Z', WHITE)),
    repeat(5, row =>
      repeat(12, i =>
        place(
          70 + i * 140 - row * 34,
          110 + row * 170,
          1,
          faint(0.25, disc(4, 6, 27, INK)) +
            disc(0, 0, 26, row === 3 && i === 6 ? WOOD : '#e6edf2') +
            faint(0.7, disc(-8, -8, 8, WHITE)),
        ),
      ),
    ),
  ],
  weld: [
    rect(0, 0, 1600, 900, INK),
    repeat(4, i => faint(0.1, disc(800, 560, 130 + i * 100, '#7dbde8'))),
    shape('M180 600H1420L1560 780H40Z', '#6b7f93'),
    rect(40, 780, 1520, 34, '#4a5d71'),
    repeat(9, i => oval(800 - (8 - i) * -6, 770 - i * 20, 30 - i, 16, i > 5 ? GOLD : i > 3 ? RED : STEEL)),
    line('M810 590 980 380', STEEL, 16),
    line('M970 390 1140 250', RED, 60),
    line('M1150 244Q1350 100 1600 220', '#0f1a26', 24),
    repeat(16, i =>
      place(
        800,
        596,
        1,
        line(`M0 ${-80 - (i % 3) * 50}v${-50 - (i % 4) * 30}`, i % 2 ? GOLD : CREAM, 7),
        i * 11 - 100,
      ),
    ),
    disc(800, 596, 34, WHITE),
  ],
  receiver: [
    room('#c5e3dc', '#e8dcc2'),
    rect(420, 280, 760, 450, CREAM, 32),
    rect(460, 320, 460, 320, INK, 18),
    faint(
      0.2,
      repeat(6, i => line(`M${525 + i * 66} 330V630M470 ${355 + i * 50}H910`, MINT, 2)),
    ),
    line('M480 480q52-240 105 0t105 0 105 0 105 0', MINT, 10),
    repeat(
      2,
      i =>
        disc(1050, 390 + i * 150, 54, i ? TEAL : INK) +
        line(`M1050 ${390 + i * 150}l${i ? -26 : 26}-30`, WHITE, 9),
    ),
    repeat(4, i => rect(470 + i * 80, 668, 56, 28, COLORS[i], 8)),
    line('M1050 672Q1100 840 1300 780T1620 800', RED, 14),
    disc(1050, 672, 22, INK),
  ],
  soup: [
    rect(0, 0, 1600, 900, '#e9c493'),
    faint(
      0.3,
      repeat(5, i => line(`M0 ${90 + i * 180}H1600`, WOOD, 5)),
    ),
    place(800, 450, 1, rect(-470, -340, 940, 680, TEAL, 20), -4),
    faint(0.2, disc(812, 466, 300, INK)),
    disc(800, 450, 300, WHITE),
    disc(800, 450, 226, '#ee9330'),
    line('M800 450q40-40 70 10t-70 80-110-110 150-110', CREAM, 14),
    repeat(18, i =>
      place(
        800,
        450,
        1,
        place(0, -50 - ((i * 37) % 140), 1, rect(0, 0, 26, 9, '#2f7d45', 4), i * 50),
        i * 83,
      ),
    ),
    place(1180, 430, 1, oval(0, -130, 42, 60, '#e6edf2') + line('M0-80V200', '#e6edf2', 22), -4),
    repeat(2, i =>
      place(
        210,
        330 + i * 220,
        1,
        oval(0, 0, 120, 84, '#a9652c') + oval(0, 0, 102, 68, '#f7e6c4'),
        i * 50 - 20,
      ),
    ),
  ],
  cake: [
    room('#cfe0f3', '#f4eee0'),
    line('M0 60Q800 260 1600 60', INK, 4),
    repeat(12, i =>
      place(
        70 + i * 133,
        160 - (i - 5.5) ** 2 * 2.8,
        1,
        shape('M-40 0H40L0 84Z', COLORS[i % 4]),
        (5.5 - i) * 2.2,
      ),
    ),
    rect(480, 722, 640, 28, WHITE, 14),
    rect(540, 500, 520, 224, '#8a5536', 20),
    rect(540, 630, 520, 26, RED),
    shape(`M540 550V516q0-26 26-26H1034q26 0 26 26V550${repeat(5, () => 'q-52 70-104 0')}Z`, CREAM),
    repeat(
      5,
      i => rect(612 + i * 90, 392, 18, 100, COLORS[i % 4], 6) + oval(621 + i * 90, 362, 13, 24, GOLD),
    ),
  ],
  glove: [
    room('#d5e5c8', '#b9d0a8'),
    place(
      800,
      520,
      1,
      line('M-90-40-110-230M-30-60-36-280M32-60 44-266M90-30 118-196M-90 70-200-30', GOLD, 62) +
        rect(-122, -80, 244, 230, GOLD, 50) +
        rect(-116, 130, 232, 96, TEAL, 16) +
        line('M-50-20V60M4-24V60M56-20V60', '#d9952a', 8),
      6,
    ),
  ],
};
