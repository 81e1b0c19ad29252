import utilityStyles from '@/core/utilities.css?inline';
import { colorTokenStyles, semanticTokenStyles } from '@/design/system/rootSheets';
import { designSystemStyles } from '@/design/system/styles';
import editorStyles from './editor.css?inline';

/** What the editor's frame and file views need of the page's look, as text: a frame has no style sheets. */
export const editorContentStyles = [
  colorTokenStyles,
  semanticTokenStyles,
  designSystemStyles,
  utilityStyles,
  editorStyles,
].join('\n');

/** The last step of a short video is styled by the rules that the page itself uses for it. */
export const shortsFinalizeStyles = utilityStyles;
