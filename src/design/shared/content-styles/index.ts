import utilityStyles from '@/core/utilities.css?inline';
import { colorTokenStyles, semanticTokenStyles } from '@/design/system/rootSheets';
import { designSystemStyles } from '@/design/system/styles';
import editorStyles from './editor.css?inline';
import myFilesOverlayStyles from './my-files.css?inline';

/** What the editor's frame and file views need of the page's look, as text: a frame has no style sheets. */
export const editorContentStyles = [
  colorTokenStyles,
  semanticTokenStyles,
  designSystemStyles,
  myFilesOverlayStyles,
  utilityStyles,
  editorStyles,
].join('\n');

export { myFilesOverlayStyles };

/** The last step of a short video is styled by the rules that the page itself uses for it. */
export const shortsFinalizeStyles = utilityStyles;
