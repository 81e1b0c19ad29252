import type { Editor } from 'hugerte';
import { background } from '@/core/ui/picture-elements';
import { parseInert } from '@/core/util/dom';
import { MediaLibraryApi, MyFilesTrackingEvent } from '@/media/MediaLibraryApi';
import { getMediaTrackingContext, toTrackedFiles } from '@/media/mediaTrackingContext';
import type { MediaEntry } from '@/media/values';
import { fieldOf } from '../../component';
import { pluginOf } from '../../pluginServices';
import { cardOfEntry, createCard } from '../attachments/card';
import { createPicture } from '../pictures/pictures';

const VIDEO = 'corvantel.content.video.VideoBlock';

/** Puts files of the media library into a text, in the order in which they were chosen and as one step. */
export async function insertMedia(editor: Editor, entries: MediaEntry[]): Promise<void> {
  const media: Element[] = [];
  for (const entry of entries) {
    try {
      const medium = await createMedium(editor, entry);
      if (medium) media.push(medium);
    } catch (error) {
      // The others come all the same.
      reportError(error);
    }
  }
  const field = fieldOf(editor);
  if (field?._mediaBox) for (const medium of media) field.insertHTML(medium, true, true);
  else if (media.length > 0) field?.insertHTML(media.map(({ outerHTML }) => outerHTML).join(''), true);
  const payload = { files: toTrackedFiles(entries), ...getMediaTrackingContext() };
  new MediaLibraryApi().track(MyFilesTrackingEvent.MyFilesAddFilesButtonClicked, payload);
}

async function createMedium(editor: Editor, entry: MediaEntry): Promise<Element | undefined> {
  const isInStrip = Boolean(fieldOf(editor)?._mediaBox);
  if (entry.type === 'image') {
    const { url: src, width, height } = entry.original;
    const picture = createPicture({ src, width, height });
    if (isInStrip) return picture;
    const paragraph = editor.dom.create('p');
    paragraph.append(picture);
    return paragraph;
  }
  return entry.type === 'video' ? createFilm(editor, entry, isInStrip) : createCard(cardOfEntry(entry));
}

async function createFilm(
  editor: Editor,
  { playbackUrl = '', thumbnail }: MediaEntry,
  isInStrip: boolean,
): Promise<Element | undefined> {
  const values = { url: playbackUrl, thumbnailUrl: thumbnail?.url };
  const code = await pluginOf(editor, 'reactwidgets')?.renderWidgetCode?.(VIDEO, values);
  const film = parseInert(code ?? '').firstElementChild;
  if (!film || !isInStrip) return film ?? undefined;
  film.setAttribute('data-url', playbackUrl);
  film.setAttribute('data-html', encodeURIComponent(code ?? ''));
  film.setAttribute('title', playbackUrl);
  if (thumbnail) film.setAttribute('style', background(thumbnail.url));
  return film;
}
