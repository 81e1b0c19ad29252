/*
 * Shows the state of publishing in a banner, rendered through a portal so that it does not depend
 * on the layout of its parent. The variant of the status picks both the text and the controls.
 * Closing and trying again are done by the functions of the publishing module, not by state kept
 * here.
 */
import { FloatingPortal } from '@floating-ui/react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { Banner, LoadingSpinner } from '@/design/system';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { closeStatus, publishing, retryFailedShorts, type ShortsStatus } from './publishShort';
import './shorts.css';

/** Tells below the header how publishing goes. */
export function ShortsStatusBanner({ status }: { status: ShortsStatus }) {
  const texts = useTexts();
  // The variant is part of the text key: 'info' reads shorts-create.banner.info. A new variant
  // needs a text of its own.
  const text = texts.get(`shorts-create.banner.${status.variant}`);
  const viewLabel = texts.get('shorts-create.banner.view-short');
  // While 'info' lasts there is a spinner and no way to close. 'success' links to the post, and
  // 'critical' offers another try only if the list of failed films, read at rendering, has
  // entries.
  return (
    <FloatingPortal>
      <Place className="shorts-banner" role="status">
        <Banner variant={status.variant} layout="bleed">
          <Line>
            {status.variant === 'info' && <LoadingSpinner sizing="24px" a11yDescription={text} />}
            <span>{text}</span>
            {status.variant === 'success' && (
              <button
                type="button"
                title={viewLabel}
                onClick={() => {
                  NavigationMgr.goTo(`/content/news/article/${status.postId}`);
                  closeStatus();
                }}
              >
                {viewLabel}
              </button>
            )}
            {status.variant === 'critical' && publishing.get().failed.length > 0 && (
              <button type="button" onClick={retryFailedShorts}>
                {texts.get('feed.error.reload')}
              </button>
            )}
            {status.variant !== 'info' && (
              <Banner.CloseButton
                type="button"
                aria-label={texts.get('shorts-create.banner.close')}
                onClick={closeStatus}
              />
            )}
          </Line>
        </Banner>
      </Place>
    </FloatingPortal>
  );
}

const Place = styled.div`
  position: fixed;
  inset: calc(44px + var(--custom-safe-area-inset-top, 0px)) 0 auto;
`;

/**
 * The text takes the free width and pushes the buttons to the end. The link look leaves out the
 * close button, which keeps the style of the design system.
 */
const Line = styled.div`
  display: flex;
  flex: 1;
  gap: 12px;
  align-items: center;
  min-height: 24px;

  > span {
    flex: 1;
  }

  > button:not(.ds-banner__close) {
    padding: 4px;
    border: 0;
    background: none;
    color: inherit;
    font: inherit;
    font-weight: 600;
    text-decoration: underline;
    cursor: pointer;
  }
`;
