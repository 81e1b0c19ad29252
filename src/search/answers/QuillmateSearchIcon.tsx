import type { ComponentPropsWithRef } from 'react';
import { cx, named } from '@/design/system/classes';

/** A speech bubble with two sparkles. */
export const QuillmateSearchIcon = named(
  'QuillmateSearchIcon',
  ({ className, ...attributes }: ComponentPropsWithRef<'svg'>) => (
    <svg
      aria-hidden="true"
      viewBox="0 0 32 32"
      width="1em"
      height="1em"
      fill="currentColor"
      {...attributes}
      className={cx('icon quillmate-search-icon', className)}
    >
      <path
        d="M17 5H8a4 4 0 0 0-4 4v10a4 4 0 0 0 4 4h1v4.5l6-4.5h8a4 4 0 0 0 4-4v-3"
        fill="none"
        stroke="currentColor"
        strokeWidth={2.5}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
      <path d="M24 2c.6 3.6 2.4 5.4 6 6-3.6.6-5.4 2.4-6 6-.6-3.6-2.4-5.4-6-6 3.6-.6 5.4-2.4 6-6ZM13 9.5c.4 2.7 1.8 4.1 4.5 4.5-2.7.4-4.1 1.8-4.5 4.5-.4-2.7-1.8-4.1-4.5-4.5 2.7-.4 4.1-1.8 4.5-4.5Z" />
    </svg>
  ),
);
