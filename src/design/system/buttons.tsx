/*
 * Draws the buttons of the design system in a filled and a ghost look. The four named text and
 * icon buttons just choose a block name, from which `TextButton` or `SquareButton` builds the
 * classes; `HelpButton` draws itself. Other props, such as handlers, `type` and ref, go on to the
 * native button, which submits a form around it unless the caller sets another `type`.
 */
import type { ComponentPropsWithRef, ReactNode } from 'react';
import { cx, named } from './classes';
import { HelpIcon } from './icons';

type ButtonVariant = 'primary' | 'secondary' | 'critical';

export interface IconButtonProps extends ComponentPropsWithRef<'button'> {
  variant?: ButtonVariant;
  icon?: ReactNode;
}

export interface ButtonProps extends IconButtonProps {
  iconPosition?: 'leading' | 'trailing';
}

export const Button = named('Button', (props: ButtonProps) => <TextButton block="ds-button" {...props} />);

export const GhostButton = named('GhostButton', (props: ButtonProps) => (
  <TextButton block="ds-ghost-button" {...props} />
));

/** Shows its icon only: give it a `title` or an `aria-label`. */
export const IconButton = named('IconButton', ({ className, ...props }: IconButtonProps) => (
  <SquareButton block="ds-button" className={cx('ds-icon-button', className)} {...props} />
));

export const IconGhostButton = named('IconGhostButton', ({ className, ...props }: IconButtonProps) => (
  <SquareButton block="ds-ghost-button" className={cx('ds-ghost-icon-button', className)} {...props} />
));

/** The question mark beside a label; meant as the trigger of a tooltip, flyout or menu. */
export const HelpButton = named('HelpButton', (props: ComponentPropsWithRef<'button'>) => {
  // Taken out of the rest so that the browser shows no tooltip of its own; the title becomes text
  // inside the button and so names it.
  const { title, className, ...rest } = props;
  return (
    <button className={cx('ds-help-button', className)} {...rest}>
      <HelpIcon />
      <span className="a11y-description">{title}</span>
    </button>
  );
});

type Block = { block: 'ds-button' | 'ds-ghost-button' };

function TextButton(props: ButtonProps & Block) {
  // The variant becomes a suffix: 'ds-ghost-button' and 'critical' give 'ds-ghost-button
  // ds-ghost-button--critical'.
  const { block, variant = 'primary', icon, iconPosition = 'leading', className, children, ...rest } = props;
  return (
    <button className={cx(block, `${block}--${variant}`, className)} {...rest}>
      {iconPosition === 'leading' && icon}
      <span className={`${block}__content`}>{children}</span>
      {iconPosition === 'trailing' && icon}
    </button>
  );
}

/**
 * Children passed by a caller do not show, because the icon takes their place.
 */
function SquareButton({ block, variant = 'primary', icon, className, ...rest }: IconButtonProps & Block) {
  return (
    <button className={cx(block, `${block}--${variant}`, className)} {...rest}>
      {icon}
    </button>
  );
}
