/*
 * Sets up the designer's blocks for media, widgets and news with the sandbox as their owner, and
 * bundles them into modes with a title, a text and editor props. `MEDIA` gives the file and
 * attachment nodes their uploads, metadata and URL rules, while `OTHERS` supplies the remaining
 * blocks with sample data or the API client. The documents and URLs are built when the module
 * loads, from the page's own origin.
 */
import { mediaDocument, NEWS_SOURCES, newsItems, WIDGETS } from '@sandbox/tenant/designerBlocks';
import { AppApiClient } from '@/api/typed/client';
import { ImageUtils } from '@/core/images';
import { MediaLibrary } from '@/editor/designer/blocks/media/MediaLibrary';
import { MediaPicker } from '@/editor/designer/blocks/media/MediaPicker';
import type { CropRegion, MediaOptions } from '@/editor/designer/blocks/media/medium';
import {
  Attachments,
  Image,
  ImageAttachment,
  Pdf,
  PdfAttachment,
  Video,
  VideoAttachment,
} from '@/editor/designer/blocks/media/nodes';
import { News } from '@/editor/designer/blocks/news/News';
import { Widget } from '@/editor/designer/blocks/widget/Widget';
import { EMPTY_DOCUMENT } from '@/editor/designer/document/types';
import { History } from '@/editor/designer/history';
import { QuickActions } from '@/editor/designer/quick-actions/QuickActions';
import { BlockLibrary } from '@/editor/designer/sidebar/BlockLibrary';
import { Sidebar } from '@/editor/designer/sidebar/Sidebar';
import { ToolBar } from '@/editor/designer/toolbar/ToolBar';
import { startSession } from '../session';

/** What an owner hands to the blocks that need more than the text: here it is the sandbox. */
const MEDIA: Omit<MediaOptions, 'allowedMimeTypes'> = {
  // Resolves to a handle, not to the finished medium: the transfer begins with `start()` and can
  // be ended with `abort()`.
  async upload(file, onProgress) {
    await startSession();
    const upload = await AppApiClient.chunkedMedia.uploadInChunks(file, ({ progress }) =>
      onProgress(progress),
    );
    return {
      abort: () => upload.abort(),
      async start() {
        const medium = await upload.start();
        // When the upload yields no medium, that result is passed on as it is instead of an object
        // without an id.
        return medium && { id: medium.id, url: medium.resourceInfo.url };
      },
    };
  },
  async fetchMetadata(url) {
    await startSession();
    type Metadata = { fileName: string; size: number; created: string };
    const { fileName, size, created } = await AppApiClient.media.metadata<Metadata>(url);
    return { fileName, fileSize: size, createdAt: created };
  },
  // Asks for a rendition at most 600 wide and always as a JPEG, so films and documents get a still
  // too: `video/upload/v1/film.mp4` becomes `video/upload/c_limit,w_600/v1/film.jpg`.
  getThumbnailUrl: (url) => url.replace('/upload/', '/upload/c_limit,w_600/').replace(/\.\w+$/, '.jpg'),
  getPlaybackUrl: (url) => url,
  getTransformedUrl(url, { crop }) {
    // The crop comes in percent and the URL wants shares of one with four decimals: 12.5 becomes
    // `0.1250`.
    const share = (name: keyof CropRegion) => ((crop?.[name] ?? 0) / 100).toFixed(4);
    const { prefix, suffix } = ImageUtils.splitMediaServerUrl(url);
    return `${prefix}c_crop,x_${share('x')},y_${share('y')},w_${share('width')},h_${share('height')}/${suffix}`;
  },
};

/**
 * The extension decides both the type and the folder in the URL, so the two agree.
 */
const PICKED = ['hills-forest.jpg', 'team-kassel.jpg', 'wind-film.mp4'].map((name, index) => ({
  type: name.endsWith('mp4') ? ('video' as const) : ('image' as const),
  id: `picked-${index}`,
  url: `${location.origin}/api/media/halvern/${name.endsWith('mp4') ? 'video' : 'image'}/upload/v1700002000/${name}`,
}));

/**
 * The order counts: the attachments mode takes the media picker from here as `OTHERS[0]`.
 */
const OTHERS = [
  MediaPicker.configure({ onOpen: async () => PICKED }),
  MediaLibrary.configure({ apiClient: AppApiClient }),
  Widget.configure({ widgets: WIDGETS }),
  News.configure({
    fetchSources: async (sourceType) => NEWS_SOURCES[sourceType],
    // Pages through the full list: 5 posts after skipping 10 are the items at index 10 to 14.
    fetchItems: async (_sourceType, source, totalPosts, skipPosts) =>
      newsItems(location.origin, source).slice(skipPosts, skipPosts + totalPosts),
  }),
];

/**
 * The cast lets nodes with different option types share one array.
 */
export const FILE_BLOCKS = [Image, Video, Pdf].map((node) => node.configure(MEDIA)).concat(OTHERS as never[]);

const ATTACHMENTS = [ImageAttachment, VideoAttachment, PdfAttachment].map((node) => node.configure(MEDIA));

/** Further modes of the designer's section. */
export const FILE_MODES = {
  files: {
    title: 'Files, news, widgets',
    text: mediaDocument(location.origin),
    props: {
      extensions: [...FILE_BLOCKS, Sidebar, BlockLibrary, QuickActions, History],
      mode: 'fullscreen' as const,
    },
  },
  'compact-files': {
    title: 'The same in a field',
    text: mediaDocument(location.origin),
    props: { extensions: [...FILE_BLOCKS, ToolBar] },
  },
  attachments: {
    title: 'Field with attachments',
    text: EMPTY_DOCUMENT,
    props: {
      extensions: [...ATTACHMENTS, Attachments, OTHERS[0]!, ToolBar],
      documentSchema: ['block+', 'attachments?'],
    },
  },
};
