/*
 * Turns chosen library entries into elements and puts them into the field of an editor. The
 * elements are made one after another, each awaited before the next, which keeps the order of
 * choice. Nothing is inserted until all are ready, and the choice is tracked last.
 */
import type { Editor } from 'hugerte';
import { i18n } from '@/core/i18n';
import { showGrowl } from '@/design/legacy/Growl';
import { MyFilesTrackingEvent, mediaLibraryApi } from '@/media/MediaLibraryApi';
import { getMediaTrackingContext, toTrackedFiles } from '@/media/mediaTrackingContext';
import { isPlayable, type MediaEntry } from '@/media/values';
import { fieldOf } from '../../component';
import { createMedium, place } from '../../place';
import { cardOfEntry } from '../attachments/card';

/** Puts files of the media library into a text, in the order in which they were chosen and as one step. */
export async function insertMedia(editor: Editor, entries: MediaEntry[]): Promise<void> {
  const field = fieldOf(editor);
  if (!field) return;
  const media: Element[] = [];
  for (const entry of entries) {
    // A file that cannot be played yet costs a message and its own place, not the rest of the
    // choice.
    if (!isPlayable(entry)) {
      showGrowl(i18n.get('media-upload-component.unplayable'));
      continue;
    }
    const { type, original, playbackUrl } = entry;
    try {
      const medium = await createMedium(field, { ...original, type, playbackUrl, card: cardOfEntry(entry) });
      if (medium) media.push(medium);
    } catch (error) {
      // The others come all the same.
      reportError(error);
    }
  }
  // A field with a media box takes the elements singly, others get one string of HTML and so a
  // single insertion. If no element came about, nothing is inserted.
  if (field._mediaBox) for (const medium of media) place(field, medium);
  else if (media.length > 0) field.insertHTML(media.map(({ outerHTML }) => outerHTML).join(''));
  // Built from the entries, not from the elements, so skipped and failed files are counted too.
  const payload = { files: toTrackedFiles(entries), ...getMediaTrackingContext() };
  mediaLibraryApi.track(MyFilesTrackingEvent.MyFilesAddFilesButtonClicked, payload);
}
