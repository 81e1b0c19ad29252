/*
 * Shows a small menu inside the editor's document for the attachment, gallery, video or picture
 * that was pressed or reached by keyboard. Editor events lead to open(), which looks up the
 * medium, puts a root element next to or into it and renders the buttons there. The menu is thus
 * part of the edited document for a while, so keys, commands and loss of focus take it away again
 * through close(). At most one menu is open per editor.
 */
import type { Editor } from 'hugerte';
import { FocusMgr } from '@/core/focus';
import { ImageUtils } from '@/core/images';
import { renderInto, safeUnmount } from '@/core/react/render';
import { renderOver } from '@/design/shared/renderOver';
import { FrameStyles } from '@/design/shared/theme/FrameStyles';
import type { PicturePart } from '@/media/fields/cropDialog';
import { fieldOf } from '../../component';
import { pluginOf } from '../../pluginServices';
import { fromText } from '../toolbarButton';
import { readValues } from '../widgets/islands';
import { MediaContextMenu } from './MediaContextMenu';

const ID = 'context-menu-root';

/** What can be pressed, and how each is edited. */
const kinds: Record<
  string,
  (editor: Editor, target: HTMLElement, close: () => void, part?: PicturePart) => unknown
> = {
  '.attachment': (editor, target) => pluginOf(editor, 'attachment')?.addAttachment?.(target),
  '.picture-gallery': (editor, target) => pluginOf(editor, 'gallery')?.addGallery?.(target),
  '.video-wrapper, .video[data-url]': (editor, target) => pluginOf(editor, 'video')?.showDialog?.(target),
  'p > img, p > a > img': (editor, target, close, part) =>
    pluginOf(editor, 'image')?.cropImage?.(target, close, part),
};

/** Round buttons over the medium that is selected. */
export function startMediaMenu(editor: Editor): undefined {
  // Both are set and cleared together: shownFor names the medium to which the present root
  // belongs.
  let root: HTMLElement | undefined;
  let shownFor: HTMLElement | undefined;
  const close = () => {
    safeUnmount(root);
    root?.remove();
    root = undefined;
    shownFor = undefined;
  };

  const open = (node: Element) => {
    // Events from the menu itself must not count as a press beside the medium, which would close
    // it.
    if (node.closest(`#${ID}`)) return;
    const [kind, target] = findTarget(node) ?? [];
    // Several events can report the same medium. The menu then stays instead of being built anew.
    if (target && target === shownFor) return;
    close();
    // Comes after close(), so a press on plain text takes the former menu away.
    if (!kind || !target) return;
    const isImage = target.localName === 'img';
    // An img can have no children, so its paragraph holds the menu. Other media hold it
    // themselves.
    const holder = (isImage && target.closest('p')) || target;
    root = createRoot(editor, holder);
    shownFor = target;
    const { postId, spaceId } = fieldOf(editor)?.options.contentMetadata ?? {};
    const canHandleAltText = Boolean(postId || spaceId);
    // Media other than pictures can be edited in any case. A picture needs a post or space, which
    // allows an alternative text, or an address that can be transformed.
    const canEdit =
      !isImage || canHandleAltText || ImageUtils.imgIsTransformable((target as HTMLImageElement).src);
    const filmAddress = filmOfPlatform(target);
    void renderInto(
      root,
      <FrameStyles head={editor.getDoc().head}>
        <MediaContextMenu
          targetElement={target}
          holder={holder}
          isImage={isImage || target.matches('.picture-gallery')}
          canHandleAltText={canHandleAltText}
          viewTop={findViewTop(editor)}
          onAnalyticsClick={filmAddress ? () => void showInsights(filmAddress) : undefined}
          onEdit={
            canEdit
              ? (part) => fromText(editor, () => kinds[kind]?.(editor, target, close, part))()
              : undefined
          }
          onDelete={() => {
            // The menu stands within what is about to be deleted, so it goes first.
            close();
            remove(editor, target);
          }}
        />
      </FrameStyles>,
    );
  };

  // Where fingers touch something of one piece, no click follows.
  editor.on('click tap', ({ target }) => open(target as Element));
  // Opens for videos alone. Pictures wait for a click or a key.
  editor.on('NodeChange', ({ element }) => {
    if (element.localName !== 'img' && element.closest('.video-wrapper')) open(element);
  });
  // Also what was reached by keyboard, which goes on to the buttons with Tab.
  editor.on('keyup', () => open(editor.selection.getNode()));
  // Each key but Tab closes the menu, and keyup opens it again if the selection is still on a
  // medium.
  editor.on('keydown', ({ key }) => {
    if (key !== 'Tab') close();
  });
  // A command may change or remove the medium under the menu. Setting the focus does not, and
  // remove() does so itself.
  editor.on('BeforeExecCommand', ({ command }) => {
    if (command.toLowerCase() !== 'mcefocus') close();
  });
  editor.on('blur ResizeWindow ObjectResizeStart remove', close);
}

