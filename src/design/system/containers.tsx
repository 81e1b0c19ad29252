/*
 * Presentational building blocks that keep no state: each turns its props into class names and
 * markup. They share one pattern: a component takes out the props it interprets, gives the
 * caller's `className` to `cx` behind its own classes, and spreads what remains onto the root
 * element, so ids, handlers and refs travel with `rest`. The empty state departs from this, as it
 * accepts a closed set of props and restyles the icon element handed to it.
 */
import { type ComponentPropsWithRef, cloneElement, type ReactElement, type ReactNode } from 'react';
import { cx, named } from './classes';
import { CheckCircleAltIcon, CloseIcon, ErrorIcon, type IconProps, InfoIcon, WarningIcon } from './icons';
import './moreStyles';

/**
 * The keys double as the type of `variant` and as the ending of a class, so a new entry here also
 * needs a `ds-banner--` style of the same name.
 */
const BANNER_ICONS = {
  info: InfoIcon,
  success: CheckCircleAltIcon,
  warning: WarningIcon,
  critical: ErrorIcon,
};

export interface BannerProps extends ComponentPropsWithRef<'div'> {
  variant?: keyof typeof BANNER_ICONS;
  size?: 'sm' | 'md';
  /** "bleed" fills the width of its surroundings with square corners. */
  layout?: 'standalone' | 'bleed';
}

/** Stands among the banner's children; the caller names it and acts on its click. */
const BannerCloseButton = named(
  'Banner.CloseButton',
  ({ className, ...rest }: Omit<ComponentPropsWithRef<'button'>, 'children'>) => (
    <button className={cx('ds-banner__close', 'ds-banner__icon', className)} {...rest}>
      <CloseIcon />
    </button>
  ),
);

export const Banner = named(
  'Banner.Root',
  (props: BannerProps) => {
    const { variant = 'info', size = 'sm', layout = 'standalone', className, children, ...rest } = props;
    const Icon = BANNER_ICONS[variant];
    const classes = cx(
      'ds-banner',
      `ds-banner--${variant}`,
      `ds-banner--${size}`,
      `ds-banner--${layout}`,
      className,
    );
    return (
      <div className={classes} {...rest}>
        <div className="ds-banner__icon">
          <Icon />
        </div>
        <div className="ds-banner__content">{children}</div>
      </div>
    );
  },
  { CloseButton: BannerCloseButton },
);

export const Card = named('Card', ({ className, ...rest }: ComponentPropsWithRef<'div'>) => (
  <div className={cx('ds-card', className)} {...rest} />
));

export interface DividerProps extends Omit<ComponentPropsWithRef<'hr'>, 'ref'> {
  dividerPosition?: 'horizontal' | 'vertical';
  /** Room around the line, in pixels. */
  padding?: number;
  /** Lets the line reach both ends. */
  fullWidth?: boolean;
}

export const Divider = named('Divider', (props: DividerProps) => {
  const { dividerPosition = 'horizontal', padding = 24, fullWidth, className, style, ...rest } = props;
  const isVertical = dividerPosition === 'vertical';
  // The line keeps a thickness of 1 between its two paddings: a padding of 24 gives 2 * 24 + 1 =
  // 49 across. With `fullWidth` the padding stays on the two sides along the line only, `24px 0`
  // when horizontal, so the ends are not pushed inwards.
  const size = {
    [isVertical ? 'width' : 'height']: 2 * padding + 1,
    padding: fullWidth ? (isVertical ? `0 ${padding}px` : `${padding}px 0`) : padding,
  };
  // The caller's `style` is spread last and therefore wins over the computed size.
  return (
    <hr
      className={cx('ds-divider', `ds-divider--${dividerPosition}`, className)}
      aria-orientation={dividerPosition}
      style={{ ...size, ...style }}
      {...rest}
    />
  );
});

export interface EmptyStateProps {
  icon: ReactElement<IconProps>;
  iconSize?: '40px' | '96px';
  title: ReactNode;
  body?: ReactNode;
}

export const EmptyState = named('EmptyState', ({ icon, iconSize, title, body }: EmptyStateProps) => {
  const size = iconSize === '96px' ? '96px' : '40px';
  // `cloneElement` replaces the `className` and `style` that the icon came with, while its other
  // props stay.
  return (
    <div className="ds-empty-state">
      {cloneElement(icon, {
        className: 'text-icon-neutral-weak',
        style: { marginBottom: '24px', width: size, height: size },
      })}
      <p className="ds-empty-state__title" dir="auto">
        {title}
      </p>
      {body && (
        <p className="ds-empty-state__body" dir="auto">
          {body}
        </p>
      )}
    </div>
  );
});
