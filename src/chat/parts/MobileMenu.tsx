/*
 * Draws a sheet at the bottom of the chat with a dimmed backdrop, and the rows and buttons that go
 * inside it. MobileMenu hands visibility to TimedTransition, which supplies the state, and portals
 * a Sheet into the layer from the context. The state drives the styling: only 'entered' is opaque,
 * raised and open to presses. Rows carry no closing code of their own: their click runs first,
 * then bubbles to the container, which calls onClose. The owner must then turn visible to false,
 * since nothing here keeps an open state.
 */
import {
  createContext,
  type HTMLAttributes,
  type MouseEvent,
  type ReactNode,
  useContext,
  useEffect,
  useRef,
} from 'react';
import { createPortal } from 'react-dom';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { FocusMgr } from '@/core/focus';
import { useHistoryBackClose } from '@/design/shared/hooks';
import { type GlyphName, IconGlyph } from '@/design/shared/icons/IconGlyph';
import { TimedTransition, type TransitionState } from '@/design/shared/TimedTransition';
import { themeColor } from '../theme';

interface MobileMenuProps extends HTMLAttributes<HTMLElement> {
  visible: boolean;
  title: string;
  onClose: () => void;
  /** Stays open while one uses it: only a press beside it closes it. */
  interactive?: boolean;
  /** Of its way in and out, in ms. */
  duration?: number;
}

/** Where the sheets of a chat are drawn: its last element, above all its panes. */
export const SheetLayerContext = createContext<Element | null>(null);

/** A sheet that rises over the whole chat. Any choice closes it. */
export function MobileMenu({ visible, duration = 150, ...props }: MobileMenuProps) {
  // Without a provider, or while its value is still null, the sheet goes to the body and covers
  // whatever the body's positioning gives it.
  const layer = useContext(SheetLayerContext) ?? document.body;
  return (
    <TimedTransition isShown={visible} duration={duration}>
      {(state) => createPortal(<Sheet {...{ visible, duration, state, ...props }} />, layer)}
    </TimedTransition>
  );
}

/**
 * MobileMenu fills in the default before it renders a Sheet, so the duration is required here and
 * the styles can calculate with it.
 */
interface SheetProps extends MobileMenuProps {
  duration: number;
  state: TransitionState;
}

function Sheet({
  visible,
  title,
  onClose,
  interactive,
  duration,
  state,
  children,
  ...attributes
}: SheetProps) {
  // Two boxes with different jobs: the container is as high as the chat and takes the focus, while
  // the sheet is just the visible panel, against which presses are measured.
  const container = useRef<HTMLDivElement>(null);
  const sheet = useRef<HTMLDivElement>(null);
  useHistoryBackClose(visible, onClose);
  // Depends on visible alone, so the trap is released as soon as closing begins, without waiting
  // for the way out to end. A new onClose from the parent does not set the trap again or move the
  // focus.
  useEffect(() => {
    const element = container.current;
    if (!visible || !element) return;
    const trap = FocusMgr.trapFocus(element, true);
    // The focus moves in a later task, once the current event and its handlers are through. The
    // container can take it because of its tabIndex.
    const timer = setTimeout(() => element.focus());
    // Clearing the timer keeps a sheet that closes at once from pulling the focus to itself after
    // the trap has gone.
    return () => {
      clearTimeout(timer);
      FocusMgr.untrapFocus(trap);
    };
  }, [visible]);
  const close = (event: MouseEvent) => {
    // For React it still lies inside the row or balloon that opened it.
    event.stopPropagation();
    // A plain sheet closes on a click anywhere. An interactive one closes only if the target lies
    // outside the panel: a click on a field in it keeps it open, one on the dimmed area above it
    // calls onClose.
    if (!interactive || !sheet.current?.contains(event.target as Node)) onClose();
  };
  // Holds back the start of a press as well, or the row beneath in the React tree would receive
  // it. The default action is left alone, so the click still follows.
  const stop = (event: { stopPropagation(): void }) => event.stopPropagation();
  return (
    <MobileMenuContainer
      data-testid="mobile-menu-container"
      {...attributes}
      onClick={close}
      onTouchStart={stop}
      onMouseDown={stop}
      onKeyDown={(event) => {
        // Keys stay in the sheet just as presses do, so Escape closes this sheet without also
        // reaching key handlers of its React parents.
        event.stopPropagation();
        if (event.key === 'Escape') onClose();
      }}
      $state={state}
      $duration={duration}
    >
      <Container ref={container} role="menu" tabIndex={0} aria-label={title}>
        <BottomPart ref={sheet} $state={state} $duration={duration}>
          {children}
        </BottomPart>
      </Container>
    </MobileMenuContainer>
  );
}

