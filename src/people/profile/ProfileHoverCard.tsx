import {
  cloneElement,
  type PointerEvent,
  type PointerEventHandler,
  type ReactElement,
  useState,
} from 'react';
import { FlagMgr } from '@/core/flags';
import { onDemand } from '@/core/react/onDemand';

/** Its own code shows once somebody points at a name: every name in a feed has this around it. */
const HoverCard = onDemand(async () => (await import('./HoverCard')).HoverCard);

interface ProfileHoverCardProps {
  /** One element, which keeps its place, its focus and its press when the card comes. */
  children: ReactElement<{ onPointerEnter?: PointerEventHandler }>;
  userId: string;
  /** For the card itself. */
  className?: string;
}

/** Tells who somebody is while the pointer rests on the name or picture. */
export function ProfileHoverCard({ children, userId, className }: ProfileHoverCardProps) {
  const [anchor, setAnchor] = useState<Element | null>(null);
  if (!FlagMgr.has('PROFILE_HOVER_CARD')) return children;
  const onPointerEnter = ({ currentTarget, pointerType }: PointerEvent) => {
    if (pointerType !== 'touch') setAnchor(currentTarget);
  };
  return (
    <>
      {cloneElement(children, { onPointerEnter })}
      {anchor && <HoverCard {...{ anchor, userId, className }} onGone={() => setAnchor(null)} />}
    </>
  );
}
