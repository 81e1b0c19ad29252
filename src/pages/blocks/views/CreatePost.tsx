import { parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';
import { isFloating } from '../widgetRules';
import { CreatePostEntry } from './CreatePostEntry';

/** Invites the readers of a text to write a post. Only phones have the button that floats over the page. */
export function CreatePost({ block, isInEditor }: ViewProps) {
  const settings = parseAttributes(block, blockAttributes['create-post-block']);
  return (
    <CreatePostEntry
      type={isFloating(block) ? 'fab' : 'field'}
      text={settings.text}
      channelId={settings.channelId}
      newsPageId={settings.newspageId}
      isEditor={isInEditor}
      scrollEl={block.closest('.scrolling')}
      setIsHidden={(isHidden) => void block.classList.toggle('hidden', isHidden)}
    />
  );
}
