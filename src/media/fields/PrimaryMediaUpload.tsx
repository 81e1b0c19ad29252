/*
 * Shows the picture or film of the present locale in the upload control and turns what the editor
 * does there into values of two fields. Uploads arrive in `receive`, which blocks both fields
 * until the medium is there; films from the dialog and removals go straight to `store`. `store`
 * writes both fields each time, one of them with null, so that a locale does not keep a picture
 * and a film together. The fields then report the change, and their owner draws the control again
 * with new props.
 */
import { type RefObject, useEffect, useRef, useState } from 'react';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { onDemand } from '@/core/react/onDemand';
import { Dialog } from '@/design/legacy/Dialog';
import { useLatest } from '@/design/shared/hooks';
import type { FileRestrictions } from '../files';
import { isMs365Url } from '../ms365/Ms365VideoService';
import { MediaUploadComponent } from '../upload/MediaUploadComponent';
import { useMediaUpload } from '../upload/useMediaUpload';
import { useElementSize } from '../useElementSize';
import {
  type ImageValue,
  imageValueFromLibraryEntry,
  type MediaEntry,
  type VideoValue,
  videoValueFromLibraryEntry,
} from '../values';
import { openCropDialog, type PicturePart } from './cropDialog';
import type { AltTextField, EditorForm } from './editorForm';
import type { PrimaryValueField } from './PrimaryValueField';

const VideoInsightsModal = onDemand(
  async () => (await import('../video/insights/VideoInsightsModal')).VideoInsightsModal,
);

export interface PrimaryMediaUploadProps {
  imageField: PrimaryValueField<ImageValue>;
  videoField: PrimaryValueField<VideoValue>;
  altTextField?: AltTextField;
  fileRestrictions: FileRestrictions;
  /** A place of use, as `files` names them. */
  myFilesRenderEnvironment: string;
  parentForm: EditorForm;
}

/**
 * Both are required, so nobody can store one and forget to clear the other.
 */
interface Values {
  image: ImageValue | null;
  video: VideoValue | null;
}

/** One picture or one film: whichever comes takes the place of the other. */
export function PrimaryMediaUpload(props: PrimaryMediaUploadProps & Values) {
  const { image, video, imageField, altTextField, fileRestrictions } = props;
  const [showsInsights, setShowsInsights] = useState(false);
  const element = useRef<HTMLDivElement>(null);
  const preview = usePreviewAddress(image, element);
  const upload = useMediaUpload({
    fileRestrictions,
    onUploadMedia: (media) => receive(media, props),
    place: imageField._currentLocale,
  });
  // The cleanup below is set up once and would otherwise keep the first `cancelUpload`. Were the
  // function itself a dependency, each new one would run the cleanup and cancel an upload in
  // progress.
  const cancelUpload = useLatest(upload.cancelUpload);
  // Nobody is left who wants the file.
  useEffect(() => () => cancelUpload.current(), [cancelUpload]);
  const setVideo = (chosen: VideoValue) => store(props, { video: chosen, image: null });
  // Insights exist only on the web, and for films whose address belongs to the media server.
  const hasInsights = video && App.isWeb && ImageUtils.mediaServerUrlRegex.test(video.url);

  // Hands back the open dialog, because the way to external videos continues in it.
  const openVideoDialog = async () => {
    const { VideoDialog } = await import('../video/VideoDialog');
    const dialog = new VideoDialog({ data: video, onDoneCallback: setVideo });
    await dialog.show();
    return dialog;
  };
  const cropImage = (part?: PicturePart) =>
    openCropDialog(image, (value) => imageField.setValue(value), altTextField, part);
  // Films from Microsoft 365 cannot be edited, nor can pictures on mobile. With neither a film nor
  // a picture this is null, and the control gets no edit action.
  const isEditable = video ? !isMs365Url(video.url) : image && !App.isMobile;
  const turnInsights = (isOpen: boolean) => {
    // The editor around the field holds the focus.
    if (isOpen) FocusMgr.suspendTrap();
    else FocusMgr.resumeTrap();
    setShowsInsights(isOpen);
  };
  return (
    <>
      <MediaUploadComponent
        {...upload}
        ref={element}
        thumbnailUrl={video ? video.thumbnail?.url : preview}
        isVideoThumnail={Boolean(video)}
        fileRestrictions={fileRestrictions}
        myFilesRenderEnvironment={props.myFilesRenderEnvironment}
        altTextValue={altTextField?.getValue(altTextField._currentLocale)}
        onEdit={isEditable ? (video ? () => void openVideoDialog() : cropImage) : undefined}
        onDelete={() => confirmRemoval(Boolean(video), () => store(props, { video: null, image: null }))}
        openExternalVideoDialog={async () => (await openVideoDialog()).renderExternalVideoSettings()}
        openAnalyticsModal={hasInsights ? () => turnInsights(true) : undefined}
        showMS365button
      />
      {showsInsights && hasInsights && (
        <VideoInsightsModal url={video.url} onCancel={() => turnInsights(false)} />
      )}
    </>
  );
}

