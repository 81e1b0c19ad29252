/*
 * Puts a close button and one button of the caller's choice at the two ends of a bar over a film.
 * Both go through the same round button, so they differ only in icon, size, title and action.
 */
import type { ComponentType } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { CloseIcon, type IconProps } from '@/design/system';

interface ShortsTopBarButtonProps {
  Icon: ComponentType<IconProps>;
  iconSize: number;
  /**
   * Tooltip and accessible name at once, as the button holds nothing but an icon.
   */
  title: string;
  onClick: () => void;
}

interface ShortsTopBarProps {
  button: ShortsTopBarButtonProps;
  onClose: () => void;
}

/** Lies on a film: the way out and what can be done with it. */
export function ShortsTopBar({ button, onClose }: ShortsTopBarProps) {
  const closeLabel = useTexts().get('shorts-widget.short-upload-modal.close-modal');
  return (
    <Bar data-testid="topbar-wrapper">
      <ShortsTopBarButton Icon={CloseIcon} iconSize={14} title={closeLabel} onClick={onClose} />
      <ShortsTopBarButton {...button} />
    </Bar>
  );
}

const ShortsTopBarButton = ({ Icon, iconSize, title, onClick }: ShortsTopBarButtonProps) => (
  <RoundButton type="button" title={title} aria-label={title} onClick={onClick}>
    <Icon width={iconSize} height={iconSize} />
  </RoundButton>
);

/**
 * At the sides the larger of 12px and the inset counts: 44px stays 44px, not 56px. The gradient
 * keeps white icons readable on bright films.
 */
const Bar = styled.div`
  position: absolute;
  inset: 0 0 auto;
  z-index: 1;
  display: flex;
  justify-content: space-between;
  box-sizing: border-box;
  padding: calc(12px + var(--custom-safe-area-inset-top, 0px)) max(12px, env(safe-area-inset-right, 0px)) 12px
    max(12px, env(safe-area-inset-left, 0px));
  background: linear-gradient(rgb(0 0 0 / 60%), transparent);
`;

/**
 * Of the 48px the padding leaves 24px for the icon; one of 14px is centred in it.
 */
const RoundButton = styled.button`
  display: grid;
  place-items: center;
  width: 48px;
  height: 48px;
  padding: 12px;
  border: 0;
  border-radius: 50%;
  background: var(--overlay-default, rgb(23 23 25 / 40%));
  color: #fff;
  cursor: pointer;

  &:focus-visible {
    outline: 2px solid #fff;
  }
`;
