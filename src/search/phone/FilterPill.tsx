/*
 * A toggle button that reports isActive as its pressed state. Other button attributes are spread
 * last, so a className from the caller replaces search-pill.
 */
import type { ComponentProps, ReactNode } from 'react';

interface FilterPillProps extends ComponentProps<'button'> {
  isActive: boolean;
  icon?: ReactNode;
}

export const FilterPill = ({ isActive, icon, children, ...button }: FilterPillProps) => (
  <button type="button" className="search-pill" aria-pressed={isActive} {...button}>
    {icon}
    {children}
  </button>
);