/** Nothing else brings it back but giving up all changes. */
function confirmRemoval(isFilm: boolean, onConfirm: () => void): void {
  new Dialog({
    type: 'confirm',
    headline: i18n.get(isFilm ? 'media-upload-component.delete.film' : 'media-upload-component.delete.image'),
    content: i18n.get('media-upload-component.delete.warning'),
    cancelButtonText: i18n.get('cancel'),
    okButtonText: i18n.get('media-upload-component.delete'),
    okButtonClass: 'negative',
    positive: onConfirm,
  });
}

/** While an upload is on its way, the form can neither be saved nor show another locale. */
async function receive(
  media: MediaEntry | Promise<MediaEntry>,
  props: PrimaryMediaUploadProps,
): Promise<void> {
  const { imageField, videoField, parentForm } = props;
  // Noted before the wait: the medium belongs to this locale, whatever is in view when it arrives.
  const locale = imageField._currentLocale;
  const fields = [imageField, videoField];
  for (const field of fields) field.block();
  parentForm.onBlockStateChange?.();
  // The upload control tells of a failure.
  const entry = await Promise.resolve(media).catch(() => undefined);
  if (entry?.type === 'image')
    store(props, { image: imageValueFromLibraryEntry(entry), video: null }, locale);
  if (entry?.type === 'video')
    store(props, { video: videoValueFromLibraryEntry(entry), image: null }, locale);
  // Only after storing, so that the form cannot be saved in between without the new medium.
  for (const field of fields) field.unblock();
  parentForm.onBlockStateChange?.();
}

function store(
  { imageField, videoField, altTextField }: PrimaryMediaUploadProps,
  { image, video }: Values,
  locale = imageField._currentLocale,
): void {
  if (!locale) throw new Error('A medium can only be stored for a locale.');
  // The text describes the former picture.
  if (altTextField?.contents[locale]) {
    // Written straight into `contents`, since the locale may not be the one in view.
    altTextField.contents[locale] = null;
    // The input has to be emptied as well, or the next save would bring the former text back.
    if (altTextField._currentLocale === locale) altTextField.setValue(null);
  }
  videoField.storeValue(video, locale);
  imageField.storeValue(image, locale);
}

/** The rendition that fits the control, once the control has a size. */
function usePreviewAddress(
  image: ImageValue | null,
  element: RefObject<HTMLDivElement | null>,
): string | undefined {
  const box = useElementSize(element);
  const shown = image?.crop?.url ? image.crop : image?.original;
  // Before the control is measured there is no address, so no picture of the wrong size is loaded.
  if (!shown || !box) return undefined;
  // Whole steps, and at least 1: a ratio of 1.5 gives 2, one of 1.25 gives 1. A control of 200 by
  // 144 at density 2 asks for 400 by 288.
  const density = Math.max(1, Math.round(window.devicePixelRatio || 1));
  const target = { width: Math.round(box.width * density), height: Math.round(box.height * density) };
  // A picture of unknown size is treated as if it had the size that is wanted.
  const { url, width = target.width, height = target.height } = shown;
  return ImageUtils.fitImage({ url, width, height }, target, true).url;
}
