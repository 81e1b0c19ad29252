import { withTokens } from '@/design/system/firstStyles';
import sheet from './my-files.css?inline';

/** The one sheet of the library. Its rules hold below "kx-my-files" and leave the host's own look alone. */
export const myFilesOverlayStyles = withTokens(sheet);

const element = document.createElement('style');
element.textContent = myFilesOverlayStyles;
document.head.append(element);
