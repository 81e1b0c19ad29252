import type { Editor } from 'hugerte';

const SHAPES = [
  'svg',
  'path',
  'rect',
  'circle',
  'line',
  'polygon',
  'polyline',
  'defs',
  'clipPath',
  'clippath',
  'g',
  'text',
];

/** The editor reads names in small letters, the browser wants some as they are. */
const ATTRIBUTES = [
  ...['aria-hidden', 'clip-path', 'clip-rule', 'cx', 'cy', 'd', 'dominant-baseline', 'dx', 'dy', 'fill'],
  ...[
    'fill-opacity',
    'fill-rule',
    'focusable',
    'font-family',
    'font-size',
    'font-weight',
    'height',
    'opacity',
  ],
  ...['points', 'preserveAspectRatio', 'preserveaspectratio', 'r', 'role', 'rx', 'ry', 'stroke'],
  ...['stroke-dasharray', 'stroke-linecap', 'stroke-linejoin', 'stroke-miterlimit', 'stroke-opacity'],
  ...['stroke-width', 'text-anchor', 'transform', 'version', 'viewBox', 'viewbox', 'width', 'x', 'x1', 'x2'],
  ...['xmlns', 'y', 'y1', 'y2'],
].join('|');

const BUTTON = 'button[type|aria-label]';
const FRAME = 'iframe[src|height|width|frameborder|scrolling|marginheight|marginwidth|sandbox]';

/** What widgets draw stays as it is when they are pasted or moved. */
export function allowDrawings(editor: Editor): void {
  editor.on('PreInit', () => {
    editor.schema.addValidElements(
      [...SHAPES.map((name) => `${name}[${ATTRIBUTES}]`), 'desc', BUTTON, FRAME].join(),
    );
    editor.schema.addValidChildren('+div[style]');
  });
}
