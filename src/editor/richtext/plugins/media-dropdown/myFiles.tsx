import type { Editor } from 'hugerte';
import { FocusMgr } from '@/core/focus';
import { load } from '@/core/on-demand';
import { renderInto, safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import { MyFilesTrackingEvent, mediaLibraryApi } from '@/media/MediaLibraryApi';
import { insertMedia } from './insertMedia';

const libraries = new WeakMap<Editor, { open: () => Promise<void> }>();

/** The person's own files, over the page. The dialog around the editor lets the focus go there meanwhile. */
export async function openMyFiles(editor: Editor): Promise<void> {
  const { MyFilesOverlay } = await load('myFiles');
  if (editor.removed) return;
  const library = libraries.get(editor) ?? createLibrary(editor, MyFilesOverlay);
  libraries.set(editor, library);
  mediaLibraryApi.track(MyFilesTrackingEvent.MyFilesOpened, { renderEnvironment: 'editor toolbar' });
  FocusMgr.suspendTrap();
  await library.open();
}

type Overlay = Awaited<ReturnType<typeof load<'myFiles'>>>['MyFilesOverlay'];

/** Stays with its editor, and after that until the last file has arrived. */
function createLibrary(editor: Editor, MyFilesOverlay: Overlay) {
  const host = DomUtil.createEl('div', null, null, null, document.body);
  let isOpen = false;
  let isUploading = false;
  const show = (shown: boolean) => {
    isOpen = shown;
    return renderInto(
      host,
      <MyFilesOverlay
        isOpen={shown}
        onDismiss={close}
        insertMedia={(entries) => void insertMedia(editor, entries)}
        setUploadInProgress={(isInProgress) => {
          isUploading = isInProgress;
          endWithEditor();
        }}
      />,
    );
  };
  const close = () => {
    if (!isOpen) return;
    void show(false);
    setTimeout(() => {
      FocusMgr.resumeTrap();
      // Whoever has chosen a picture writes on below it.
      if (!editor.removed) editor.focus();
    });
  };
  const endWithEditor = () => {
    if (!editor.removed || isUploading) return;
    safeUnmount(host);
    host.remove();
  };
  editor.on('remove', () => {
    close();
    endWithEditor();
  });
  return { open: () => show(true) };
}
