/*
 * Opens the statistics of a post from code outside React. On a desktop it appends a host element
 * to the body and renders a modal into it; on phones it hands over to PostStatisticsView. Closing
 * the modal or navigating away leads to dispose, which takes the host out again. Because each
 * opening has its own object, what is already open is read from the page and not from a field.
 */
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { renderInto, safeUnmount } from '@/core/react/render';
import { useCloseOnNavigate } from '@/core/react/useOnNavigate';
import { AppProviders } from '@/design/shared/AppProviders';
import { SharedModal } from '@/design/shared/controls/SharedModal';
import { PostStatistics } from './PostStatistics';
import { PostStatisticsView } from './PostStatisticsView';

/**
 * Also the mark by which show finds an open dialog, so the class must stay on the host.
 */
const HOST = 'post-statistics-client-overlay';

/** Shows the figures of a post: in a dialog, or on phones as a page. One object for each opening. */
export class PostStatisticsOverlay {
  widget?: HTMLElement;

  /**
   * An open dialog blocks any further opening, whichever post it shows; a page blocks only its own
   * post. The id is escaped because a selector cannot take each character as it is.
   */
  async show(postId: string): Promise<void> {
    // The code comes on demand, and people press again meanwhile.
    if (document.querySelector(`.${HOST}, .post-statistics-${CSS.escape(postId)}`)) return;
    if (App.isMobile) {
      await new PostStatisticsView(postId).show();
      return;
    }
    this.widget = document.createElement('div');
    this.widget.className = HOST;
    this.widget.dataset.testid = HOST;
    // Happens before the first wait, so a second press during rendering already finds the host.
    document.body.append(this.widget);
    await renderInto(
      this.widget,
      <AppProviders>
        <PostStatisticsDesktopModal postId={postId} onHide={this.dispose} />
      </AppProviders>,
    );
  }

  /**
   * An arrow function, since it is passed on as onHide and has to keep its object.
   */
  dispose = (): void => {
    safeUnmount(this.widget);
    this.widget?.remove();
    this.widget = undefined;
  };
}

interface PostStatisticsDesktopModalProps {
  postId: string;
  onHide: () => void;
}

function PostStatisticsDesktopModal({ postId, onHide }: PostStatisticsDesktopModalProps) {
  const texts = useTexts();
  // Navigation calls onHide directly, while the header's close button uses the function that
  // SharedModal hands to its content.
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
