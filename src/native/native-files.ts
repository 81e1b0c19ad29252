/*
 * Lets the user pick photos, videos or documents on the device and turns each into a file handle
 * with content, name and type. `requestNativeFiles` finds the `Picker` record for the request,
 * either directly or through an action sheet; `pick` then asks the plugin, and `toHandle` fetches
 * what was chosen. The differences between the kinds sit in the records, so the two shared steps
 * do not branch by kind. Leaving a picker counts as a result and not as a failure, while other
 * errors reach the caller.
 */
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { type FileHandle, WebFileHandle } from './files';
import { CorvantelFilePicker, type NativeFile, type NativeFileRequest } from './plugins';
import { type ActionSheetRequest, type FileRequest, getRuntimeAdapter } from './runtime';

/** Nothing when the user leaves the choice of what to pick, or a video picker. */
type Picked = FileHandle[] | null;

/**
 * What sets one kind of file apart from the others. `cancelMessage` has to match the plugin's
 * wording exactly, or leaving the picker surfaces as an error.
 */
interface Picker {
  requestedFileType: NativeFileRequest['requestedFileType'];
  /** What a failure calls the file. */
  subject: string;
  /** Texts of the picker, by their keys. */
  labels: Partial<Record<`promptLabel${'Header' | 'Pick' | 'Record' | 'Cancel'}`, string>>;
  /**
   * Sent as the `Accept` header when the content is fetched; without it the request has no extra
   * header.
   */
  accept?: string;
  /** The plugin knows the names; otherwise they are taken from the paths. */
  hasNames?: boolean;
  /** How the plugin words that the user left. */
  cancelMessage: string;
  /**
   * `NativeRuntime.requestFiles` still calls back for an empty list, but not for null.
   */
  cancelled: Picked;
  /** The type that the content needs when the web view does not know it. */
  typeOf(file: NativeFile, content: Blob): string | undefined;
}

/**
 * The keys are lower case because the extension is lowered before the lookup.
 */
const VIDEO_TYPES: Record<string, string> = {
  mp4: 'video/mp4',
  m4v: 'video/x-m4v',
  avi: 'video/x-msvideo',
  mov: 'video/quicktime',
};

const IMAGES: Picker = {
  requestedFileType: 'IMAGE',
  subject: 'photo',
  labels: {
    promptLabelHeader: 'FileUpload.native.pick',
    promptLabelPick: 'FileUpload.native.image.gallery',
    promptLabelRecord: 'FileUpload.native.image.camera',
  },
  accept: 'image/*',
  cancelMessage: 'User cancelled photos app',
  cancelled: [],
  // Only HEIC pictures on Android get their type set by hand; for the rest the type of the fetched
  // content stands.
  typeOf: ({ mimeType }) => (App.isAndroid && mimeType === 'image/heic' ? mimeType : undefined),
};

const VIDEOS: Picker = {
  requestedFileType: 'VIDEO',
  subject: 'video',
  labels: {
    promptLabelCancel: 'cancel',
    promptLabelHeader: 'FileUpload.native.video',
    promptLabelPick: 'FileUpload.native.video.gallery',
    promptLabelRecord: 'FileUpload.native.video.camera',
  },
  accept: 'video/*',
  cancelMessage: 'User cancelled videos app',
  cancelled: null,
  typeOf({ mimeType, path }, content) {
    // The plugin's type comes first, then the one that the fetch found. In the second case the
    // empty `mimeType` is returned, which tells `toHandle` to leave the content as it is.
    if (mimeType || content.type || !path) return mimeType;
    // The last resort is the extension: `/a/b.MOV` gives `mov` and so `video/quicktime`, while
    // `/a/b.mkv` is not in the table and fails.
    const type = VIDEO_TYPES[path.split('.').at(-1)?.toLowerCase() ?? ''];
    if (!type) throw new Error(`Video type not identified for: ${path}`);
    return type;
  },
};

