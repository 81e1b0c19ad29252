/*
 * Small display components that show a count, a person, a wait, a progress or a notice. They turn
 * their props into `ds-` class names and leave the look to the style sheet, apart from the
 * progress ring, whose geometry is computed here. Only the avatar remembers anything between
 * renders, namely which picture failed to load.
 */
import type { ComponentPropsWithRef, ReactNode } from 'react';
import { useMissing } from '@/core/react/useMissing';
import { uploadedPicture } from '@/core/ui/picture-elements';
import { cx, named } from './classes';
import { PersonAltIcon } from './icons';

export interface BadgeProps {
  value?: number;
  a11yDescription?: string;
  /** Shows "9+" for more than nine. */
  truncate?: boolean;
  variant?: 'primary' | 'secondary' | 'critical' | 'gamification';
  position?: 'topLeft' | 'topRight' | 'bottomLeft' | 'bottomRight' | 'inline';
}

/** A count, or a mere dot without one. */
export const Badge = named('Badge', ({ value, a11yDescription, truncate, variant, position }: BadgeProps) => {
  // Zero counts as no value and gives the dot. With `truncate`, 9 stays 9 and 10 becomes "9+".
  const shown = value ? (truncate && value > 9 ? '9+' : value) : null;
  const classes = cx(
    'ds-badge',
    shown === null && 'ds-badge--empty',
    variant && `ds-badge--${variant}`,
    position && `ds-badge--${position}`,
  );
  return (
    <span className={classes}>
      {shown}
      {a11yDescription && <span className="a11y-description">{a11yDescription}</span>}
    </span>
  );
});

export interface StyleChipProps extends Omit<ComponentPropsWithRef<'span'>, 'children'> {
  value: ReactNode;
}

/**
 * `className` is taken out of `rest`, so the later spread cannot overwrite the joined classes.
 */
export const StyleChip = named('StyleChip', ({ value, className, ...rest }: StyleChipProps) => (
  <span className={cx('ds-style-chip', className)} {...rest}>
    {value}
  </span>
));

export interface AvatarProps {
  src?: string;
  alt?: string;
  /** The initials, or an icon of the caller's own. */
  children?: ReactNode;
  color?: 'purple' | 'cyan' | 'pink' | 'teal' | 'grey';
  size?: '16' | '24' | '32' | '40' | '48';
}

/** A round picture; without one, or when it fails to load, the initials or a person. */
export const Avatar = named('Avatar', (props: AvatarProps) => {
  const { src, alt, children, color = 'purple', size = '32' } = props;
  // What is remembered is the source that failed, not a mere flag, so a different `src` gets its
  // own attempt.
  const [missing, setMissing] = useMissing();
  if (uploadedPicture(src) && missing !== src) {
    const classes = cx('ds-avatar', 'ds-avatar__image', `ds-avatar--size-${size}`);
    return <img src={src} alt={alt} title={alt} className={classes} onError={() => setMissing(src)} />;
  }
  // Only a non-empty string counts as initials. An icon passed as the child stands on grey
  // whatever `color` says, and so does the person shown for no child.
  const hasInitials = typeof children === 'string' && children !== '';
  const shownColor = hasInitials ? color : 'grey';
  return (
    <span
      title={alt}
      className={cx('ds-avatar', 'ds-avatar--default', `ds-avatar--${shownColor}`, `ds-avatar--size-${size}`)}
    >
      {children || <PersonAltIcon />}
    </span>
  );
});

export interface LoadingSpinnerProps {
  sizing?: '12px' | '24px' | '40px' | '64px';
  a11yDescription?: string;
}

export const LoadingSpinner = named(
  'LoadingSpinner',
  ({ sizing = '40px', a11yDescription }: LoadingSpinnerProps) => (
    <div role="status" className={cx(`ds-loading-spinner--size-${sizing}`, 'ds-loading-spinner')}>
      <div className={cx('ds-loading-spinner__ring', `ds-loading-spinner__ring--size-${sizing}`)}>
        <span className="a11y-description">{a11yDescription}</span>
      </div>
    </div>
  ),
);

/**
 * The keys double as the type of `size`, so adding an entry here also allows that size.
 */
const STROKE_WIDTHS = { 64: 8, 48: 6, 24: 4, 12: 3 };

export interface ProgressSpinnerProps {
  /** 0 to 100. */
  progress?: number;
  size?: keyof typeof STROKE_WIDTHS;
  'aria-label'?: string;
}

/** A ring that fills; the larger ones write the percentage inside. */
export const ProgressSpinner = named(
  'ProgressSpinner',
  ({ progress, size = 48, 'aria-label': label }: ProgressSpinnerProps) => {
    const strokeWidth = STROKE_WIDTHS[size];
    // A stroke lies half on either side of its line, so half its width comes off to keep the ring
    // inside the box. Size 48 with stroke 6 gives a radius of 21, and 21 + 3 reaches exactly 24.
    const radius = size / 2 - strokeWidth / 2;
    // The fill is one dash as long as the whole ring, pushed back by the part still to come. At
    // size 48 the ring measures about 131.9, so a progress of 25 shifts the dash by about 99 and
    // leaves a quarter visible.
    const circumference = 2 * Math.PI * radius;
    const circle = { cx: size / 2, cy: size / 2, r: radius, strokeWidth, fill: 'none' };
    // Without `progress`, the ring and the label show 0, but `aria-valuenow` is left off, which
    // marks the progress as indeterminate for assistive technology.
    return (
      <div role="progressbar" className="ds-progress-spinner" aria-valuenow={progress} aria-label={label}>
        <svg aria-hidden="true" width={size} height={size} viewBox={`0 0 ${size} ${size}`}>
          <circle className="ds-progress-spinner__circle" {...circle} />
          <circle
            className="ds-progress-spinner__circle-fill"
            {...circle}
            strokeLinecap="round"
            strokeDasharray={circumference}
            strokeDashoffset={circumference * (1 - (progress ?? 0) / 100)}
          />
        </svg>
        {size >= 48 && (
          <span
            aria-hidden="true"
            className={cx('ds-progress-spinner__label', `ds-progress-spinner--${size}`)}
          >
            {progress ?? 0}%
          </span>
        )}
      </div>
    );
  },
);

/**
 * `rest` is spread last and carries the children, so a caller's own `role` replaces `alert`, while
 * `className` is added to the growl's classes.
 */
export interface PlainGrowlProps extends ComponentPropsWithRef<'div'> {
  variant?: 'success' | 'info' | 'critical';
}

/** The look of a notice, without its coming and going: for that there is the growl adapter. */
export const PlainGrowl = named(
  'PlainGrowl',
  ({ variant = 'success', className, ...rest }: PlainGrowlProps) => (
    <div role="alert" className={cx('ds-growl', `ds-growl--${variant}`, className)} {...rest} />
  ),
);
