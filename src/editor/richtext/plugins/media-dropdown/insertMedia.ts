import type { Editor } from 'hugerte';
import { i18n } from '@/core/i18n';
import { showGrowl } from '@/design/legacy/Growl';
import { MyFilesTrackingEvent, mediaLibraryApi } from '@/media/MediaLibraryApi';
import { getMediaTrackingContext, toTrackedFiles } from '@/media/mediaTrackingContext';
import { isPlayable, type MediaEntry } from '@/media/values';
import { fieldOf } from '../../component';
import { createFilm } from '../../place';
import type { RichTextField } from '../../RichTextField';
import { cardOfEntry, createCard } from '../attachments/card';
import { createPicture } from '../pictures/pictures';

/** Puts files of the media library into a text, in the order in which they were chosen and as one step. */
export async function insertMedia(editor: Editor, entries: MediaEntry[]): Promise<void> {
  const field = fieldOf(editor);
  if (!field) return;
  const media: Element[] = [];
  for (const entry of entries) {
    try {
      const medium = await createMedium(field, entry);
      if (medium) media.push(medium);
    } catch (error) {
      // The others come all the same.
      reportError(error);
    }
  }
  if (field._mediaBox) for (const medium of media) field.insertHTML(medium, null, true);
  else if (media.length > 0) field.insertHTML(media.map(({ outerHTML }) => outerHTML).join(''));
  const payload = { files: toTrackedFiles(entries), ...getMediaTrackingContext() };
  mediaLibraryApi.track(MyFilesTrackingEvent.MyFilesAddFilesButtonClicked, payload);
}

async function createMedium(field: RichTextField, entry: MediaEntry): Promise<Element | null> {
  if (!isPlayable(entry)) {
    showGrowl(i18n.get('media-upload-component.unplayable'));
    return null;
  }
  const { type, original, playbackUrl = '', thumbnail } = entry;
  if (type === 'video') return createFilm(field, playbackUrl, thumbnail?.url);
  if (type === 'image') return createPicture(field, { ...original, src: original.url });
  return createCard(cardOfEntry(entry));
}
