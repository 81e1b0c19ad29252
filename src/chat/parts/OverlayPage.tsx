import { type ReactNode, useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { MobileModal, mobileModalDuration } from '@/design/shared/MobileModal';
import { themeColor } from '../theme';

interface OverlayPageProps {
  kind?: 'page' | 'modal';
  /** Slides in. What shows when the chat opens stands there at once. */
  animate?: boolean;
  /** After the way out. */
  onClose: () => void;
  /** At its beginning. */
  onSyncClose?: () => void;
  onDidMount?: () => void;
  className?: string;
  children: (close: () => void) => ReactNode;
}

/** A screen of the phone that lies over the one before it. */
export function OverlayPage({ animate = true, onSyncClose, children, ...props }: OverlayPageProps) {
  const [isClosing, setIsClosing] = useState(false);
  return (
    <MobileModal
      {...props}
      disableAnimation={!animate}
      onSyncClose={() => {
        setIsClosing(true);
        onSyncClose?.();
      }}
    >
      {(close) => <Section isClosing={isClosing}>{children(close)}</Section>}
    </MobileModal>
  );
}

/** On iOS a focus that moves during the way in would stop it. */
const IOS_DELAY = 100;

function Section({ isClosing, children }: { isClosing: boolean; children: ReactNode }) {
  const section = useRef<HTMLElement>(null);
  // Fields of the screen take the focus as soon as it stands there.
  const [opener] = useState(() => document.activeElement);
  const delay = App.isIOS ? mobileModalDuration() + IOS_DELAY : 0;
  useEffect(() => {
    let leave = () => {};
    const timer = setTimeout(() => {
      if (!section.current) return;
      const trap = FocusMgr.trapFocus(section.current);
      const uncover = coverScreensBefore(section.current.parentElement);
      // Without a field the screen has not taken the keyboard from what it covers.
      if (!section.current.contains(document.activeElement)) FocusMgr.focusFirstDescendant(section.current);
      leave = () => {
        uncover();
        FocusMgr.untrapFocus(trap);
        if (document.activeElement === document.body && opener?.isConnected) FocusMgr.attemptFocus(opener);
      };
    }, delay);
    return () => {
      clearTimeout(timer);
      leave();
    };
  }, [delay, opener]);
  return (
    <OverlayStyled ref={section} $isClosing={isClosing}>
      {children}
    </OverlayStyled>
  );
}

/** A screen reader shall not wander into what lies beneath. Answers how to give that back. */
function coverScreensBefore(modal: Element | null): () => void {
  const covered: HTMLElement[] = [];
  for (let screen = modal?.previousElementSibling; screen; screen = screen.previousElementSibling) {
    // What an earlier screen has covered comes back with that one.
    if (screen instanceof HTMLElement && !screen.inert) covered.push(screen);
  }
  for (const screen of covered) screen.inert = true;
  return () => {
    for (const screen of covered) screen.inert = false;
  };
}

const TOOLBAR_HEIGHT = 56;

/** The pane of a conversation, of a new one or of its settings: beside the inbox, on phones over it. */
export const OverlayStyled = styled.section<{ $isClosing?: boolean }>`
  position: ${() => (App.isMobile ? 'absolute' : 'relative')};
  top: 0;
  z-index: 1;
  display: flex;
  flex-direction: column;
  box-sizing: border-box;
  width: 100%;
  min-width: 0;
  height: 100%;
  /* The bar at the bottom comes back meanwhile: no gap may show above it. */
  min-height: ${({ $isClosing }) => ($isClosing ? `calc(100% + ${TOOLBAR_HEIGHT}px)` : '100%')};
  border: ${() => (App.isMobile ? 0 : '1px solid #eee')};
  border-inline-start: 0;
  background: ${themeColor('backgroundPrimary')};

  /* Pages that open from here lie over its header, too. */
  .header-container {
    z-index: 1;
  }
`;
