/*
 * Draws the header button that starts a post in the given place. On phones the visible text is
 * left out while the label is still passed; the kind of place goes into the class and the test id.
 */
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';
import { useCreatePost } from './createPost';
import type { PostPlace } from './createPostButtons';

export function CreatePostHeaderButton(place: PostPlace) {
  const label = useTexts().get('feed.create.long');
  const createPost = useCreatePost(place);
  return (
    <FlavorButton
      className={`header-button header-button-create-post header-button-create-post-${place.type}`}
      data-testid={`header-button-create-post-${place.type}`}
      char="e"
      label={label}
      text={App.isMobile ? undefined : label}
      onClick={createPost}
    />
  );
}
