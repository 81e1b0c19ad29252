import type { Editor } from 'hugerte';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { ContentMode } from './ContentMode';
import { isInEditorAiEnabled, isMediaDropdownEnabled } from './gates';
import type { RichTextFieldOptions } from './options';

export { type PluginServices, pluginOf } from './pluginServices';

export interface EditorPlugin {
  /** Under this name the editor component knows it. */
  id: string;
  /** The function runs once for each editor, while it starts; what it returns is for `pluginOf`. */
  load: () => Promise<(editor: Editor) => object | undefined>;
  /** Asked anew for each editor; absent: always. */
  when?: (options: RichTextFieldOptions) => boolean;
}

const start = (name: Exclude<keyof typeof import('./plugins/all'), 'loadWidgetsPlugin'>) => async () =>
  (await import('./plugins/all'))[name];

/** The client's own plugins, in the order in which an editor starts them. */
export const plugins: EditorPlugin[] = [
  { id: 'htmlsource', load: start('startSource') },
  {
    id: 'anchor',
    load: start('startAnchors'),
    when: ({ contentMode }) =>
      contentMode === ContentMode.StaticPage && !App.isMobile && FlagMgr.has('ANCHOR_LINK_PLUGIN'),
  },
  { id: 'attachment', load: start('startAttachments') },
  { id: 'gallery', load: start('startGallery') },
  { id: 'image', load: start('startPictures') },
  { id: 'video', load: start('startFilms') },
  { id: 'hyperlink', load: start('startLinks') },
  { id: 'hashtags', load: start('startHashtags'), when: () => FlagMgr.has('HASHTAGS') },
  { id: 'helperparagraphs', load: start('startHelperLines'), when: () => !App.isMobile },
  {
    id: '@mentions',
    load: start('startMentions'),
    when: () => FlagMgr.hasOne(['MENTIONS_POC', 'AT_MENTIONS_FOR_NEWS', 'ENABLE_ADVANCED_REVIEWS']),
  },
  {
    id: 'in-editor-ai',
    load: async () => (await import('../assistant/InEditorAiPlugin')).loadInEditorAi(),
    when: ({ contentMode }) => contentMode === ContentMode.ArticlePost && isInEditorAiEnabled(),
  },
  { id: 'media-dropdown', load: start('startMediaDropdown'), when: isMediaDropdownEnabled },
  { id: 'context-menu', load: start('startMediaMenu'), when: () => App.isWeb },
  {
    id: 'reactwidgets',
    load: async () => (await import('./plugins/all')).loadWidgetsPlugin(),
    // There is none in a comment, whose form stands below each post.
    when: ({ contentMode }) => contentMode !== ContentMode.Comment,
  },
];

export const pluginsFor = (options: RichTextFieldOptions): EditorPlugin[] =>
  plugins.filter(({ when }) => when?.(options) ?? true);
