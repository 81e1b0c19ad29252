/*
 * Shows the ShareSections in a dialog at the lower edge of the screen, over a dimmed ground. It is
 * open for as long as it is mounted; the close button, the DialogLayer, a navigation and the
 * sections all report to onClose, and the parent removes it. Layer is the ground that covers the
 * page, and Panel is the box that slides in and scrolls when its content is too tall.
 */
import { FloatingOverlay } from '@floating-ui/react';
import styled from 'styled-components';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { useCloseOnNavigate } from '@/core/react/useOnNavigate';
import { DialogLayer } from '@/design/shared/DialogLayer';
import { colors, safeAreaInsets } from '@/design/shared/theme';
import { CloseIcon } from '@/design/system';
import type { PostModel } from '@/news/model/PostModel';
import { ShareSections } from './ShareSections';

/**
 * The stem of the ids and test ids: the box, the ground and the close button append '-content',
 * '-background' and '-close'.
 */
const ID = 'share-post-button-sheet';

/** The ways to share a post, at the lower end of a phone. */
export function ShareSheet({ post, onClose }: { post: PostModel; onClose: () => void }) {
  // Whether the sheet is open is kept by the parent. If that stays mounted during a navigation,
  // the sheet would otherwise lie over the next page.
  useCloseOnNavigate(onClose);
  const title = i18n.get('post.share.action');
  return (
    <DialogLayer
      isOpen
      onClose={onClose}
      Ground={Layer}
      ground={{ id: ID, 'data-testid': `${ID}-background`, dir: isInterfaceRtl() ? 'rtl' : 'ltr' }}
      Box={Panel}
      id={`${ID}-content`}
      data-testid={`${ID}-content`}
      aria-label={title}
      // For the components it stands inside the card that opened it.
      onClick={(event) => event.stopPropagation()}
    >
      <Head>
        <strong>{title}</strong>
        <button
          type="button"
          data-testid={`${ID}-close`}
          aria-label={i18n.get('post.share.close')}
          onClick={onClose}
        >
          <CloseIcon />
        </button>
      </Head>
      <ShareSections post={post} close={onClose} />
    </DialogLayer>
  );
}

/**
 * The keyframes name just the start, so the animation ends at the background set above and needs
 * no fill mode.
 */
const Layer = styled(FloatingOverlay)`
  /* Else it follows the focus to the panel, which comes from below. */
  overflow: clip !important;
  z-index: 2000;
  background: rgb(23 23 25 / 40%);
  animation: share-backdrop-in 200ms;

  @keyframes share-backdrop-in {
    from {
      background: transparent;
    }
  }
`;

/**
 * At least 24px of the ground stay free below the upper safe area: on a layer of 800px with an
 * inset of 40px the panel grows to 736px at most, padding included, and scrolls from there on. The
 * contained overscroll keeps the page behind from moving along.
 */
const Panel = styled.div`
  position: absolute;
  inset: auto 0 0;
  display: flex;
  flex-direction: column;
  gap: 16px;
  box-sizing: border-box;
  max-height: calc(100% - 24px - ${safeAreaInsets.top});
  overflow: hidden auto;
  overscroll-behavior: contain;
  padding: 16px calc(16px + env(safe-area-inset-right, 0px)) calc(24px + ${safeAreaInsets.bottom})
    calc(16px + env(safe-area-inset-left, 0px));
  border-radius: 12px 12px 0 0;
  background: ${colors.backgroundPrimary};
  animation: share-sheet-in 200ms cubic-bezier(0, 0, 0.2, 1);

  @keyframes share-sheet-in {
    from {
      transform: translateY(100%);
    }
  }

  @media (prefers-reduced-motion: reduce) {
    animation: none;
  }
`;

/**
 * The button offers 44px to the finger, but its margin of -8px on each side lets it take up just
 * 28px in the layout.
 */
const Head = styled.div`
  display: flex;
  align-items: center;
  justify-content: space-between;
  font-size: 18px;

  button {
    display: grid;
    place-items: center;
    width: 44px;
    height: 44px;
    margin: -8px;
    padding: 0;
    border: 0;
    background: none;
    color: inherit;
    font-size: 20px;
  }
`;
