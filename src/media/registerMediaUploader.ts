import { registerUploader } from '@/design/shared/uploader';

/** Lets the design system's components upload files. The code for it comes with the first of them. */
registerUploader({
  async upload(file) {
    const { mediaApi } = await import('./MediaApi');
    return mediaApi.upload(file);
  },
});
