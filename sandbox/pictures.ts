/*
 * Turns a file name into an SVG picture without reading any file. The name seeds a random
 * generator, the name also selects the kind of picture, and the drawing functions join strings of
 * shapes. Later strings lie on top of earlier ones. All choices of a picture draw from one
 * sequence, so adding, removing or moving a call of `random` alters everything chosen after it.
 */
import type { Picture } from './renditions';

/**
 * Draws the company's pictures: portraits for files named "portrait-…", an icon for "app-…", a logo for "…logo…",
 * and for all others a scene chosen by a word in the name (such as "wind-park.jpg") or by the name itself.
 */
export function drawPicture(file: string): Picture {
  // The extension is dropped first, so `city.jpg` and `city.png` look the same.
  const name = file.replace(/\.\w+$/, '');
  const random = randomFrom(name);
  // The order of these tests matters: `app-logo` becomes an icon, and `portrait-logo` a logo.
  if (name.startsWith('app-')) return draw(100, 100, appIcon(random));
  if (name.includes('logo')) return draw(400, 400, logo());
  if (name.startsWith('portrait')) return draw(800, 800, portrait(random));
  // The first match in the order of `SCENES` wins, so `wind-hills` shows hills. `pick` uses up a
  // random number only when no word matches.
  const scene = SCENES.find(({ word }) => name.includes(word)) ?? pick(SCENES, random);
  return draw(1600, 900, scene.draw(random));
}

/**
 * Gives the next number of a sequence, from 0 up to but not including 1.
 */
type Random = () => number;

const SCENES: Array<{ word: string; draw: (random: Random) => string }> = [
  { word: 'hills', draw: hills },
  { word: 'wind', draw: windPark },
  { word: 'city', draw: city },
  { word: 'plant', draw: plant },
  { word: 'team', draw: team },
  { word: 'home', draw: homes },
  { word: 'table', draw: canteen },
];

/**
 * Width and height also form the view box, so the content is drawn in the picture's own pixels.
 * The size in bytes follows from the UTF-8 encoding.
 */