/**
 * The order of kinds decides, not nearness: a picture inside a gallery yields the gallery, because
 * that selector is tried before the one for pictures.
 */
function findTarget(node: Element): [kind: string, target: HTMLElement] | undefined {
  for (const kind of Object.keys(kinds)) {
    const target = node.closest<HTMLElement>(kind);
    if (target) return [kind, target];
  }
  return undefined;
}

/** It is none of the text. A paragraph would be parted by a block. */
function createRoot(editor: Editor, holder: HTMLElement): HTMLElement {
  // With the bogus mark 'all' the editor leaves the element and its content out when it serializes
  // the text.
  const root = editor.dom.create(holder.localName === 'p' ? 'span' : 'div', {
    id: ID,
    'data-testid': ID,
    'data-mce-bogus': 'all',
    contenteditable: 'false',
  });
  // Otherwise a press would select the menu.
  for (const type of ['mousedown', 'touchstart', 'touchend', 'click', 'dblclick']) {
    root.addEventListener(type, (event) => {
      event.stopPropagation();
      // Preventing the default of mousedown leaves focus and selection where they are.
      if (type === 'mousedown') event.preventDefault();
    });
  }
  holder.append(root);
  return root;
}

/** In the frame, which is as high as the text. */
function findViewTop(editor: Editor): number {
  const toolbar = editor.getContainer().querySelector('.tox-editor-header');
  const bottom = toolbar?.getBoundingClientRect().bottom ?? 0;
  // With the toolbar ending at 60 and the frame starting at -200, the view begins at 260 within
  // the frame. A toolbar scrolled out of the window counts as 0, which gives 200.
  return Math.max(bottom, 0) - (editor.iframeElement?.getBoundingClientRect().top ?? 0);
}

/**
 * Without an address on the media server the result is undefined, and the menu gets no handler for
 * insights.
 */
function filmOfPlatform(target: HTMLElement): string | undefined {
  const address = target.matches('[data-react-values]') ? String(readValues(target).url ?? '') : '';
  return ImageUtils.mediaServerUrlRegex.test(address) ? address : undefined;
}

async function showInsights(address: string): Promise<void> {
  const { VideoInsightsModal } = await import('@/media/video/insights/VideoInsightsModal');
  // Suspended once the code has loaded, so a failed import leaves the trap as it was. onCancel
  // resumes it.
  FocusMgr.suspendTrap();
  renderOver((end) => (
    <VideoInsightsModal
      url={address}
      onCancel={() => {
        end();
        FocusMgr.resumeTrap();
      }}
    />
  ));
}

/** A paragraph that held nothing but the picture goes with it. */
function remove(editor: Editor, target: HTMLElement): void {
  // Looked up beforehand, since a picture that has been taken out no longer has a paragraph above
  // it.
  const paragraph = target.localName === 'img' ? target.closest('p') : null;
  editor.focus();
  editor.undoManager.transact(() => {
    if (editor.selection.getNode() !== target) editor.selection.select(target);
    editor.execCommand('Delete');
    // The command may already have removed the paragraph, hence the look at isConnected.
    if (paragraph?.isConnected && editor.dom.isEmpty(paragraph)) editor.dom.remove(paragraph);
  });
}
