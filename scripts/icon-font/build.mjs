// Builds the icon fonts in public/js and the lists of their glyphs: node scripts/icon-font/build.mjs
import { readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { deflateSync } from 'node:zlib';
import { Font, woff2 } from 'fonteditor-core';
import loadPathKit from 'pathkit-wasm/bin/pathkit.js';
import { glyphs } from './glyphs.mjs';

const FIELD = 24;
const EM = 1200;
/**
 * Part of the em that lies below the baseline. Field height y lands at 1020 - 50 * y, so the top
 * edge 0 goes to 1020, the middle 12 to 420 and the bottom edge 24 to -180.
 */
const DESCENT = 180;
const LINE_WIDTH = 1.8;
const FAMILY = 'corvantel-icons';

/**
 * Resolved from the script's own place, so the build writes to the same files whatever directory
 * it is started in. The trailing slash matters: without it, relative paths would resolve against
 * the parent.
 */
const project = new URL('../../', import.meta.url);
const wasm = createRequire(import.meta.url).resolve('pathkit-wasm/bin/pathkit.wasm');
/**
 * Has to be finished before svgFont() runs below, because outline() calls PathKit synchronously.
 */
const PathKit = await loadPathKit({ wasmBinary: readFileSync(wasm) });
// The woff2 codec is WebAssembly too and must be ready before the woff2 write further down.
await woff2.init();

const font = Font.create(svgFont(), { type: 'svg' });
// Without these a glyph stands above the middle of its line.
Object.assign(font.get()['OS/2'], {
  sTypoAscender: EM - DESCENT,
  sTypoDescender: -DESCENT,
  usWinAscent: EM - DESCENT,
  usWinDescent: DESCENT,
});
/**
 * zlib wants a typed array, while the font writer works with plain arrays of bytes, hence the
 * conversion in both directions.
 */
const deflate = (bytes) => [...deflateSync(Uint8Array.from(bytes))];
/**
 * Encoded once and written under two names, so both woff files are byte for byte the same.
 */
const woffFile = font.write({ type: 'woff', toBuffer: true, deflate });
write('public/js/corvantel-icons.woff', woffFile);
write('public/js/kiv-icon.woff', woffFile);
write('public/js/corvantel-icons.woff2', font.write({ type: 'woff2', toBuffer: true }));

/**
 * One glyph can answer to several names: 'reload refresh' gives two pairs with the same character.
 * A glyph without names yields [''] from split, which the filter drops, so it adds nothing.
 */
const names = glyphs.flatMap(({ char, names = '' }) =>
  names
    .split(' ')
    .filter(Boolean)
    .map((name) => [name, char]),
);
// Sorting without a comparator compares each pair as the text "name,char", so "settings,…" comes
// before "settings2,…". The order of the file therefore doesn't depend on the order of the
// drawings.
writeJson('src/design/shared/icons/glyph-names.json', Object.fromEntries(names.sort()));
writeJson(
  'src/design/shared/icons/glyph-table.json',
  glyphs.filter(({ search }) => search).map(({ char, search }) => ({ code: char.codePointAt(0), search })),
);

function svgFont() {
  const entries = glyphs.map((glyph) => {
    // Written as a hexadecimal reference, 'S' being &#x53;, so that no character can break the XML
    // attribute it stands in. Only the first code point of `char` counts.
    const code = glyph.char.codePointAt(0).toString(16);
    return `<glyph unicode="&#x${code};" glyph-name="u${code}" horiz-adv-x="${EM}" d="${outline(glyph)}"/>`;
  });
  // Every glyph has the same advance of one em, so icons can replace each other without moving the
  // text around them. The missing glyph has no outline and shows as an empty square of that width.
  return `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="${FAMILY}" horiz-adv-x="${EM}">
<font-face font-family="${FAMILY}" units-per-em="${EM}" ascent="${EM - DESCENT}" descent="${-DESCENT}"/>
<missing-glyph horiz-adv-x="${EM}"/>${entries.join('\n')}</font></defs></svg>`;
}

/** One closed outline in font units, whose vertical axis points up. */
function outline({ lines, solid }) {
  const scale = EM / FIELD;
  const shape = PathKit.NewPath();
  if (lines) {
    // Scaled before stroking, so the width given below is in font units and isn't scaled a second
    // time. The nine numbers are a 3 by 3 matrix, row by row.
    const stroke = PathKit.FromSVGString(expand(lines)).transform(scale, 0, 0, 0, scale, 0, 0, 0, 1);
    stroke.stroke({
      width: LINE_WIDTH * scale,
      cap: PathKit.StrokeCap.ROUND,
      join: PathKit.StrokeJoin.ROUND,
    });
    // A font only knows filled areas, so the line has already been turned into the outline around
    // it. The union merges crossing strokes, such as the two of the cross, into one area.
    shape.op(stroke, PathKit.PathOp.UNION);
  }
  if (solid) {
    const filled = PathKit.FromSVGString(expand(solid));
    // Must be set before the union reads the shape: with even-odd, a contour inside another cuts a
    // hole whatever its direction. The eyes and mouth of 'happinessFilled' depend on it.
    filled.setFillType(PathKit.FillType.EVENODD);
    shape.op(filled.transform(scale, 0, 0, 0, scale, 0, 0, 0, 1), PathKit.PathOp.UNION);
  }
  // Leaves contours that may be nested but don't overlap, which wound() relies on when it tests a
  // single point of each.
  shape.simplify();
  // SVG counts y downwards and fonts upwards, so y becomes 1020 - y. This mirrors the directions
  // of the contours as well, which is why wound() comes after it.
  return wound(shape.transform(1, 0, 0, 0, -1, EM - DESCENT, 0, 0, 1).toSVGString());
}

/** Fonts tell a hole from a body by its direction; the outlines come in any direction. */
function wound(path) {
  // The lookahead splits in front of each M without consuming it, so every piece keeps its start
  // point.
  const contours = path.split(/(?=M)/).map(parseContour);
  return contours
    .map((contour) => {
      // Counts the contours around this one. A circle drawn as a line has two contours: the outer
      // at depth 0 is a body, the inner at depth 1 a hole, and anything inside that hole would be
      // a body again.
      const depth = contours.filter((other) => other !== contour && contains(other, contour[0].to)).length;
      // With y pointing up, a positive area means clockwise. Bodies at even depth are kept or
      // turned clockwise, holes at odd depth counterclockwise.
      return area(contour) > 0 === (depth % 2 === 0) ? contour : reversed(contour);
    })
    .map(([start, ...steps]) => {
      // Arrays turn into "x,y" inside the template, which is valid path syntax.
      const rest = steps.map(({ over, to }) => (over ? `Q${over} ${to}` : `L${to}`));
      return `M${start.to}${rest.join('')}Z`;
    })
    .join('');
}

/** Steps to a point, straight or over a control point. */
function parseContour(text) {
  // The pattern below knows only M, L and Q and would silently skip a cubic curve. Curves in
  // `lines` don't get here as cubics, since stroking yields quadratic ones.
  if (text.includes('C')) throw new Error('Solid shapes are drawn with lines and arcs.');
  // Z carries no numbers and isn't matched; the contour counts as closed, and wound() writes the Z
  // again.
  return [...text.matchAll(/[MLQ]([^A-Z]+)/g)].map(([, values]) => {
    const [a, b, c, d] = values.trim().split(/[ ,]+/).map(Number);
    // Compared with undefined because 0 is a valid coordinate.
    return c === undefined ? { to: [a, b] } : { over: [a, b], to: [c, d] };
  });
}

/**
 * A control point belongs to the step that arrives at a point, so walking backwards it moves to
 * the neighbouring step. From A, B, C with q on the way to C comes C, then B over q, then A. The
 * new start reads past the end of the array and gets no control point.
 */
function reversed(contour) {
  return contour.map((_, index) => {
    const step = contour[contour.length - 1 - index];
    return { over: contour[contour.length - index]?.over, to: step.to };
  });
}

/**
 * Treats control points as ordinary corners. The resulting polygon only approximates the curves,
 * which suffices for the sign of an area and for nesting, but not for exact measures.
 */
function corners(contour) {
  return contour.flatMap(({ over, to }) => (over ? [over, to] : [to]));
}

/**
 * Shoelace formula with the sign chosen so that clockwise is positive when y points up: (0,0),
 * (0,1), (1,1), (1,0) gives 1. The modulo joins the last corner to the first.
 */
function area(contour) {
  return corners(contour).reduce((sum, [x, y], index, all) => {
    const [nextX, nextY] = all[(index + 1) % all.length];
    return sum + (nextX * y - x * nextY) / 2;
  }, 0);
}

/**
 * Sends a ray from the point to the right and flips the answer at each edge it crosses; an odd
 * number of crossings means inside.
 */
function contains(contour, [x, y]) {
  const all = corners(contour);
  return all.reduce((inside, [ax, ay], index) => {
    const [bx, by] = all[(index + 1) % all.length];
    // An edge counts only if exactly one end lies above the ray. A corner on the ray is thus not
    // counted twice, and a level edge never reaches the division by by - ay, which would be zero.
    const crosses = ay > y !== by > y && x < ((bx - ax) * (y - ay)) / (by - ay) + ax;
    return crosses ? !inside : inside;
  }, false);
}

function expand(drawing) {
  // Each short form becomes a closed path that starts with its own M, so it can stand between
  // other paths, but what follows it must start with M too. Numbers are separated by exactly one
  // space. The slice drops the offset and the whole text that replace() passes after the five
  // groups.
  return drawing
    .replace(/\((\S+) (\S+) (\S+)\)/g, (_, x, y, r) => circle(Number(x), Number(y), Number(r)))
    .replace(/\[(\S+) (\S+) (\S+) (\S+) (\S+)\]/g, (_, ...box) => roundedBox(box.slice(0, 5).map(Number)));
}

function circle(x, y, r) {
  // Two half circles, because an arc that ends where it starts draws nothing. "(12 12 3)" becomes
  // M9 12, an arc 6 to the right and another 6 back.
  return `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`;
}

/**
 * Runs clockwise on the drawing from the left end of the top edge. "[5 3.5 14 17 2]" starts at 7
 * 3.5 with sides of 10 and 13 between the corners. The radius may be at most half the shorter
 * side: "[9 3 6 11 3]" has a width of 0 left and becomes a capsule.
 */
function roundedBox([x, y, width, height, r]) {
  const corner = (dx, dy) => `a${r} ${r} 0 0 1 ${dx} ${dy}`;
  return (
    `M${x + r} ${y}h${width - 2 * r}${corner(r, r)}v${height - 2 * r}${corner(-r, r)}` +
    `h${2 * r - width}${corner(-r, -r)}v${2 * r - height}${corner(r, -r)}Z`
  );
}

/**
 * Replaces an existing file, but doesn't create directories, so the target directory has to exist.
 */
function write(file, data) {
  writeFileSync(new URL(file, project), data);
}

function writeJson(file, value) {
  write(file, `${JSON.stringify(value, null, 2)}\n`);
}
