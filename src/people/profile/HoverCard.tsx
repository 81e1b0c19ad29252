import { autoUpdate, FloatingPortal, flip, offset, shift, useFloating } from '@floating-ui/react';
import { useQuery } from '@tanstack/react-query';
import { type MouseEvent, useEffect, useState } from 'react';
import { appQueryClient } from '@/api/query/client';
import { profileQuery } from '@/api/query/profileRecord';
import { useDebounce } from '@/design/shared/hooks';
import { cx } from '@/design/system';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { HoverCardContent } from './HoverCardContent';
import './hoverCard.css';

/** How long the pointer rests on a name before the card opens, and how long it may be on its way to the card. */
const REST = 300;
const WAY = 200;
const FADE = 150;
const GAP = 12;

interface HoverCardProps {
  /** The name or picture that the pointer has entered. */
  anchor: Element;
  userId: string;
  className?: string;
  /** Called when the card has closed and the pointer is elsewhere. */
  onGone: () => void;
}

export function HoverCard({ anchor, userId, className, onGone }: HoverCardProps) {
  const { isHovering, isOpen, cardHandlers } = useHover(anchor);
  const isSettledOpen = useDebounce(isOpen, FADE);
  const isGone = !isHovering && !isOpen && !isSettledOpen;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new function is no news
  useEffect(() => {
    if (isGone) onGone();
  }, [isGone]);

  const { data: profile, isError } = useQuery(profileQuery(userId), appQueryClient);
  const { refs, floatingStyles } = useFloating({
    open: true,
    placement: 'top',
    elements: { reference: anchor },
    middleware: [offset(GAP), flip({ padding: GAP }), shift({ padding: GAP })],
    whileElementsMounted: autoUpdate,
  });
  if (isGone || isError || profile?.isDeleted) return null;
  return (
    <FloatingPortal>
      <div
        ref={refs.setFloating}
        className={cx('profile-hover-card-place', className)}
        style={floatingStyles}
      >
        {/* biome-ignore lint/a11y/noStaticElementInteractions: the links inside are what is pressed */}
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: links turn their keys into clicks */}
        <div
          className={cx('profile-hover-card', isOpen && 'open')}
          data-testid="profile-hover-card"
          onClick={followLink}
          {...cardHandlers}
        >
          <HoverCardContent userId={userId} profile={profile} />
        </div>
      </div>
    </FloatingPortal>
  );
}

/** Follows the pointer on its way between the name and the card. */
function useHover(anchor: Element) {
  const [isHovering, setHovering] = useState(() => anchor.matches(':hover'));
  const [isOnCard, setOnCard] = useState(false);
  const [isOpen, setOpen] = useState(false);
  const isOver = isHovering || isOnCard;

  useEffect(() => {
    const timer = setTimeout(() => setOpen(isOver), isOver ? REST : WAY);
    return () => clearTimeout(timer);
  }, [isOver]);

  useEffect(() => {
    const stop = new AbortController();
    const options = { signal: stop.signal };
    const close = () => {
      setHovering(false);
      setOnCard(false);
      setOpen(false);
    };
    anchor.addEventListener('pointerenter', () => setHovering(true), options);
    anchor.addEventListener('pointerleave', () => setHovering(false), options);
    // Whoever presses the name goes to another page.
    anchor.addEventListener('click', close, options);
    document.addEventListener('keydown', ({ key }) => key === 'Escape' && close(), options);
    return () => stop.abort();
  }, [anchor]);

  const cardHandlers = {
    onPointerEnter: () => setOnCard(true),
    onPointerLeave: () => setOnCard(false),
  };
  return { isHovering, isOpen, cardHandlers };
}

/** What stands around the name shall not hear of a press on the card: it may lead to another place. */
function followLink(event: MouseEvent): void {
  event.stopPropagation();
  const path = (event.target as Element).closest('a')?.getAttribute('href');
  if (!path) return;
  event.preventDefault();
  NavigationMgr.goTo(path);
}
