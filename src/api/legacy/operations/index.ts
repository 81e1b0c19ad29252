import { api as client } from '../client';
import { branch } from './branch';
import { conversations } from './conversations';
import { directory } from './directory';
import { news } from './news';
import { plugins } from './plugins';
import { search } from './search';
import { analytics, csv } from './statistics';
import { uploadImage, uploadMedia } from './uploads';

/** `we.api` with all its operations, as scripts find it. */
export const api = Object.assign(client, {
  ...branch,
  ...directory,
  ...news,
  ...plugins,
  ...conversations,
  analytics,
  csv,
  search,
  uploadImage,
  uploadMedia,
});