function draw(width: number, height: number, content: string): Picture {
  const markup = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`;
  return { bytes: new TextEncoder().encode(markup), mimeType: 'image/svg+xml', width, height };
}

/** The same name always gives the same picture. */
function randomFrom(text: string): Random {
  // Folds the letters into a 32-bit seed; `| 0` keeps the sum an integer of that size. For `a` it
  // is 7 * 31 + 97 = 314.
  let state = [...text].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) | 0, 7);
  return () => {
    // The state moves on by a fixed odd step and is then scrambled into `mixed`, which never flows
    // back into it. `Math.imul` multiplies in 32 bits, where plain multiplication would lose the
    // low digits.
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    // `>>> 0` makes the number unsigned, so the quotient is never negative and stays below 1.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

/**
 * As `random` stays below 1, the index stays inside the list: 0.74 in a list of four gives 2.96,
 * hence index 2. The list must not be empty, or the cast hides an `undefined`.
 */
const pick = <Value>(list: readonly Value[], random: Random): Value =>
  list[Math.floor(random() * list.length)] as Value;
/**
 * Whole numbers with both ends included; 0.5 between 190 and 300 gives 245. Through the rounding
 * each end comes up half as often as a number in between.
 */
const between = (low: number, high: number, random: Random) => Math.round(low + random() * (high - low));
/**
 * Calls `draw` in rising order, which keeps the random choices inside it repeatable.
 */
const times = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, i) => draw(i)).join('');
const rect = (x: number, y: number, w: number, h: number, fill: string, round = 0) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${round}" fill="${fill}"/>`;
const circle = (x: number, y: number, r: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}"/>`;
const path = (d: string, fill: string) => `<path d="${d}" fill="${fill}"/>`;

const SKIES = [
  ['#bfe3e6', '#f7efdc'],
  ['#f6c9a0', '#fbeedb'],
  ['#a9cfe8', '#eaf4f7'],
  ['#d9cfe8', '#fbe9e4'],
] as const;

function sky(random: Random): string {
  const [top, bottom] = pick(SKIES, random);
  // The gradient's id is fixed, so a picture may hold only one sky. It runs from top to bottom,
  // and the sun is placed after the colours are picked.
  return `<defs><linearGradient id="s" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient></defs>${rect(0, 0, 1600, 900, 'url(#s)')}${circle(between(250, 1350, random), between(140, 300, random), 70, '#fff6df')}`;
}

function ridge(base: number, swing: number, fill: string, random: Random): string {
  // Six points 320 apart span the full width of 1600. A larger `base` lies lower, as y grows
  // downwards.
  const points = Array.from({ length: 6 }, (_, i) => ({
    x: i * 320,
    y: base + between(-swing, swing, random),
  }));
  // `slice(1)` shifts the index, so `points[i]` is the point before `point`. Both control points
  // sit halfway, each level with its own end: from x 0 to 320 they are at 160. The curve is thus
  // flat at every point and the pieces join without a kink.
  const curve = points.slice(1).map((point, i) => {
    const middle = ((points[i]?.x ?? 0) + point.x) / 2;
    return `C${middle},${points[i]?.y} ${middle},${point.y} ${point.x},${point.y}`;
  });
  return path(`M0,${points[0]?.y}${curve.join('')}V900H0Z`, fill);
}

function hills(random: Random): string {
  // The trees are chosen before the sky but joined last, so they stand in front of all ridges.
  const trees = times(14, () => {
    const x = between(40, 1560, random);
    const y = between(720, 860, random);
    return path(`M${x},${y - 90}l34,92h-68z`, '#1f5f53') + rect(x - 4, y, 8, 22, '#5c4433');
  });
  return (
    sky(random) +
    ridge(470, 90, '#9cc3bd', random) +
    ridge(580, 70, '#5f9e92', random) +
    ridge(700, 50, '#2f7a6b', random) +
    trees
  );
}

function windPark(random: Random): string {
  const turbines = times(5, (i) => {
    const x = 180 + i * 310 + between(-50, 50, random);
    const size = between(190, 300, random);
    // `size` is the height of the hub above 660: a size of 200 puts it at 460, with blades 120
    // long.
    const top = 660 - size;
    // Stops at 119 because three blades 120 degrees apart look the same again after a further 120.
    const turn = between(0, 119, random);
    const blade = (angle: number) =>
      `<path d="M0,0q14,-${size * 0.3} 0,-${size * 0.6}q-12,${size * 0.3} 0,${size * 0.6}" fill="#fff" transform="translate(${x} ${top}) rotate(${angle + turn})"/>`;
    return (
      path(`M${x - 6},700L${x - 3},${top}h6L${x + 6},700z`, '#f4f7f7') + blade(0) + blade(120) + blade(240)
    );
  });
  return (
    sky(random) +
    ridge(600, 40, '#a8cbb0', random) +
    turbines +
    ridge(710, 30, '#6fa77c', random) +
    ridge(820, 25, '#4a8a62', random)
  );
}

function city(random: Random): string {
  const row = (base: number, count: number, colours: readonly string[]) =>
    times(count, (i) => {
      const width = 1600 / count;
      const height = between(180, 460, random);
      const fill = pick(colours, random);
      // One floor for each full 60 of height, set 56 apart: a house 180 high gets three, the last
      // ending 166 below the roof.
      const windows = times(Math.floor(height / 60), (floor) =>
        times(3, (column) =>
          rect(
            i * width + 24 + (column * (width - 40)) / 3,
            base - height + 24 + floor * 56,
            22,
            30,
            random() > 0.4 ? '#fbe3a6' : '#ffffff55',
            3,
          ),
        ),
      );
      // The 300 added to the height carry each house below its base, past the lower edge at 900
      // for both rows.
      return rect(i * width + 6, base - height, width - 12, height + 300, fill, 6) + windows;
    });
  return (
    sky(random) +
    row(640, 11, ['#93b7c4', '#a9c4cb', '#b9c9d6']) +
    row(800, 8, ['#2f6f7d', '#3f7f86', '#d98e5f', '#285a68'])
  );
}

function plant(random: Random): string {
  const machines = times(5, (i) => {
    const x = 70 + i * 310;
    // The machines' colours are all that varies here; the rest of the hall is fixed.
    const colour = pick(['#0b5e55', '#d98e5f', '#3b6f99', '#e0b04c'], random);
    return (
      rect(x, 470, 220, 250, colour, 18) +
      rect(x + 24, 500, 172, 90, '#ffffff33', 10) +
      circle(x + 110, 650, 40, '#ffffff55') +
      circle(x + 110, 650, 16, '#ffffffaa') +
      rect(x + 90, 320, 40, 150, '#c8d0d2', 8)
    );
  });
  const lamps = times(6, (i) => rect(110 + i * 260, 120, 130, 16, '#fffbe8', 8));
  return (
    rect(0, 0, 1600, 900, '#e7ecec') +
    rect(0, 0, 1600, 230, '#d3dcdd') +
    lamps +
    rect(0, 700, 1600, 200, '#b9c4c3') +
    rect(0, 316, 1600, 22, '#aab6b7') +
    machines +
    rect(0, 760, 1600, 14, '#e0b04c')
  );
}

function team(random: Random): string {
  const people = times(5, (i) => {
    const x = 220 + i * 290;
    // Half of the 800 box is 400 wide, so moving it by `x - 200` centres the figure on `x`.
    return `<g transform="translate(${x - 200} ${between(300, 350, random)}) scale(.5)">${figure(random)}</g>`;
  });
  return (
    rect(0, 0, 1600, 900, pick(['#dcebe7', '#f3e6d8', '#dde7f1'], random)) +
    rect(180, 120, 1240, 300, '#ffffff88', 16) +
    people +
    rect(0, 740, 1600, 160, '#b98d63') +
    rect(0, 740, 1600, 18, '#a37a53')
  );
}

function homes(random: Random): string {
  const houses = times(4, (i) => {
    const x = 90 + i * 380;
    const wall = pick(['#fdf7ec', '#f4d9c4', '#e5eef0', '#f2e3b3'], random);
    // The roof reaches 24 beyond the wall on either side, with its tip above the middle of the
    // 280.
    return (
      path(`M${x - 24},480L${x + 140},340L${x + 304},480z`, pick(['#b4573d', '#7a4a3d', '#4e5f68'], random)) +
      rect(x, 480, 280, 250, wall) +
      rect(x + 40, 530, 70, 80, '#9cc7d6', 4) +
      rect(x + 170, 530, 70, 80, '#9cc7d6', 4) +
      rect(x + 105, 630, 66, 100, '#0b5e55', 4) +
      rect(x + 292, 660, 60, 70, '#dfe5e6', 6) +
      circle(x + 322, 695, 22, '#aebabc')
    );
  });
  return (
    sky(random) +
    ridge(560, 40, '#b5d3b6', random) +
    houses +
    rect(0, 728, 1600, 172, '#86b489') +
    rect(0, 820, 1600, 80, '#c9c6bd')
  );
}

function canteen(random: Random): string {
  const plates = times(3, (i) => {
    const x = 330 + i * 470;
    // Food strays at most 99 from the middle, and with a radius of 36 reaches 135, well inside the
    // plate's 180.
    const food = times(9, () =>
      circle(
        x + between(-70, 70, random),
        470 + between(-70, 70, random),
        between(16, 36, random),
        pick(['#d9512c', '#f0b13c', '#6a9b41', '#f7e3b0', '#8c3f5d'], random),
      ),
    );
    return (
      circle(x, 480, 190, '#00000014') +
      circle(x, 470, 180, '#ffffff') +
      circle(x, 470, 130, '#eef1ef') +
      food
    );
  });
  return (
    rect(0, 0, 1600, 900, pick(['#c99f74', '#8fb5a8', '#d8c3a5'], random)) +
    times(9, (i) => rect(0, i * 100, 1600, 3, '#00000010')) +
    plates
  );
}

function portrait(random: Random): string {
  return (
    rect(0, 0, 800, 800, pick(['#cfe5df', '#f4dcc8', '#d5e2ef', '#e9e0f1', '#f3e9c6'], random)) +
    figure(random)
  );
}

/** Head and shoulders in a box of 800. */
function figure(random: Random): string {
  // A figure uses exactly five random numbers, whatever they decide, so one person's hair or
  // glasses do not shift the choices for the next in `team`.
  const skin = pick(['#f2cfb3', '#e2ab83', '#b97b50', '#8a5634', '#5d3a26', '#f6dcc8'], random);
  const hair = pick(['#2b211d', '#5a3a22', '#a5672f', '#d9b26a', '#8b8b8b', '#1c1c24'], random);
  const shirt = pick(['#0b5e55', '#2f5d8a', '#b4573d', '#6b5b95', '#37474f', '#c98b2b'], random);
  const long = random() > 0.5;
  // Long hair needs this second shape, which is drawn first so that it falls behind the shoulders
  // and face.
  const back = long ? path('M220,330q0,-210 180,-210t180,210v260q-180,70 -360,0z', hair) : '';
  const fringe = long
    ? path('M236,330q10,-170 164,-176q154,6 164,176q-60,-90 -150,-96q-110,10 -178,96z', hair)
    : path('M232,320q-10,-190 168,-196q178,6 168,196q-22,-96 -78,-110q-90,26 -180,0q-56,14 -78,110z', hair);
  // About three figures in ten wear glasses, centred on the eyes at 335 and 465.
  const glasses =
    random() > 0.7
      ? '<g fill="none" stroke="#333" stroke-width="9"><circle cx="335" cy="352" r="42"/><circle cx="465" cy="352" r="42"/><path d="M377,348q23,-14 46,0"/></g>'
      : '';
  return (
    back +
    path('M90,800q10,-210 230,-230h160q220,20 230,230z', shirt) +
    path('M330,500h140v80q-70,70 -140,0z', skin) +
    `<ellipse cx="400" cy="355" rx="150" ry="185" fill="${skin}"/>` +
    fringe +
    circle(335, 355, 13, '#2b2b2b') +
    circle(465, 355, 13, '#2b2b2b') +
    glasses +
    '<path d="M345,445q55,48 110,0" fill="none" stroke="#8c3f35" stroke-width="10" stroke-linecap="round"/>'
  );
}

/**
 * Takes no random source: every logo is the same, whatever the file is called.
 */
function logo(): string {
  return (
    rect(0, 0, 400, 400, '#0b5e55', 90) +
    '<path d="M115,95v210M285,95v210M115,200q85,-70 170,0" fill="none" stroke="#fff" stroke-width="38" stroke-linecap="round"/>'
  );
}

function appIcon(random: Random): string {
  const ground = pick(['#0b5e55', '#2f5d8a', '#b4573d', '#6b5b95', '#c98b2b', '#3f7f86'], random);
  // The signs are bare outlines in a box of 100; colour and stroke come from the group around
  // them. Six grounds and five signs allow 30 icons.
  const sign = pick(
    [
      '<path d="M30 52l14 14 28-32"/>',
      '<circle cx="50" cy="50" r="22"/><path d="M50 36v14l10 8"/>',
      '<path d="M30 34h40M30 50h40M30 66h24"/>',
      '<path d="M32 68V48M50 68V32M68 68V56"/>',
      '<path d="M30 58l20-26 20 26M36 54v16h28V54"/>',
    ],
    random,
  );
  return `${rect(0, 0, 100, 100, ground, 22)}<g fill="none" stroke="#fff" stroke-width="7" stroke-linecap="round" stroke-linejoin="round">${sign}</g>`;
}