const DOCUMENTS: Picker = {
  requestedFileType: 'OTHER',
  subject: 'file',
  labels: {},
  hasNames: true,
  cancelMessage: 'User cancelled File Picker',
  cancelled: [],
  typeOf: () => undefined,
};

/** What a browser's file field would list for pictures and videos. */
const PICTURES_AND_VIDEOS = sorted('image/*,.heic,video/*');

/** Picks files on the device; asks first what to pick when the request leaves it open. */
export function requestNativeFiles(request: FileRequest, limit: number): Promise<Picked> {
  const { type, source, customAccept, forceSingleVideoPick } = request;
  // These are functions so that no picker opens yet: either a fixed type calls one below, or the
  // action sheet does once the user has chosen.
  const images = () => pick(IMAGES, { limit, source });
  const videos = () => pick(VIDEOS, { limit: forceSingleVideoPick ? 1 : limit, source });
  const documents = () => pick(DOCUMENTS, { limit });
  if (type === 'image') return images();
  if (type === 'video') return videos();
  if (type === 'other') return documents();

  // Sorting makes the order of the accept list irrelevant. Its spelling still counts, blanks
  // included, so a list that differs in either is not taken for media.
  const isMedia = type === 'media' || (type === 'custom' && sorted(customAccept) === PICTURES_AND_VIDEOS);
  const choice: ActionSheetRequest<Picked> = {
    title: i18n.get('FileUpload.native.pick.type'),
    actions: [
      { title: i18n.get('FileUpload.native.image'), action: images },
      { title: i18n.get('FileUpload.native.video'), action: videos },
    ],
  };
  // Documents come third, at index 2, and are left out when the request can only mean pictures and
  // videos.
  if (!isMedia && FlagMgr.has('NATIVE_FILE_UPLOAD')) {
    choice.actions.push({ title: i18n.get('widgets.config.file-item'), action: documents });
  }
  return getRuntimeAdapter().showActions(choice);
}

async function pick(picker: Picker, request: { limit: number; source?: string }): Promise<Picked> {
  const { requestedFileType, labels, cancelMessage, cancelled } = picker;
  // Replaces the translation keys by their texts, still under the plugin's own label names, so
  // that they can be spread into the request.
  const texts = Object.entries(labels).map(([label, key]) => [label, i18n.get(key)]);
  try {
    const { files } = await CorvantelFilePicker.pickFiles({
      requestedFileType,
      ...request,
      ...Object.fromEntries(texts),
    });
    // The files are read side by side but keep the order of the picker. One that cannot be read
    // fails the whole pick.
    return await Promise.all(files.map((file) => toHandle(picker, file)));
  } catch (error) {
    if ((error as Error).message === cancelMessage) return cancelled;
    throw error;
  }
}

async function toHandle(
  { subject, accept, hasNames, typeOf }: Picker,
  file: NativeFile,
): Promise<FileHandle> {
  // `webPath` is the address that the web view can fetch; `path` only serves to find the name and
  // the type.
  const { webPath, path, name } = file;
  if (!webPath) throw new Error(`The picker returned no web path for the selected ${subject}.`);
  const reply = await fetch(webPath, accept ? { headers: { Accept: accept } } : undefined);
  // `fetch` resolves even for an error status, so without this check an error page would pass as
  // the file.
  if (!reply.ok) throw new Error(`The selected ${subject} could not be read.`);
  const content = await reply.blob();
  const type = typeOf(file, content);
  // The type of a blob cannot be changed, so a slice over its full length carries the same bytes
  // under the new type.
  const typed = type ? content.slice(0, content.size, type) : content;
  return new WebFileHandle(typed, (hasNames && name) || fileNameFromPath(path || webPath));
}

/**
 * Without a slash `lastIndexOf` gives -1, the slice starts at 0 and the whole path is the name.
 */
function fileNameFromPath(path: string): string {
  return path.slice(path.lastIndexOf('/') + 1);
}

/**
 * A missing list becomes an empty string, which does not equal the list for pictures and videos.
 */
function sorted(acceptList = ''): string {
  return acceptList.split(',').sort().join();
}
