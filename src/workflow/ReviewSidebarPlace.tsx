import { type ReactNode, useId } from 'react';
import { useScrollDirection } from '@/design/shared/hooks';
import { cx } from '@/design/system';

interface ReviewSidebarPlaceProps {
  title: string;
  className?: string;
  children: ReactNode;
}

/** Stands below the post, or fixed beside it where there is room. Only its look changes: texts in it stay. */
export function ReviewSidebarPlace({ title, className, children }: ReviewSidebarPlaceProps) {
  const id = useId();
  // What floats above it hides then.
  const isRaised = useScrollDirection() === 'down';
  return (
    <section
      aria-labelledby={id}
      className={cx('review-sidebar', isRaised && 'review-sidebar--raised', className)}
    >
      <h2 id={id}>{title}</h2>
      {children}
    </section>
  );
}
