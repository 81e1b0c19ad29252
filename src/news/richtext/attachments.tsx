import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { renderOver } from '@/design/shared/renderOver';
import { isAudioAttachment } from '@/media/audio/isAudioAttachment';

/** On the desktop PDF files open above the page; phones have viewers of their own. */
export function connectPdfViewer(section: Element): () => void {
  let close = () => {};
  let latest: Event | undefined;
  if (App.isMobile || App.isNative || !FlagMgr.has('PREVIEW_PDF_VIEWER')) return close;

  const open = async (event: Event) => {
    const pressed = event.target as Element;
    const attachment = pressed.closest('.attachment.pdf');
    if (!attachment || !section.contains(attachment)) return;
    // With a preview, the rest of the card remains a link to the file.
    if (attachment.querySelector('span.preview') && !pressed.closest('span.preview')) return;
    event.preventDefault();
    event.stopPropagation();
    close();
    latest = event;
    const file = { url: attachment.getAttribute('href') ?? '' };
    const documentName = attachment.querySelector('.inner > .title')?.textContent ?? '';
    try {
      const { PdfViewer } = await import('./PdfViewer');
      // The code takes its time: people go on, or press another file.
      if (latest === event)
        close = renderOver((end) => <PdfViewer file={file} documentName={documentName} onClose={end} />);
    } catch {
      // The browser shows the file itself. After such a wait it may refuse a tab of its own.
      const tab = window.open();
      // The file may lie on anybody's page, which is not to reach this one.
      if (tab) tab.opener = null;
      (tab ?? window).location.assign(file.url);
    }
  };
  section.addEventListener('click', open);
  return () => {
    section.removeEventListener('click', open);
    latest = undefined;
    close();
  };
}

/** Answers how to put the attachments back, if any became players. */
export async function showAudioPlayers(
  section: Element,
  imageUrl?: string,
): Promise<(() => void) | undefined> {
  const attachments = [...section.querySelectorAll('.attachment')];
  if (!attachments.some(isAudioAttachment)) return;
  if (!FlagMgr.hasOne(['PREVIEW_AUDIO_VIEWER', 'NATIVE_PODCAST_PLAYER'])) return;
  const { renderAudioPlayer } = await load('audioPlayer');
  return renderAudioPlayer(attachments, imageUrl);
}
