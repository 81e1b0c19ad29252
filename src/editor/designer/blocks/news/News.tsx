/*
 * Defines an editor block that holds nothing but a settings object and draws the posts those
 * settings call for. When the editor is created, the block is entered in the library and among the
 * quick actions. For each node, the view hands the settings to a hook that yields example or
 * fetched posts, and a feed or a stage draws them. The settings panel in the toolbar writes a
 * whole new settings object to the node; this renders the view again, and posts are fetched again
 * if the source or the counts differ.
 */
import { Node } from '@tiptap/core';
import { type NodeViewProps, NodeViewWrapper, ReactNodeViewRenderer } from '@tiptap/react';
import { useEffect, useState } from 'react';
import { cx, EditIcon, NewsIcon, Popover } from '@/design/system';
import { designerLog } from '../../document/log';
import { isFullscreen, setNodeAttributes } from '../../editing';
import { ToolbarItemButton } from '../../frames/tools';
import { registerBlockLibraryEntry, registerQuickActionBlock } from '../../storages';
import { ObjectBlock } from '../ObjectBlock';
import { type NewsItem, type NewsOptions, placeholderItems } from './items';
import { NewsSettingsPanel } from './NewsSettings';
import { DEFAULT_SETTINGS, type NewsBlockSettings } from './settings';
import { NewsRenderingContext } from './views/context';
import { NewsFeedList } from './views/NewsFeedList';
import { NewsStage } from './views/NewsStage';
import './news.css';

const TEXTS = 'extensions.news';

/** The newest posts of a news page or channel. The text holds the settings only. */
export const News = Node.create<NewsOptions>({
  name: 'news',
  group: 'block',
  atom: true,

  // New blocks share the one DEFAULT_SETTINGS object, so a change has to build a new object and
  // must not write into this one. `rendered: false` keeps the object out of the HTML.
  addAttributes: () => ({ settings: { default: DEFAULT_SETTINGS, rendered: false } }),
  renderHTML: () => ['div'],
  addNodeView: () => ReactNodeViewRenderer(NewsBlockView),

  onCreate() {
    const { editor } = this;
    const label = `${TEXTS}.title`;
    registerBlockLibraryEntry(editor, { type: 'news', label, icon: <NewsIcon />, order: 3 });
    registerQuickActionBlock(editor, { id: 'news', block: { type: 'news' }, label, preview: <NewsIcon /> });
  },
});

function NewsBlockView(props: NodeViewProps) {
  const settings: NewsBlockSettings | null = props.node.attrs.settings;
  // Logs from an effect, so a missing object is reported once for the block and not at every
  // render. The hook has to stand before the choice below, since hooks must run in the same order
  // each time.
  useEffect(() => {
    if (!settings) designerLog('Default settings are missing in the attributes!', 'error');
  }, [settings]);
  // The wrapper stays even when empty, because a React node view needs it as its root. Splitting
  // off the preview lets its hooks rely on settings being there.
  return settings ? <NewsPreview {...props} settings={settings} /> : <NodeViewWrapper />;
}

function NewsPreview({ settings, ...props }: NodeViewProps & { settings: NewsBlockSettings }) {
  // `getPos` is called when a setting changes, not here: the block may have moved since it was
  // rendered.
  const { editor, getPos, extension, selected } = props;
  const { content, design } = settings;
  const { layout, appearance } = design;
  // Asked for in either layout. The hook does not watch `layout`, so switching between feed and
  // stage keeps the posts and fetches nothing.
  const items = useItems(settings, extension.options);
  return (
    <ObjectBlock
      {...props}
      data-testid="news"
      // A plain field has no frames.
      className={cx('designer-news-frame', selected && !isFullscreen(editor) && 'designer-selected')}
      label={`${TEXTS}.label`}
      duplicateTitle={`${TEXTS}.contextual-toolbar.duplicate`}
      toolbarTestId="news-toolbar"
      deleteTestId="news-delete-button"
      hasBorder
      tools={
        <>
          <Popover.Trigger>
            <ToolbarItemButton
              icon={<EditIcon />}
              title={`${TEXTS}.contextual-toolbar.edit`}
              data-testid="news-edit-button"
            />
          </Popover.Trigger>
          <NewsSettingsPanel
            settings={settings}
            updateSettings={(changed) => setNodeAttributes(editor, getPos(), { settings: changed })}
            fetchSources={extension.options.fetchSources}
          />
        </>
      }
    >
      <NewsRenderingContext value={DESIGNER}>
        {layout === 'feed' && (
          <NewsFeedList items={items} design={design} hasAllPostsButton={content.showAllPostsLink} />
        )}
        {layout === 'stage' && (appearance === 'wide' || appearance === 'card') && (
          <NewsStage appearance={appearance} items={items} flags={design} />
        )}
      </NewsRenderingContext>
    </ObjectBlock>
  );
}

/**
 * One object for all renders, so the context value keeps its identity and its readers are not
 * rendered again because of it.
 */
const DESIGNER = { target: 'designer' } as const;

/** The posts of the chosen page or channel; before that, examples. */
function useItems({ content, design }: NewsBlockSettings, { fetchItems }: NewsOptions): NewsItem[] {
  const { sourceType, source, skipPosts = 0 } = content;
  const { totalPosts = 0 } = design;
  const [items, setItems] = useState<NewsItem[]>([]);
  useEffect(() => {
    // A new block comes this way: its defaults name a type but no source, and a `totalPosts` of 2
    // gives two examples. Changing the type clears the source and so leads back here.
    if (!sourceType || !source) {
      setItems(placeholderItems(totalPosts));
      return;
    }
    // Belongs to this run of the effect alone. If source 2 is chosen while source 1 is still
    // loading, the cleanup marks the first run, and its answer is dropped whenever it comes.
    let isLate = false;
    fetchItems(sourceType, source, totalPosts, skipPosts).then(
      (fetched) => isLate || setItems(fetched),
      // What is there stays.
      (error) => designerLog(`Error fetching news: ${error}`, 'warn'),
    );
    return () => {
      isLate = true;
    };
  }, [sourceType, source, totalPosts, skipPosts, fetchItems]);
  return items;
}
