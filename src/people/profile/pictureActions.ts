/*
 * Lets people show, crop, remove or replace their picture. A new file is uploaded and put into the
 * session first, then the crop opens; updateUser is called once a crop is chosen, and giving up
 * puts the former picture back. The session is what the steps share: upload writes the picture
 * there and cropPicture reads it from there, so they must run in this order. After a saved crop or
 * a removal, spreadOwnProfile carries the session's user on to the other places.
 */
import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { User } from '@/auth/session/types';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { getImageTransformationData } from '@/core/ui/content-images';
import { blur, defaultOnError } from '@/core/ui/forms';
import { formatBytes, getMaxFileUploadSize } from '@/core/util/bytes';
import { debounce } from '@/core/util/common';
import { confirmAction } from '@/design/legacy/confirmAction';
import { Dialog } from '@/design/legacy/Dialog';
import { showGrowl } from '@/design/legacy/Growl';
import { mediaApi } from '@/media/MediaApi';
import { describeUploadError, showUploadError } from '@/media/uploadErrors';
import type { FileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import type { NavigablePage } from '@/navigation/types';
import { openPicture } from './openPicture';
import { type ProfilePictureValue, pictureOf } from './pictureOf';
import { spreadOwnProfile } from './spreadOwnProfile';

const TEXTS = 'profile.avatar.action';
const ACTIONS = ['show', 'crop', 'remove', 'change'] as const;
/** Fingers slip: the last choice within this time counts. */
const CHOICE_TIME = 500;
const FADE_TIME = 100;
const ICON_SIDE = 48;
const THUMB_SIDE = 200;
const MIDDLE_SHARE = 0.8;

type ShowUploading = (isUploading: boolean) => void;

/** Offers what people can do with their picture. Without one it can only be added. */
export function choosePictureAction(user: User, showUploading: ShowUploading): void {
  if (!pictureOf(user)) {
    uploadPicture(showUploading);
    return;
  }
  // The list goes first and the action follows 100 ms later, so that the next view does not open
  // while the list is still closing.
  const then = (action: () => unknown) => {
    list.hide();
    setTimeout(action, FADE_TIME);
  };
  // Showing and cropping close the list at once. Removing and changing get the list handed over
  // and close it only after they have succeeded, so a refused file leaves the choices open.
  const answers: Record<string, () => void> = {
    show: () => then(() => openPicture(user)),
    crop: () => then(cropPicture),
    remove: () => removePicture(list),
    change: () => uploadPicture(showUploading, list),
  };
  const choose = debounce((_event: Event, action: string) => answers[action]?.(), CHOICE_TIME);
  const list = new Dialog(
    {
      type: 'select',
      cssClass: 'user-pic-actions',
      autoHide: false,
      skipNavigation: true,
      ariaLabel: i18n.get('profile.info.picture.change'),
      items: ACTIONS.map((id) => ({ id, text: i18n.get(`${TEXTS}.${id}`) })),
    },
    choose,
    () => list.hide(),
  );
}

function removePicture(list: Dialog): void {
  const textOf = (part: string) => i18n.get(`${TEXTS}.remove.warning.${part}`);
  const okButtonText = textOf('ok');
  const options = {
    headline: textOf('title'),
    content: textOf('content'),
    cancelButtonText: textOf('cancel'),
    okButtonText,
    okButtonClass: 'negative',
    skipNavigation: true,
  };
  confirmAction(options, `${okButtonText} ...`, async () => {
    // Everything below waits for the answer: if the request fails, nothing is spread and the list
    // stays.
    await api.updateUser(AuthMgr.getUserId() ?? 'me', { profile: { avatar: null } });
    spreadOwnProfile();
    list.hide();
  });
}

function uploadPicture(showUploading: ShowUploading, list?: Dialog): void {
  if (App.isTouchDevice) blur();
  getRuntimeAdapter().requestFile({ type: 'image' }, async (file) => {
    // This has to be read before the upload, which replaces the picture in the session. Read
    // afterwards, it would be the new picture, and giving up would change nothing.
    const former = pictureOf(AuthMgr.getUser());
    showUploading(true);
    // A failed request is caught inside upload and comes back as false, so the uploading state is
    // ended in that case too.
    const hasArrived = await upload(file);
    showUploading(false);
    if (!hasArrived) return;
    list?.hide();
    // Nobody else has seen the new one yet.
    await cropPicture(() => showOwnPicture(former));
  });
}

function showOwnPicture(avatar?: ProfilePictureValue): void {
  const user = AuthMgr.getUser();
  // The end of a session closes what is open.
  if (user) AuthMgr.updateUser({ ...user, avatar });
}

/** The session shows the new picture at once; it is saved together with its crop. */
async function upload(file: FileHandle): Promise<boolean> {
  const limit = getMaxFileUploadSize();
  // A file of exactly the limit passes. Size and type are both checked before anything is sent.
  if (file.fileSize() > limit) {
    defaultOnError(i18n.get('error.FileUpload.too-big', [formatBytes(limit)]));
    return false;
  }
  // File choosers let everything through for those who insist.
  if (!file.mimeType().includes('image')) {
    defaultOnError(i18n.get('error.FileUpload.wrong-type'));
    return false;
  }
  try {
    const { resourceInfo, created } = await mediaApi.upload(file);
    const { url, width, height, format, bytes: size, mimeType } = resourceInfo;
    // All three variants point to the same uploaded file. The sides of 48 and 200 are only stated
    // here; the addresses that really ask for them are made in saveCrop.
    showOwnPicture({
      icon: { url, width: ICON_SIDE, height: ICON_SIDE },
      original: { url, width, height, created, format, size, mimeType },
      thumb: { url, width: THUMB_SIDE, height: THUMB_SIDE },
    });
    return true;
  } catch (error) {
    // A format refused by the platform gets the same message as one refused by the check above.
    // Other errors are described by showUploadError, which needs the limit for that.
    const isWrongType =
      describeUploadError(error) === 'rejected' ||
      (error as Error | null)?.message?.includes('unsupported image format');
    if (isWrongType) defaultOnError(i18n.get('error.FileUpload.wrong-type'));
    else showUploadError(error, limit);
    return false;
  }
}

/** `onGiveUp` follows when the crop is not saved. */
async function cropPicture(onGiveUp?: () => void): Promise<void> {
  // The session is asked, not the user given to choosePictureAction, because after an upload only
  // the session has the new picture.
  const { thumb, icon, original } = pictureOf(AuthMgr.getUser()) ?? {};
  const address = (thumb ?? icon)?.url;
  if (!address) return;
  const src = ImageUtils.getImageBaseURL(address);
  // An earlier cut is read from the full address and handed over apart from the image, so that
  // cropping starts where it was left.
  const crop = cropIn(address);
  let isSaved = false;
  // Runs when the view or dialog closes, whatever the reason, and tells a saved crop from an
  // abandoned one by isSaved alone.
  const settle = () => {
    if (!isSaved) onGiveUp?.();
  };
  if (App.isMobile) {
    const { CropView } = await import('@/media/legacy/CropView');
    const { width, height } = original ?? {};
    const cropArea = crop ?? middleOf(width, height);
    const onDone = ({ src }: { src: string }) => {
      // Set before the request ends, as the view may close in the meantime and settle would then
      // take the picture back. Should saving fail after all, the catch below gives up in its
      // place.
      isSaved = true;
      saveCrop(src).catch((error) => {
        defaultOnError(error);
        onGiveUp?.();
      });
    };
    const options = { type: 'circle', ratio: 1, src, width, height, cropArea, onDone } as const;
    const view: NavigablePage = new CropView(options);
    view.afterClose = settle;
    return;
  }
  const { Cropbox } = await import('@/media/legacy/Cropbox');
  // The box changes its size once the image is there, so the dialog has to be placed again.
  const onImageLoaded = () => dialog.recalcPos();
  const box = new Cropbox(src, { ratio: 1, standardRatio: 1, onImageLoaded, ...crop });
  const options = {
    cssClass: 'crop',
    headline: i18n.get('CropView.title'),
    content: box.getWidget(),
    cancelButtonText: i18n.get('cancel'),
    okButtonText: i18n.get('save'),
    onHide: settle,
    skipNavigation: true,
  };
  const dialog = confirmAction(options, i18n.get('save.loading'), async () => {
    const chosen = box.getCropData();
    // Without crop data nothing is sent and isSaved stays false, so closing the dialog counts as
    // giving up.
    if (!chosen) return;
    await saveCrop(chosen.src);
    // Set only after saveCrop has succeeded. If it fails, the flag stays false and closing the
    // dialog brings the former picture back.
    isSaved = true;
  });
}

/** The part of the picture that an address cuts out. */
function cropIn(address: string) {
  const { x, y, w, h } = getImageTransformationData(address) ?? {};
  // All four values are needed. If one is missing the address counts as uncut: touch devices then
  // start from middleOf, and the spread into the Cropbox options adds nothing.
  if (!x || !y || !w || !h) return undefined;
  return { pos: { x: Number(x), y: Number(y) }, size: { width: Number(w), height: Number(h) } };
}

/** Fingers begin with a square in the middle, as the mouse does. */
function middleOf(width = 0, height = 0) {
  // The side is 0.8 of the shorter edge. A picture of 900 by 600 gives a square of 480 at x 210
  // and y 60. An unknown width or height counts as 0 and leads to undefined.
  const side = MIDDLE_SHARE * Math.min(width, height);
  if (!side) return undefined;
  return { pos: { x: (width - side) / 2, y: (height - side) / 2 }, size: { width: side, height: side } };
}

async function saveCrop(src: string): Promise<void> {
  const filled = (side: number) => ({
    url: ImageUtils.resizeImage(src, { cMode: 'fill', width: side, height: side }),
  });
  // Both sizes are made from the same cut. A failure goes on to the caller before anything is
  // spread or reported as done.
  await api.updateUser('me', { avatar: { icon: filled(ICON_SIDE), thumb: filled(THUMB_SIDE) } });
  spreadOwnProfile();
  showGrowl(i18n.get('profile.info.done'), { type: 'success' });
}
