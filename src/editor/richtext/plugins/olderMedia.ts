import type { Editor } from 'hugerte';
import { ImageUtils } from '@/core/images';
import { background } from '@/core/ui/picture-elements';
import { absorbIntoUndoLevel } from '../undo';

const CLOSED = 'data-mce-closed';
const PREVIEW = { width: 520, height: 520 };

/** Older texts do not say that their galleries and films are of one piece, nor how a picture looks. */
export function showOlderMedia(editor: Editor): void {
  editor.on('PreInit', () => {
    editor.serializer.addAttributeFilter(CLOSED, (nodes) => {
      for (const node of nodes) {
        node.attr('contenteditable', null);
        node.attr(CLOSED, null);
      }
    });
  });
  editor.on('SetContent Undo Redo', (event) => {
    const body = editor.getBody();
    const media = body.querySelectorAll(
      '.picture-gallery:not([contenteditable]), .video[data-url]:not([contenteditable])',
    );
    const figures = body.querySelectorAll<HTMLElement>('.picture-gallery figure[data-src]:not([style])');
    for (const medium of media) {
      medium.setAttribute('contenteditable', 'false');
      medium.setAttribute(CLOSED, '');
    }
    for (const figure of figures) {
      const address = figure.getAttribute('data-src') ?? '';
      figure.setAttribute(
        'style',
        background(ImageUtils.resizeImage(address, { ...PREVIEW, cMode: 'limit' })),
      );
      // This is what the editor stores.
      figure.setAttribute('data-mce-style', '');
    }
    // What is being inserted is a step of its own, which is still to come.
    const isInserted = 'selection' in event && event.selection;
    if (media.length + figures.length > 0 && !isInserted) absorbIntoUndoLevel(editor);
  });
}
