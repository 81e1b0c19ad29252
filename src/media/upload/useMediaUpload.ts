import { nanoid } from 'nanoid';
import { useRef, useState } from 'react';
import { type FileHandle, WebFileHandle } from '@/native/files';
import { type FileRequest, useRuntimeAdapter } from '@/native/runtime';
import { failOnAbort } from '../failOnAbort';
import {
  acceptStringFor,
  exceedsUploadLimit,
  type FileRestrictions,
  isMediaKindAllowed,
  mediaKindOfFile,
  uploadLimitOf,
} from '../files';
import { MyFilesTrackingEvent, mediaLibraryApi } from '../MediaLibraryApi';
import { getMediaTrackingContext, toTrackedFiles } from '../mediaTrackingContext';
import { describeUploadError, showUploadError } from '../uploadErrors';
import { uploadMediaWithProgress } from '../uploadMediaWithProgress';
import { isPlayable, libraryEntryFromUpload, type MediaEntry } from '../values';
import { summarize, type UploadStatus, withEnd, withProgress, withUpload } from './uploadBatch';

interface MediaUploadSettings {
  /**
   * Gets each accepted file: one that uploads as a promise, which fails with the upload, together with the file,
   * one from the library as it is.
   */
  onUploadMedia: (media: MediaEntry | Promise<MediaEntry>, file?: FileHandle) => unknown;
  fileRestrictions?: FileRestrictions;
  /** Names the field, for a control that shows several in turn: each keeps its own problems. */
  place?: string;
}

/** What went wrong since the last choice of files. */
interface Problems {
  isError: boolean;
  /** A film of the library that is still being prepared. */
  isUnplayable: boolean;
  isMalware: boolean;
  fileNotSupported: boolean;
  fileTooBig: boolean;
  /** The limit that a file was above, in bytes. */
  sizeLimit?: number;
}

export interface MediaUploadState extends Problems, ReturnType<typeof summarize> {
  uploadFromComputer: () => void;
  insertFromMyFiles: (entries: MediaEntry[]) => void;
  handleDrop: (files: File[]) => void;
  cancelUpload: () => void;
  /** The field has its medium after all. */
  dismissProblems: () => void;
  /** Sends again what did not arrive; absent while there is nothing of the kind. */
  retryUpload?: () => void;
  /** Answers what has begun: nothing for a file that was refused. */
  uploadMedia: (files: FileHandle[], types?: FileRestrictions['types']) => Promise<MediaEntry>[];
}

const NO_PROBLEMS: Problems = {
  isError: false,
  isUnplayable: false,
  isMalware: false,
  fileNotSupported: false,
  fileTooBig: false,
};
const NONE: FileHandle[] = [];

/** By the names of the places. */
type Placed<Value> = Readonly<Record<string, Value>>;

/** Takes files from every source, checks them, uploads them at once and hands them to its owner. */
export function useMediaUpload(settings: MediaUploadSettings): MediaUploadState {
  const { onUploadMedia, fileRestrictions, place = '' } = settings;
  const runtime = useRuntimeAdapter();
  const [problemsAt, setProblems] = useState<Placed<Problems>>({});
  const [statuses, setStatuses] = useState<readonly UploadStatus[]>([]);
  const [failedAt, setFailed] = useState<Placed<FileHandle[]>>({});
  const running = useRef(new AbortController());
  const problems = problemsAt[place] ?? NO_PROBLEMS;
  const failed = failedAt[place] ?? NONE;
  const addProblem = (problem: Partial<Problems>) =>
    setProblems((known) => ({ ...known, [place]: { ...(known[place] ?? NO_PROBLEMS), ...problem } }));
  const types = fileRestrictions?.types;

  const noteFailure = (error: unknown, file: FileHandle) => {
    const reason = describeUploadError(error);
    if (reason === 'other') setFailed((files) => ({ ...files, [place]: [...(files[place] ?? NONE), file] }));
    else if (reason !== 'malware') showUploadError(error, uploadLimitOf(file.mimeType()));
    addProblem(reason === 'malware' ? { isError: true, isMalware: true } : { isError: true });
  };

  const start = (file: FileHandle) => {
    const id = nanoid();
    const { signal } = running.current;
    const upload = uploadMediaWithProgress(
      file,
      (progress) => setStatuses((list) => withProgress(list, id, progress)),
      signal,
    );
    const entry = Promise.race([
      libraryEntryFromUpload(upload, mediaKindOfFile(file)),
      failOnAbort(signal),
    ]).finally(() => setStatuses((list) => withEnd(list, id)));
    // The owner may wait for the entry or not: the failure is told here.
    entry.catch((error) => {
      if (!signal.aborted) noteFailure(error, file);
    });
    setStatuses((list) => withUpload(list, id, file.fileSize()));
    onUploadMedia(entry, file);
    return entry;
  };

  const dismissProblems = () => {
    setProblems((known) => ({ ...known, [place]: NO_PROBLEMS }));
    setFailed((files) => ({ ...files, [place]: NONE }));
  };

  const uploadMedia = (files: FileHandle[], allowedTypes?: FileRestrictions['types']) => {
    dismissProblems();
    const begun: Promise<MediaEntry>[] = [];
    for (const file of files) {
      const mimeType = file.mimeType();
      if (!isMediaKindAllowed(mediaKindOfFile(file), allowedTypes)) addProblem({ fileNotSupported: true });
      else if (exceedsUploadLimit(mimeType, file.fileSize())) {
        addProblem({ fileTooBig: true, sizeLimit: uploadLimitOf(mimeType) });
      } else begun.push(start(file));
    }
    return begun;
  };

  const insertFromMyFiles = (entries: MediaEntry[]) => {
    dismissProblems();
    for (const entry of entries) {
      if (!isMediaKindAllowed(entry.type, types)) addProblem({ fileNotSupported: true });
      // Where any file may go, a film is one of them.
      else if (types && !isPlayable(entry)) addProblem({ isUnplayable: true });
      else onUploadMedia(entry);
    }
    const payload = { files: toTrackedFiles(entries), ...getMediaTrackingContext() };
    mediaLibraryApi.track(MyFilesTrackingEvent.MyFilesAddFilesButtonClicked, payload);
  };

  return {
    ...problems,
    ...summarize(statuses),
    uploadMedia,
    insertFromMyFiles,
    dismissProblems,
    uploadFromComputer() {
      const request = requestFor(fileRestrictions);
      if (fileRestrictions?.number === 1) runtime.requestFile(request, (file) => uploadMedia([file], types));
      else runtime.requestFiles(request, (files) => uploadMedia(files, types));
    },
    handleDrop(files) {
      const taken = files.slice(0, fileRestrictions?.number);
      uploadMedia(
        taken.map((file) => new WebFileHandle(file, file.name)),
        types,
      );
    },
    cancelUpload() {
      running.current.abort();
      running.current = new AbortController();
    },
    retryUpload: failed.length > 0 ? () => uploadMedia(failed, types) : undefined,
  };
}

/** Devices open the gallery at once where only pictures, or only films, are accepted. */
function requestFor(fileRestrictions?: FileRestrictions): FileRequest {
  const [type, ...others] = fileRestrictions?.types ?? [];
  if ((type === 'image' || type === 'video') && others.length === 0) return { type };
  return { type: 'custom', customAccept: acceptStringFor(fileRestrictions) };
}
