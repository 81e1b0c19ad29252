// Draws the animations that play over a page, as data for the vector player: node scripts/animations/build.mjs
import { writeFileSync } from 'node:fs';

const FRAMES_PER_SECOND = 30;
const SIZE = { w: 1200, h: 800 };

/** The same drawing each time. */
let seed = 7;
/**
 * Each call advances the shared seed, so the order of calls is part of the drawing: one more call
 * changes everything drawn after it, later animations included. The product stays far below 2^53
 * and is therefore exact. The first call gives 7 * 16807 / 2147483647, about 0.00005.
 */
function random(from = 0, to = 1) {
  seed = (seed * 16807) % 2147483647;
  return from + (seed / 2147483647) * (to - from);
}
const round = Math.round;
/**
 * The seed stays below the modulus, so the index never reaches the length of the list.
 */
const pick = (list) => list[Math.floor(random(0, list.length))];

/**
 * In the player's format, a: 0 marks a value that stands still and a: 1 one with keyframes.
 */
const fixed = (value) => ({ a: 0, k: value });
const EASE = { i: { x: 0.6, y: 1 }, o: { x: 0.3, y: 0 } };
const EVEN = { i: { x: 1, y: 1 }, o: { x: 0, y: 0 } };
/** Moves through [frame, value] pairs. */
const moving = (steps, curve = EVEN) => ({
  a: 1,
  k: steps.map(([frame, value], index) => {
    // Keyframe values are lists even for a single number, and are rounded to whole ones.
    const s = (Array.isArray(value) ? value : [value]).map(round);
    // The curve describes the way to the next keyframe, so the last one has none.
    return { t: Math.round(frame), s, ...(index < steps.length - 1 && curve) };
  }),
});

/**
 * Turns each pair of hex digits into a share of 1 with two decimals: f9 is 249, divided by 2.55 is
 * 97.6, which gives 0.98.
 */
const rgb = (hex) =>
  fixed([1, 3, 5].map((start) => round(Number.parseInt(hex.slice(start, start + 2), 16) / 2.55) / 100));
const fill = (hex) => ({ ty: 'fl', c: rgb(hex), o: fixed(100) });
const line = (hex, width) => ({ ty: 'st', c: rgb(hex), o: fixed(100), w: fixed(width), lc: 2, lj: 2 });
const ellipse = (width, height, x = 0, y = 0) => ({ ty: 'el', p: fixed([x, y]), s: fixed([width, height]) });
const rectangle = (width, height) => ({ ty: 'rc', p: fixed([0, 0]), s: fixed([width, height]), r: fixed(1) });
/**
 * Tangents of zero make the segments straight, and c: false leaves the line open.
 */
const path = (points) => ({
  ty: 'sh',
  ks: fixed({ i: points.map(() => [0, 0]), o: points.map(() => [0, 0]), v: points, c: false }),
});
/**
 * The neutral transform that ends each group, as the format expects.
 */
const place = {
  ty: 'tr',
  p: fixed([0, 0]),
  a: fixed([0, 0]),
  s: fixed([100, 100]),
  r: fixed(0),
  o: fixed(100),
};

/**
 * What a layer has besides shapes, start and end (p, r, o) is spread last and so replaces the
 * defaults. Rounding start down and end up keeps the layer visible for all of its keyframes.
 */
const animation = (name, seconds, layers) => ({
  v: '5.7.0',
  nm: name,
  fr: FRAMES_PER_SECOND,
  ip: 0,
  op: seconds * FRAMES_PER_SECOND,
  ...SIZE,
  ddd: 0,
  assets: [],
  layers: layers.map(({ shapes, start, end, ...transform }, index) => ({
    ty: 4,
    ind: index + 1,
    ip: Math.floor(start),
    op: Math.ceil(end),
    st: 0,
    ks: { a: fixed([0, 0]), s: fixed([100, 100]), r: fixed(0), o: fixed(100), ...transform },
    shapes: [{ ty: 'gr', it: [...shapes, place] }],
  })),
});

const times = (count, draw) => Array.from({ length: count }, (_, index) => draw(index));
const BRIGHT = ['#f94144', '#f8961e', '#f9c74f', '#90be6d', '#43aa8b', '#577590', '#b5179e'];

