/*
 * Shows a button that opens a small menu with the orders of the app list. The mode belongs to the
 * parent: a choice goes out through `onChange` and comes back as `mode`, which decides the checked
 * option and the button's label. What is kept here is whether the menu is open.
 */
import { useId, useRef } from 'react';
import styled from 'styled-components';
import { isKivDesktopMenu } from '@/auth/frameChecks';
import { useTexts } from '@/core/adapters';
import { useComponentVisible, useHistoryBackClose } from '@/design/shared/hooks';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme/colors';
import { cx, SortIcon } from '@/design/system';
import type { SortMode } from './apps';

interface SortSwitchProps {
  mode: SortMode;
  /**
   * Also called when the option already in force is chosen again.
   */
  onChange: (mode: SortMode) => void;
}

/**
 * They appear in the menu in this order. `as const` keeps each `mode` a literal, so that it fits
 * `SortMode`.
 */
const OPTIONS = [
  { mode: 'alphabetical', id: 'launchpad-alphabetical', text: 'launchpad.sort.alphabetical' },
  { mode: 'mostUsed', id: 'launchpad-most-used', text: 'launchpad.sort.most-used' },
] as const;

/** Chooses the order of the apps. */
export function SortSwitch({ mode, onChange }: SortSwitchProps) {
  const texts = useTexts();
  const titleId = useId();
  const { ref, isComponentVisible: isOpen, setIsComponentVisible: setIsOpen } = useComponentVisible();
  useHistoryBackClose(isOpen, () => setIsOpen(false));
  const title = texts.get('launchpad.sort.title');
  // The label joins the title and the current order, so a screen reader hears the order without
  // opening the menu. For 'mostUsed' the key is 'launchpad.sort.most-used'.
  const current = OPTIONS.find((option) => option.mode === mode)?.text ?? '';
  const toggle = useRef<HTMLButtonElement>(null);
  // The button stays mounted, so it can take the focus before React removes the menu. With the
  // focus lost to the page body, the key listener on the launchpad's container would no longer
  // hear the arrow keys or Escape.
  const choose = (next: SortMode) => {
    onChange(next);
    setIsOpen(false);
    // The chosen option goes, and the keyboard's place with it.
    toggle.current?.focus();
  };
  // Each option is a tab stop of its own, and Enter or Space chooses it. The down arrow leaves the
  // menu instead: the header's handler finds no tile around the focus, so -1 + 1 + 1 gives 1, the
  // first tile.
  return (
    <StyledSwitch ref={ref} className="launchpad-topbar-switch">
      <button
        ref={toggle}
        type="button"
        id="sorting-toggle"
        data-testid="sorting-toggle"
        className={cx(isOpen && '-is-menu-open')}
        aria-haspopup="true"
        aria-expanded={isOpen}
        aria-controls="sorting-options"
        aria-label={`${title}, ${texts.get(current)}`}
        onClick={() => setIsOpen(!isOpen)}
      >
        <SortIcon data-testid="kiv-sort-icon" />
      </button>
      {isOpen && (
        <div
          id="sorting-options"
          role="radiogroup"
          aria-labelledby={titleId}
          data-testid="launchpad-sort-selector"
        >
          <span id={titleId} className={cx('switch-title', !isKivDesktopMenu() && 'upper-case')}>
            {title}
          </span>
          {OPTIONS.map((option) => (
            // biome-ignore lint/a11y/useSemanticElements: the header keeps the arrow keys of real radio buttons
            <button
              key={option.mode}
              type="button"
              id={option.id}
              role="radio"
              aria-checked={option.mode === mode}
              data-value={option.mode}
              onClick={() => choose(option.mode)}
            >
              {texts.get(option.text)}
              {option.mode === mode && <IconGlyph char="o" className="switch-icon" />}
            </button>
          ))}
        </div>
      )}
    </StyledSwitch>
  );
}

/**
 * The options are styled through `role` and `aria-checked`, so the marked option is the one
 * announced as checked. Renaming these attributes would also drop the look.
 */
const StyledSwitch = styled.div`
  position: relative;

  button {
    border: 0;
    background: none;
    color: inherit;
    cursor: pointer;
  }

  #sorting-toggle {
    display: flex;
    align-items: center;
    justify-content: center;
    width: 40px;
    height: 40px;
    padding: 0;
    border-radius: 8px;
    font-size: 20px;

    &:is(:hover, .-is-menu-open) {
      background: ${colors.backgroundSecondary};
    }
  }

  #sorting-options {
    position: absolute;
    top: calc(100% + 4px);
    inset-inline-end: 0;
    z-index: 1;
    width: max-content;
    min-width: 200px;
    padding: 8px;
    border-radius: 8px;
    background: ${colors.backgroundPrimary};
    box-shadow: var(--app-shadow);
  }

  .switch-title {
    display: block;
    padding: 4px 8px 8px;
    color: ${colors.textTertiary};
    font-size: 12px;
  }

  .upper-case {
    text-transform: uppercase;
  }

  [role='radio'] {
    display: flex;
    gap: 16px;
    align-items: center;
    justify-content: space-between;
    width: 100%;
    min-height: 40px;
    padding: 8px;
    border-radius: 6px;
    text-align: start;

    &:hover {
      background: ${colors.backgroundSecondary};
    }
  }

  [aria-checked='true'] {
    color: var(--app-primary-strong);
    font-weight: 600;
  }
`;
