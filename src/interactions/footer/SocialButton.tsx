/*
 * Renders a button with an icon, a label and optional children, in one of two looks that a flag
 * decides. Both looks share the same base styles, which also fit the button to touch, compact and
 * narrow layouts through classes on its ancestors. While loading, a spinner takes the place of the
 * icon and the button is disabled.
 */
import type { ButtonHTMLAttributes, ReactNode, Ref } from 'react';
import styled, { css } from 'styled-components';
import { FlagMgr } from '@/core/flags';
import LoaderComponent from '@/design/legacy/LoaderComponent';
import { cx } from '@/design/system/classes';
import { NARROW_FEED } from '@/news/feed/boxes';
import { NARROW } from './socialFooterHeight';

interface SocialButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  icon: ReactNode;
  /**
   * Needed even when it is not visible, because it then becomes the `aria-label`.
   */
  label: string;
  /** Turns in place of the icon; the button waits. */
  loading?: boolean;
  /** Off: only screen readers are told the label. */
  showLabel?: boolean;
  /**
   * Not picked out below, so it reaches the element together with the other attributes.
   */
  ref?: Ref<HTMLButtonElement>;
}

const SPINNER = { radius: 3, lines: 10 };

/** One of the buttons below a post. */
export function SocialButton(props: SocialButtonProps) {
  // What is left in `attributes` is spread last, so a caller's own `type`, `disabled` or
  // `aria-label` wins over the defaults.
  const { icon, label, loading = false, showLabel = true, className, children, ...attributes } = props;
  // Both are made once at module level. Created in here, they would be new components on each
  // render, and React would replace the button along with its focus.
  const Button = FlagMgr.has('REACTIONS') ? SocialButtonWithSvgIcon : SocialButtonWithUiIcon;
  return (
    <Button
      type="button"
      className={cx('social-button light no-styles', className)}
      disabled={loading}
      aria-label={showLabel ? undefined : label}
      {...attributes}
    >
      {loading ? (
        <LoaderComponent className="news-feed-post-social-action-loader" spinOptions={SPINNER} />
      ) : (
        icon
      )}
      {showLabel && <span className="description">{label}</span>}
      {children}
    </Button>
  );
}

/**
 * The heights of 36 and 44 px must agree with `buttonHeight` in `socialFooterHeight`, and the 50%
 * basis for four buttons with its two rows. Otherwise the room kept for the footer no longer fits.
 */
const baseSocialButtonStyles = css`
  && {
    display: inline-flex;
    flex: none;
    align-items: center;
    align-self: stretch;
    box-sizing: border-box;
    min-height: 36px;
    margin: 0;
    padding: 8px 16px;
    font-size: 14px;
    white-space: nowrap;
    cursor: pointer;
  }

  /* Wide enough for a thumb. */
  .touch && {
    min-height: 44px;
  }

  .compact &&,
  .feed-post-detail && {
    flex: 1 0 auto;
    justify-content: center;
  }

  /* One row of three, or two of two. */
  @media ${NARROW} {
    .compact .news-feed-post-social-actions[data-count='3'] && {
      padding-inline: 4px;
    }

    .compact .news-feed-post-social-actions[data-count='4'] && {
      flex-basis: 50%;
      max-width: 50%;
      padding-inline: 8px;
    }
  }

  /* Screen readers still tell the buttons apart. */
  ${NARROW_FEED} && .description {
    position: absolute;
    width: 1px;
    height: 1px;
    overflow: hidden;
    clip-path: inset(50%);
  }

  .news-feed-post-social-action-loader {
    position: relative;
    width: 16px;
    height: 16px;
    margin-inline-end: 4px;
  }
`;

const SocialButtonWithUiIcon = styled.button.withConfig({ displayName: 'SocialButtonWithUiIcon' })`
  ${baseSocialButtonStyles}
`;

/**
 * `svg:first-child` directly below the button means the icon, so drawings deeper inside or among
 * the children keep their own size.
 */
const SocialButtonWithSvgIcon = styled.button.withConfig({ displayName: 'SocialButtonWithSvgIcon' })`
  ${baseSocialButtonStyles}

  && {
    border-radius: 4px;
    color: ${({ theme }) => theme.colors.textTertiary};
    font-weight: 600;
    line-height: 140%;
  }

  .mouse &&:hover {
    background: rgb(0 0 0 / 4%);
  }

  &&:active {
    background: rgb(0 0 0 / 8%);
  }

  &&[aria-pressed='true'] {
    color: var(--app-primary-strong);
  }

  & > svg:first-child {
    width: 16px;
    height: 16px;
    margin-inline-end: 4px;
  }

  & > svg:first-child path {
    stroke-width: 2px;
  }

  ${NARROW_FEED} && > svg:first-child {
    margin: 0;
  }
`;
