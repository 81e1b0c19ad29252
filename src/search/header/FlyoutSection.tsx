/*
 * Frames a group of entries with a heading, an optional count and an optional button, and sets
 * them in one or two columns.
 */
import type { ReactNode } from 'react';
import { Button, cx } from '@/design/system';

interface FlyoutSectionProps {
  title: string;
  /** Of those that are not counted nothing is said. */
  count?: number | null;
  columns?: 1 | 2;
  action?: string;
  onAction?: () => void;
  children: ReactNode;
}

export function FlyoutSection({ title, count, columns = 1, action, onAction, children }: FlyoutSectionProps) {
  // A count of 0 is left out like a missing one; `count &&` would print the zero.
  return (
    <section>
      <header>
        <h2>{title}</h2>
        {count ? <h3>{count}</h3> : null}
        {action && (
          <Button type="button" variant="secondary" onClick={onAction}>
            {action}
          </Button>
        )}
      </header>
      <div className={cx('entries', columns === 2 && 'in-columns')}>{children}</div>
    </section>
  );
}
