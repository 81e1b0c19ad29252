/*
 * Renders a short coloured label as a span; `variant` picks the colour class, and other span props
 * pass through.
 */
import type { ComponentPropsWithRef } from 'react';
import { cx, named } from './classes';

export interface PillProps extends ComponentPropsWithRef<'span'> {
  variant: 'blue' | 'green' | 'grey' | 'red' | 'yellow';
}

export const Pill = named('Pill', ({ variant, className, ...rest }: PillProps) => (
  <span className={cx('ds-pill', `ds-pill--${variant}`, className)} {...rest} />
));