interface MobileMenuItemProps extends Omit<HTMLAttributes<HTMLButtonElement>, 'color'> {
  /** A glyph by its name, a character of the icon font, or a drawing. */
  icon: GlyphName | ReactNode;
  text: string;
  /**
   * Set as an inline style, so it wins over the theme's text colour. When undefined, the theme's
   * colour stays. A style among the other attributes replaces it altogether.
   */
  color?: string;
}

/**
 * The caller's onClick needs no call to close the sheet. If it stops the event, however, the click
 * never reaches the container and the sheet stays open.
 */
export function MobileMenuItem({ icon, text, color, ...attributes }: MobileMenuItemProps) {
  return (
    <SheetButton role="menuitem" data-testid="mobile-menu-item" style={{ color }} {...attributes}>
      <IconBox>{typeof icon === 'string' ? <IconGlyph char={icon} /> : icon}</IconBox>
      <span>{text}</span>
    </SheetButton>
  );
}

/** The last element of every sheet. A press on it closes, as any press does. */
export const MenuCancelButton = () => <CloseButton role="menuitem">{useTexts().get('cancel')}</CloseButton>;

/**
 * It must not shrink: in a sheet that has reached its maximum height, the flex column would
 * squeeze this line away before it began to scroll.
 */
export const Separator = styled.div`
  flex: none;
  width: calc(100% - 32px);
  height: 1px;
  background: #eee;
`;

export const CloseButton = styled.button.attrs({ type: 'button' })`
  flex: none;
  width: calc(100% - 32px);
  max-width: 358px;
  min-height: 32px;
  margin: 8px 0 16px;
  border: 1px solid ${themeColor('borderSolid')};
  border-radius: 4px;
  background: ${themeColor('backgroundSecondary')};
  color: ${themeColor('textPrimary')};
  font-size: 14px;
  line-height: 21px;

  &:active {
    background: ${themeColor('backgroundTertiary')};
  }
`;

/**
 * The dollar sign keeps these props in styled-components, so they are not written to the DOM
 * element as attributes.
 */
interface Motion {
  $state: TransitionState;
  $duration: number;
}

/**
 * RISE times the backdrop both ways and the panel on its way in; SINK is used only for the panel
 * on its way out.
 */
const RISE = 'cubic-bezier(0.55, 0.055, 0.675, 0.19)';
const SINK = 'cubic-bezier(0.47, 0, 0.745, 0.715)';

/**
 * In any state but 'entered' it ignores the pointer, so during the way out presses already reach
 * the chat beneath.
 */
const MobileMenuContainer = styled.section<Motion>`
  position: absolute;
  inset: 0;
  z-index: 10;
  display: flex;
  justify-content: center;
  background: rgb(0 0 0 / 30%);
  opacity: ${({ $state }) => ($state === 'entered' ? 1 : 0)};
  pointer-events: ${({ $state }) => ($state === 'entered' ? 'auto' : 'none')};
  transition: opacity ${({ $duration }) => $duration}ms ${RISE};
`;

/**
 * Fills the full height and pushes the panel to the bottom. The outline is off because the whole
 * box takes the focus when the sheet opens.
 */
const Container = styled.div`
  display: flex;
  flex-direction: column;
  justify-content: flex-end;
  width: 100%;
  height: 100%;
  outline: none;
`;

/**
 * The panel moves by 40px and leaves 50ms sooner than the backdrop fades: with the default of 150
 * it rises in 150ms and sinks in 100ms. The duration must therefore be at least 50, as CSS drops a
 * negative time.
 */
const BottomPart = styled.div<Motion>`
  display: flex;
  flex-direction: column;
  align-items: center;
  max-height: 90%;
  padding-top: 8px;
  padding-bottom: ${({ theme }) => theme.safeAreaInsets.bottom};
  overflow: hidden auto;
  border-radius: 16px 16px 0 0;
  background: white;
  transform: translateY(${({ $state }) => ($state === 'entered' ? 0 : '40px')});
  transition: transform
    ${({ $state, $duration }) =>
      $state === 'entered' ? `${$duration}ms ${RISE}` : `${$duration - 50}ms ${SINK}`};
`;

const SheetButton = styled.button.attrs({ type: 'button' })`
  display: flex;
  flex: none;
  gap: 8px;
  align-items: center;
  width: 100%;
  height: 48px;
  padding: 0 32px;
  border: 0;
  background: white;
  color: ${themeColor('textPrimary')};
  font-size: 14px;
  line-height: 18px;
  text-align: start;

  &:active {
    background: #f5f5f5;
  }
`;

/**
 * The fixed width lines up the texts of all rows, however wide their glyphs are.
 */
const IconBox = styled.span`
  display: flex;
  flex: none;
  justify-content: center;
  width: 20px;
  font-size: 16px;
`;
