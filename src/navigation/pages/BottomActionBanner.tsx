/*
 * Draws a notice fixed to the bottom edge, with an optional icon, an optional inline action and a
 * close button. It keeps no state: both buttons only call back, so the banner stays until the
 * caller stops rendering it.
 */
import type { AriaRole, ReactNode } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { CloseIcon, cx, GhostButton } from '@/design/system';

interface Props {
  body: string;
  /**
   * Decoration only, since it is hidden from assistive technology; the meaning has to be in
   * `body`.
   */
  icon?: ReactNode;
  action?: () => void;
  /**
   * Both the visible label and the accessible name of the action; without `action` it is not
   * shown.
   */
  actionTitle?: string;
  handleClose: () => void;
  ariaRole?: AriaRole;
  ariaLive?: 'polite' | 'assertive';
  withSafeArea?: boolean;
}

/** A message at the bottom of the screen with one thing to do about it. */
export function BottomActionBanner(props: Props) {
  const { body, icon, action, actionTitle, handleClose, ariaRole = 'alert', ariaLive, withSafeArea } = props;
  const texts = useTexts();
  // A blank `body` draws no text, leaving just the action. Otherwise a no-break space keeps the
  // action's first word on the line where the text ends.
  return (
    <Wrapper
      className={cx('bottom-action-banner-wrapper', withSafeArea && 'bottom-action-banner__with-safe-area')}
      role={ariaRole}
      aria-live={ariaLive}
    >
      <div className="bottom-action-banner">
        {icon && <span aria-hidden="true">{icon}</span>}
        <p>
          {body.trim() && `${body}\u00a0`}
          {action && (
            <ActionButton type="button" aria-label={actionTitle} onClick={action}>
              {actionTitle}
            </ActionButton>
          )}
        </p>
        <GhostButton
          type="button"
          className="bottom-action-banner__close-btn"
          data-testid="switch-banner-close-btn"
          aria-label={texts.get('offline.banner-close')}
          icon={<CloseIcon />}
          onClick={handleClose}
        />
      </div>
    </Wrapper>
  );
}

const ActionButton = styled.button`
  padding: 0;
  border: 0;
  background: none;
  color: inherit;
  font: inherit;
  text-decoration: underline;
  cursor: pointer;
`;

/**
 * The safe-area and toolbar rules are equally specific, so the later toolbar rule wins and must
 * add the inset itself: a 50px toolbar and a 34px inset give 84px. Its fallback needs the unit, as
 * `calc()` cannot add a bare 0 to a length.
 */
const Wrapper = styled.div`
  position: fixed;
  inset: auto 0 0;
  z-index: 999;
  min-height: 60px;

  @media (min-width: 768px) {
    inset-inline: 19%;
  }

  &.bottom-action-banner__with-safe-area {
    bottom: var(--custom-safe-area-inset-bottom, 0);
  }

  /* The bar at the bottom of the phone would cover it. */
  .with-toolbar & {
    bottom: calc(var(--toolbar-height) + var(--custom-safe-area-inset-bottom, 0px));
  }

  .bottom-action-banner {
    display: flex;
    align-items: center;
    justify-content: center;
    gap: 12px;
    min-height: 60px;
    padding: 0 16px;
    border-radius: 12px;
    background: #fff;
    box-shadow: 0 2px 16px rgb(0 0 0 / 18%);
  }

  .bottom-action-banner__close-btn {
    margin-inline-start: auto;

    &,
    &:hover,
    &:focus,
    &:active {
      background: transparent;
    }

    svg {
      width: 16px;
      height: 16px;
    }
  }
`;
