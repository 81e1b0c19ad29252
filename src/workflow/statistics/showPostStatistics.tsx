/*
 * Opens the statistics of a post on demand, as a page on phones and as a dialog elsewhere. A
 * lookup in the document comes first, so a second call while one is showing does nothing.
 */
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { useCloseOnNavigate } from '@/core/react/useOnNavigate';
import { SharedModal } from '@/design/shared/controls/SharedModal';
import { renderOver } from '@/design/shared/renderOver';
import { PostStatistics } from './PostStatistics';
import { PostStatisticsView } from './PostStatisticsView';

/**
 * Serves as the class of the overlay and as the selector that finds it again, so an open dialog
 * blocks another one for any post.
 */
const HOST = 'post-statistics-client-overlay';

/** Shows the figures of a post: in a dialog, or on phones as a page. */
export async function showPostStatistics(postId: string): Promise<void> {
  // The code comes on demand, and people press again meanwhile.
  if (document.querySelector(`.${HOST}, .post-statistics-${CSS.escape(postId)}`)) return;
  // On phones the promise waits for the view to be shown; the dialog is rendered without waiting.
  if (App.isMobile) await new PostStatisticsView(postId).show();
  else
    renderOver((end) => <PostStatisticsDesktopModal postId={postId} onHide={end} />, {
      class: HOST,
      'data-testid': HOST,
    });
}

interface PostStatisticsDesktopModalProps {
  postId: string;
  onHide: () => void;
}

function PostStatisticsDesktopModal({ postId, onHide }: PostStatisticsDesktopModalProps) {
  const texts = useTexts();
  // Leaving the page ends the overlay directly, while the content closes through the function that
  // the modal hands it.
  useCloseOnNavigate(onHide);
  return (
    <SharedModal
      isShown
      onClose={onHide}
      className="post-statistics-dialog"
      aria-label={texts.get('editor.toolbar.post-statistics.title')}
      data-testid="post-statistics-desktop-modal-content"
      ground={{ 'data-testid': 'post-statistics-desktop-modal-overlay' }}
      content={(close) => <PostStatistics postId={postId} onHide={close} />}
    />
  );
}
