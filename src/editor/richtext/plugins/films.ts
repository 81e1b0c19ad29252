/*
 * Adds the toolbar button for films and returns two ways of opening the film dialog. A film around
 * the target or the selection is read to fill the dialog, and the same element goes along to the
 * insertion as the one to replace. Whether the field has a media strip decides what is inserted:
 * the video's own markup, or a widget rendered from its values.
 */
import type { Editor } from 'hugerte';
import { addressOfBackground } from '@/core/ui/picture-elements';
import { parseInert } from '@/core/util/dom';
import type { VideoValue } from '@/media/values';
import { VideoDialog } from '@/media/video/VideoDialog';
import { fieldOf } from '../component';
import { FILM_PATH } from '../place';
import { type PluginServices, pluginOf } from '../pluginServices';
import { chosenNode } from '../writingPlace';
import { addToolbarButton } from './toolbarButton';
import { readValues } from './widgets/islands';

const ISLAND = `div[data-react-src="${FILM_PATH}"]`;
const FILM = `.video, .type-video, ${ISLAND}`;

/** Films in a text: of the platform, or of other services. */
export function startFilms(editor: Editor): PluginServices['video'] {
  const filmAround = (node?: Element | null) => node?.closest<HTMLElement>(FILM) ?? null;
  // Looked up on every call, since the selection moves between them.
  const getSelected = () => filmAround(chosenNode(editor));

  const insert = async (video: VideoValue, film?: HTMLElement | null) => {
    // Another film stands where the former did, for the same readers.
    const values = { ...(film && readValues(film)), url: video.url, thumbnailUrl: video.thumbnail?.url };
    // With a strip the markup is at hand. Otherwise the widget plugin renders it; if that plugin
    // or its method is absent, there is no markup and nothing is inserted.
    const isInStrip = Boolean(fieldOf(editor)?._mediaBox);
    const html = isInStrip
      ? withPlayer(video.html)
      : await pluginOf(editor, 'reactwidgets')?.renderWidgetCode?.(FILM_PATH, values);
    // Asked for again after the wait, because the field may have gone in the meantime.
    const field = fieldOf(editor);
    if (!html || !field) return;
    // The former film may have been removed while the widget was rendered; then null is passed
    // instead of a detached element.
    field.insertHTML(html, film?.isConnected ? film : null, true);
    editor.nodeChanged();
  };
  const openDialog = (film?: HTMLElement | null) =>
    new VideoDialog({
      data: film && readFilm(film),
      onDoneCallback: (video) => void insert(video, film),
    });
  // A target outside any film falls back to the selected one.
  const showDialog = (target?: Element) => void openDialog(filmAround(target) ?? getSelected()).show();
  addToolbarButton(editor, {
    name: 'video',
    icon: 'embed',
    tooltip: 'editor.field.rich-text.plugin.video.tooltip',
    activeIn: `.video, ${ISLAND}`,
    press: () => showDialog(),
  });
  return {
    showDialog,
    // The settings for other services are drawn only after the dialog has finished showing.
    async showExternalVideoDialog() {
      const dialog = openDialog(getSelected());
      await dialog.show();
      dialog.renderExternalVideoSettings();
    },
  };
}

/** A film of the platform comes without one. */
function withPlayer(html = ''): HTMLElement | null {
  // Null when the markup is missing or holds no such element, which ends the insertion. A player
  // already present is kept.
  const film = parseInert(html).querySelector<HTMLElement>('.video');
  if (film && !film.dataset.html) film.dataset.html = encodeURIComponent('<video><source></video>');
  return film;
}

/**
 * Reads both forms: a widget carries its values in one attribute, other films have an address
 * attribute and a background picture. Without an address the result is null.
 */
function readFilm(film: HTMLElement): VideoValue | null {
  const { url, thumbnailUrl } = film.hasAttribute('data-react-values')
    ? (readValues(film) as { url?: string; thumbnailUrl?: string })
    : {
        url: film.getAttribute('data-url') ?? '',
        thumbnailUrl: addressOfBackground(film),
      };
  return url ? { url, thumbnail: thumbnailUrl ? { url: thumbnailUrl } : undefined } : null;
}
