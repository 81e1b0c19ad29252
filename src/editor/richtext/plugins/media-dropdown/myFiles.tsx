import type { Editor } from 'hugerte';
import { AppQueryProvider } from '@/api/query/client';
import { AppApiClient } from '@/api/typed/client';
import { FocusMgr } from '@/core/focus';
import { load } from '@/core/on-demand';
import { renderInto, safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import { DesignThemeProvider } from '@/design/system';
import { MediaLibraryApi, MyFilesTrackingEvent } from '@/media/MediaLibraryApi';
import { insertMedia } from './insertMedia';

/** The person's own files, over the page. The dialog around the editor lets the focus go there meanwhile. */
export async function openMyFiles(editor: Editor): Promise<void> {
  const { MyFilesOverlayLoader } = await load('myFiles');
  if (!MyFilesOverlayLoader) return;
  new MediaLibraryApi().track(MyFilesTrackingEvent.MyFilesOpened, { renderEnvironment: 'editor toolbar' });
  FocusMgr.suspendTrap();
  const host = DomUtil.createEl('div', null, null, null, document.body);
  const close = () => {
    safeUnmount(host);
    host.remove();
    setTimeout(() => FocusMgr.resumeTrap());
  };
  await renderInto(
    host,
    <AppQueryProvider>
      <DesignThemeProvider presetName="tolvaneDefault">
        <MyFilesOverlayLoader
          apiClient={AppApiClient}
          isOpen
          onDismiss={close}
          insertMedia={(entries) => {
            close();
            void insertMedia(editor, entries);
          }}
        />
      </DesignThemeProvider>
    </AppQueryProvider>,
  );
}