const confetti = animation(
  'confetti',
  5,
  times(30, () => {
    const start = random(0, 40);
    // Ends at frame 148 at the latest, within the 150 frames of five seconds.
    const end = start + random(75, 108);
    const x = random(0, SIZE.w);
    return {
      shapes: [rectangle(round(random(9, 16)), round(random(14, 24))), fill(pick(BRIGHT))],
      start,
      end,
      p: moving([
        [start, [x, -30]],
        [(start + end) / 2, [x + random(-70, 70), SIZE.h / 2]],
        [end, [x + random(-90, 90), SIZE.h + 40]],
      ]),
      r: moving([
        [start, random(0, 180)],
        [end, random(400, 1000)],
      ]),
    };
  }),
);

const fireworks = animation(
  'fireworks',
  5,
  times(4, (burst) => {
    // Bursts begin at frames 0, 22, 44 and 66 and last 42, so each overlaps the next.
    const start = burst * 22;
    const centre = [random(200, 1000), random(140, 420)];
    const colour = BRIGHT[burst];
    return times(8, (ray) => {
      // Eight rays, 45 degrees apart.
      const angle = (ray / 8) * 2 * Math.PI;
      const reach = random(130, 190);
      const end = start + 42;
      const tip = [centre[0] + reach * Math.cos(angle), centre[1] + reach * Math.sin(angle)];
      // A spark reaches its tip after 26 frames and then sinks by 40, while it fades from frame 20
      // on.
      return {
        shapes: [ellipse(11, 11), fill(colour)],
        start,
        end,
        p: moving(
          [
            [start, centre],
            [start + 26, tip],
            [end, [tip[0], tip[1] + 40]],
          ],
          EASE,
        ),
        o: moving([
          [start + 20, 100],
          [end, 0],
        ]),
      };
    });
  }).flat(),
);

const balloons = animation(
  'balloons',
  7,
  times(14, (index) => {
    const start = random(0, 70);
    const end = start + random(100, 138);
    // The middle of one of 14 equal slots, so the balloons spread over the width: the first is at
    // about 43, the last at 1157.
    const x = ((index + 0.5) / 14) * SIZE.w;
    const size = random(60, 95);
    // Measured from the balloon's centre, downwards. The body reaches 0.61 of the size, so the
    // string starts just below it: for size 80 at 50, ending at 112.
    const string = [
      [0, size * 0.62],
      [6, size],
      [-4, size * 1.4],
    ].map((point) => point.map(round));
    // Earlier shapes lie on top, so the highlight comes before the body. Body and string have
    // groups of their own, which keeps their colours apart.
    return {
      shapes: [
        ellipse(round(size * 0.22), round(size * 0.3), round(-size * 0.2), round(-size * 0.25)),
        fill('#ffffff'),
        { ty: 'gr', it: [ellipse(round(size), round(size * 1.22)), fill(pick(BRIGHT)), place] },
        { ty: 'gr', it: [path(string), line('#86868c', 2), place] },
      ],
      start,
      end,
      p: moving([
        [start, [x, SIZE.h + 120]],
        [(start + end) / 2, [x + random(-50, 50), SIZE.h / 2]],
        [end, [x + random(-70, 70), -160]],
      ]),
    };
  }),
);

const snow = animation(
  'snow',
  8,
  times(30, () => {
    const start = random(0, 110);
    // At most frame 238 of 240.
    const end = start + random(100, 128);
    const x = random(0, SIZE.w);
    const size = round(random(8, 20));
    return {
      shapes: [ellipse(size, size), fill('#b9d6ef')],
      start,
      end,
      p: moving([
        [start, [x, -20]],
        [(start + end) / 2, [x + random(-60, 60), SIZE.h / 2]],
        [end, [x + random(-60, 60), SIZE.h + 20]],
      ]),
    };
  }),
);

// The name of each animation becomes its file name. Paths are relative to this script, so it can
// be started from any folder.
for (const drawing of [confetti, fireworks, balloons, snow]) {
  const file = new URL(`../../src/pages/blocks/animations/${drawing.nm}.json`, import.meta.url);
  writeFileSync(file, `${JSON.stringify(drawing)}\n`);
}
