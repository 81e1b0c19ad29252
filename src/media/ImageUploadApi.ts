import { requireContent } from '@/api/resumable-upload';
import { RestApiBase } from '@/api/service/rest-api-base';
import { type FileHandle, RuntimeFormData } from '@/native/files';
import type { ImageValue } from './values';

/** The older road for pictures: one request, which answers with the renditions. */
class ImageUploadApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/upload/images' });
  }

  /** `uploadType` tells what the picture is for, such as "comment" or "article". */
  async uploadImage(
    uploadType = 'simple',
    file?: FileHandle | null,
    signal?: AbortSignal,
  ): Promise<ImageValue> {
    if (!file?.mimeType().includes('image')) throw new WrongTypeError('Only pictures can be uploaded here.');
    await requireContent(await file.toBlob());
    const body = new RuntimeFormData();
    body.append('image', file);
    body.append('type', uploadType);
    return this.post({ body, signal });
  }
}

export const imageUploadApi = new ImageUploadApi();

class WrongTypeError extends Error {
  /** Names the text that the user gets to read. */
  readonly type = 'FileUpload.wrong-type';
}
