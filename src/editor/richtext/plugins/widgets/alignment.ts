/*
 * Replaces the editor's three alignment formats with ones that also reach pictures, media and some
 * widgets. Each format is a list of rules, and the selector of a rule decides which elements it
 * changes and whether by class or by style.
 */
import type { Editor } from 'hugerte';

type Formats = Parameters<Editor['formatter']['register']>[1];

const BLOCKS = 'figure,p,h1,h2,h3,h4,h5,h6,td,th,tr,div,ul,ol,li';
/** Widgets of one piece that can stand at either side. */
export const ALIGNED_WIDGETS = 'div.button-wrapper,.connected.allow-align';
const preview = 'font-family font-size';

/**
 * The margin is on the side opposite the float, where the text runs past.
 */
const MEDIA_STYLES = {
  left: { float: 'left', marginRight: '1em' },
  right: { float: 'right', marginLeft: '1em' },
};

/**
 * For `left`, a paragraph gets `text-align: left`, while an image gets the class `align-left` and
 * floats. `ceFalseOverride` lets a rule reach elements that are not editable, as widgets are.
 */
const alignTo = (side: 'left' | 'right'): Formats => [
  { selector: 'figure.image', collapsed: false, classes: `align-${side}`, ceFalseOverride: true, preview },
  { selector: BLOCKS, styles: { textAlign: side }, inherit: false, preview: false },
  {
    selector: 'img,table,audio,video',
    collapsed: false,
    classes: `align-${side}`,
    styles: MEDIA_STYLES[side],
    preview,
  },
  { selector: ALIGNED_WIDGETS, styles: { textAlign: side }, ceFalseOverride: true },
];

const MIDDLE = { marginLeft: 'auto', marginRight: 'auto' };

/**
 * Tables have their own rule, because `display: block` would take away their table layout.
 */
const CENTRE: Formats = [
  { selector: BLOCKS, styles: { textAlign: 'center' }, inherit: false, preview },
  { selector: 'figure.image', collapsed: false, classes: 'align-center', ceFalseOverride: true, preview },
  { selector: 'img,audio,video', collapsed: false, styles: { display: 'block', ...MIDDLE }, preview: false },
  { selector: 'table', collapsed: false, styles: MIDDLE, preview },
  { selector: ALIGNED_WIDGETS, styles: { textAlign: 'center' }, ceFalseOverride: true },
];

/** The alignment of a text moves its pictures and some widgets, too. */
export function alignWidgets(editor: Editor): void {
  editor.on('PreInit', () => {
    editor.formatter.register('alignleft', alignTo('left'));
    editor.formatter.register('aligncenter', CENTRE);
    editor.formatter.register('alignright', alignTo('right'));
  });
}
