import { type ReactNode, useId } from 'react';
import { cx } from '@/design/system';

interface ReviewSidebarPlaceProps {
  title: string;
  className?: string;
  children: ReactNode;
}

/** Stands below the post, or fixed beside it where there is room. Only its look changes: texts in it stay. */
export function ReviewSidebarPlace({ title, className, children }: ReviewSidebarPlaceProps) {
  const id = useId();
  return (
    <section aria-labelledby={id} className={cx('review-sidebar', className)}>
      <h2 id={id}>{title}</h2>
      {children}
    </section>
  );
}
