/*
 * Joins the upload to the cropping: the address of an uploaded picture is loaded to learn its
 * size, a centred part of the ratio is worked out from it, and both go to the caller. In the
 * returned state the reading counts as uploading and processing and its failure as an error, so a
 * component sees one run of work.
 */
import { useState } from 'react';
import type { FileRestrictions } from '@/media/files';
import { type MediaUploadState, useMediaUpload } from '@/media/upload/useMediaUpload';
import type { MediaEntry } from '@/media/values';
import { useFormWork } from '../ConfigForm';
import { useWhileMounted } from '../useWhileMounted';
import { type CropInfo, getCropInfo, loadSize } from './crop';

interface ChosenPicture {
  url: string;
  cropInfo: CropInfo;
}

const ONE_PICTURE: FileRestrictions = { types: ['image'], number: 1 };

/** Takes a picture and cuts it to a ratio. The form waits for it before it is sent. */
export function usePictureUpload(ratio: number, onPicture: (picture: ChosenPicture) => void): PictureUpload {
  const addWork = useFormWork();
  const hand = useWhileMounted(onPicture);
  const [isReading, setReading] = useState(false);
  const [isUnreadable, setUnreadable] = useState(false);

  const receive = async (media: MediaEntry | Promise<MediaEntry>) => {
    setUnreadable(false);
    const { url } = (await media).original;
    setReading(true);
    try {
      hand({ url, cropInfo: getCropInfo(await loadSize(url), ratio) });
    } catch (error) {
      // The flag is for the display; throwing on makes the promise given to addWork fail too.
      setUnreadable(true);
      throw error;
    } finally {
      setReading(false);
    }
  };
  const upload = useMediaUpload({
    fileRestrictions: ONE_PICTURE,
    // Wrapped as a whole, so the work lasts until the size is read, not only until the upload
    // ends.
    onUploadMedia: (media) => addWork(receive(media)),
  });
  return {
    ...upload,
    fileRestrictions: ONE_PICTURE,
    isUploading: upload.isUploading || isReading,
    isProcessing: upload.isProcessing || isReading,
    isError: upload.isError || isUnreadable,
  };
}

/** What the upload component needs to know. */
type PictureUpload = MediaUploadState & { fileRestrictions: FileRestrictions };
