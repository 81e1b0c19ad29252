import type { ComponentPropsWithRef, FunctionComponent } from 'react';
import { cx, named } from '../classes';

export type IconProps = ComponentPropsWithRef<'svg'>;
export type Icon = FunctionComponent<IconProps>;

/**
 * One icon of the set: `lines` are drawn two units wide with round ends, `areas` are filled.
 * An icon takes its size from the font and its colour from the text around it.
 */
/* @__NO_SIDE_EFFECTS__ */
export function icon(name: string, lines: string, areas = '', viewBox = '0 0 24 24'): Icon {
  return picture(
    name,
    <>
      {lines && (
        <path
          d={lines}
          fill="none"
          stroke="currentColor"
          strokeWidth={2}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      )}
      {areas && <path d={areas} fillRule="evenodd" />}
    </>,
    viewBox,
  );
}

/* @__NO_SIDE_EFFECTS__ */
export function picture(name: string, drawing: React.ReactNode, viewBox: string): Icon {
  const ownClass = `ds-icon ds-icon-${name.replace(/\B[A-Z]/g, '-$&').toLowerCase()}`;
  return named(`${name}Icon`, ({ className, ...rest }: IconProps) => (
    <svg
      aria-hidden="true"
      viewBox={viewBox}
      width="1em"
      height="1em"
      fill="currentColor"
      {...rest}
      className={cx(ownClass, className)}
    >
      {drawing}
    </svg>
  ));
}

/** Shapes that several drawings share. */
export const RING = 'M21 12a9 9 0 1 1-18 0 9 9 0 0 1 18 0Z';
export const DISC = 'M22 12a10 10 0 1 1-20 0 10 10 0 0 1 20 0Z';
export const SHEET = 'M14 3H7a2 2 0 0 0-2 2v14a2 2 0 0 0 2 2h10a2 2 0 0 0 2-2V8Zv4a1 1 0 0 0 1 1h4';
