/*
 * Shows a form for the pictures of one gallery and reports the outcome once through onClose. The
 * form and the functions here share one store with the pictures and the type, while a counter of
 * pending uploads and an open flag govern what late answers may still do. Confirming first looks
 * up missing sizes and then closes with the pictures; cancelling closes with none.
 */
import { ObservableStore } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { preloadImgProm } from '@/core/ui/content-images';
import { DomUtil } from '@/core/util/dom';
import { Dialog } from '@/design/legacy/Dialog';
import { AppProviders } from '@/design/shared/AppProviders';
import type { MediaEntry } from '@/media/values';
import type { RichTextField } from '../../RichTextField';
import { GalleryForm, type GalleryFormState, type ListedImage } from './GalleryForm';
import type { GalleryImage, GalleryType } from './galleryMarkup';
import '../dialogs.css';

const TEXTS = 'editor.field.rich-text.plugin.image-gallery';

interface GalleryDialogOptions {
  images: GalleryImage[];
  type: GalleryType;
  isNew: boolean;
  /** Without pictures nothing has changed. */
  onClose: (images: GalleryImage[], type: GalleryType) => void;
}

/** Takes the pictures of a gallery, their order, and what is said about each. */
export function openGalleryDialog(
  field: RichTextField,
  { images, type, isNew, onClose }: GalleryDialogOptions,
): void {
  let lastId = 0;
  const nextId = () => {
    lastId += 1;
    return lastId;
  };
  // The ids exist just while the dialog is open: they order uploads and are taken off again on
  // confirming.
  const listed = images.map((image) => ({ ...image, id: nextId() }));
  const state = new ObservableStore<GalleryFormState>({ images: listed, type });
  const content = DomUtil.createEl('div', 'gallery-form');
  let pendingCount = 0;
  let isOpen = true;

  /** Pictures that were chosen together stand in that order, whichever arrives first. */
  const add = (image: ListedImage) => {
    const { images: present, type: chosen } = state.get();
    // With ids 1 and 2 present and 3 and 4 uploading, 4 may arrive first and goes to the end. When
    // 3 arrives it finds 4 at index 2 and is put there, which gives 1, 2, 3, 4.
    const behind = present.findIndex(({ id }) => id > image.id);
    const position = behind < 0 ? present.length : behind;
    state.set({ images: present.toSpliced(position, 0, image), type: chosen });
  };

  const upload = async (media: MediaEntry | Promise<MediaEntry>) => {
    // Taken before the wait, so the id tells the order of choosing and not of arrival.
    const id = nextId();
    pendingCount += 1;
    field.block();
    // The first pending upload starts the loading state and the last one to finish ends it.
    if (pendingCount === 1) dialog.okButtonLoading(true, i18n.get(`${TEXTS}.ok`));
    try {
      const image = { ...toImage(await media), id };
      // A picture that arrives after closing is dropped, but the lines below still run, so each
      // block of the field is released.
      if (isOpen) add(image);
    } catch {
      // The control above the list has told it.
    }
    pendingCount -= 1;
    field.unblock();
    if (pendingCount === 0) dialog.okButtonLoading(false);
  };

  // The ids are compared too, so a picture replaced by an identical upload counts as a change.
  const hasOtherImages = () => JSON.stringify(state.get().images) !== JSON.stringify(listed);

  const close = (chosen: GalleryImage[]) => {
    // This comes first, because uploads and a confirmation that are still waiting check it when
    // they go on.
    isOpen = false;
    safeUnmount(content);
    dialog.hide();
    onClose(chosen, state.get().type);
  };
  const confirm = async () => {
    dialog.okButtonLoading(true, i18n.get(`${TEXTS}.ok`));
    // Measuring may take a while and the dialog can be cancelled meanwhile. The check below then
    // keeps onClose from being called a second time.
    const chosen = await Promise.all(state.get().images.map(({ id: _, ...image }) => withSize(image)));
    if (isOpen) close(chosen);
  };
  const dialog: Dialog = new Dialog({
    type: 'confirm',
    cssClass: 'wide add-gallery',
    headline: i18n.get(`${TEXTS}.add`),
    content,
    cancelButtonText: i18n.get(`${TEXTS}.cancel`),
    okButtonText: i18n.get(`${TEXTS}.ok`),
    autoHide: false,
    nativeUI: false,
    isFilledIn: () => pendingCount > 0 || state.get().type !== type || hasOtherImages(),
    positive: () => void confirm(),
    negative: () => close([]),
  });
  void renderInto(
    content,
    <AppProviders>
      <GalleryForm
        state={state}
        contentMode={field.options.contentMode}
        isNew={isNew}
        onUpload={(media) => void upload(media)}
        onResize={() => dialog.recalcPos()}
      />
    </AppProviders>,
  );
}

const toImage = ({ original, fileName }: MediaEntry): GalleryImage => ({
  src: original.url,
  width: original.width ?? 0,
  height: original.height ?? 0,
  alt: '',
  // Readers see it below the picture: nobody has written one yet.
  title: '',
  label: fileName,
});

/** Older texts do not say how large a picture is. */
async function withSize(image: GalleryImage): Promise<GalleryImage> {
  // One missing side is enough to load the picture. If loading fails, it is kept with the size it
  // had.
  if (image.width && image.height) return image;
  const loaded = await preloadImgProm(image.src).catch(() => undefined);
  return loaded ? { ...image, width: loaded.naturalWidth, height: loaded.naturalHeight } : image;
}
