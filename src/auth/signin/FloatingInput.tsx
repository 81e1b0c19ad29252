/*
 * Draws a labelled input with an optional icon, a description and, for passwords, a button to
 * reveal them. The input is uncontrolled: it starts from `defaultValue`, its value then lives in
 * the DOM, and a parent reads it through `ref`. `name` becomes the id of the input, while `slug`
 * sets the classes and the autocomplete behaviour.
 */
import { type Ref, useId } from 'react';
import { i18n } from '@/core/i18n';
import '@/core/ui/reveal-password';
import { type GlyphName, ICON_GLYPHS, IconGlyph } from '@/design/shared/icons/IconGlyph';

interface FloatingInputProps {
  name: string;
  slug: string;
  label: string;
  description?: string;
  /** The name of a sign in the icon font. */
  icon?: string;
  type?: string;
  defaultValue?: string;
  disabled?: boolean;
  required?: boolean;
  invalid?: boolean;
  /** Sent, but not shown. */
  hidden?: boolean;
  ref?: Ref<HTMLInputElement>;
}

/** Names and passwords are no prose: nothing may correct them. */
const VERBATIM = { autoCorrect: 'off', autoCapitalize: 'off', spellCheck: false };
/**
 * Looked up by slug, not by name. A slug listed here also gets the `VERBATIM` attributes; for
 * others, such as `firstName`, autocomplete is off.
 */
const AUTOCOMPLETE: Record<string, string> = {
  identifier: 'username',
  userName: 'username',
  secret: 'current-password',
};

/** A text field whose label lies over its upper edge. */
export function FloatingInput(props: FloatingInputProps) {
  // What is left in `input` goes onto the element as it is: the default value, `disabled` and
  // `required`.
  const { name, slug, label, description, icon = '', type = 'text', invalid, hidden, ref, ...input } = props;
  // Only the label and the description take their ids from here. The input's id is its `name`,
  // which therefore has to be unique on the page.
  const id = useId();
  const isRevealable = type === 'password';
  // An unknown icon name draws no icon. The cast to `GlyphName` below relies on this check.
  const hasIcon = Object.hasOwn(ICON_GLYPHS, icon);
  const classes = [
    'input-group floating-label',
    input.disabled && 'disabled',
    hasIcon && 'with-icon custom-icon',
    slug,
    isRevealable && `with-reveal-icon reveal-icon-${input.defaultValue ? 'shown' : 'hidden'}`,
  ];
  // `reveal-password` switches the classes and the type of revealable fields: both stay constant here.
  return (
    <div className={`floating-wrapper ${slug}${hidden ? ' hidden' : ''}`} data-slug={slug} hidden={hidden}>
      <div className={classes.filter(Boolean).join(' ')}>
        {hasIcon && <IconGlyph className="icon" name={icon as GlyphName} />}
        <label id={`${id}-label`} htmlFor={name}>
          {label}
          {input.required && <span aria-hidden>*</span>}
        </label>
        <input
          {...input}
          {...(AUTOCOMPLETE[slug] && VERBATIM)}
          autoComplete={AUTOCOMPLETE[slug] ?? 'off'}
          ref={ref}
          id={name}
          name={name}
          type={type}
          aria-labelledby={`${id}-label`}
          aria-describedby={description ? `${id}-description` : undefined}
          aria-invalid={invalid || undefined}
          aria-required={input.required}
        />
        {isRevealable && (
          <button
            type="button"
            className="reveal-icon"
            aria-label={i18n.get('floating-input.revealable.show')}
          />
        )}
      </div>
      {description?.trim() && (
        <div className="floating-description" id={`${id}-description`}>
          {description}
        </div>
      )}
    </div>
  );
}
