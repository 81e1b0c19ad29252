/*
 * Renders one profile value with its title, icon and either a form field or a read-only display.
 * Typed text isn't kept here: it goes up through onEnter and comes back as entry, with the stored
 * value shown until then. The format of the field decides on input type, hint and link. The title
 * and the field are tied together by the slug, and Enter in a growing field works through the
 * surrounding form, so editable rows belong inside one.
 */
import {
  type ComponentProps,
  type KeyboardEvent,
  type MouseEvent,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { useUser } from '@/api/query/users';
import type { User } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { ImageUtils } from '@/core/images';
import { isComposing } from '@/core/ui/composing';
import { autogrow } from '@/core/ui/forms';
import { openLink } from '@/core/ui/open-link';
import { name } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import { cx } from '@/design/system';
import { InAppLink } from '@/navigation/InAppLink';
import type { FieldRowData } from './fieldRows';
import { plainValue, textsOf } from './fieldValues';
import { formatOf, linkOf } from './formats';

interface FieldRowProps {
  row: FieldRowData;
  user: User;
  /** What has been typed; until then the stored value shows. */
  entry?: string;
  onEnter: (entry: string) => void;
}

const ICON_SIZE = 20;

/** One value of a profile with its title. */
export function FieldRow({ row, user, entry, onEnter }: FieldRowProps) {
  const { field, value, isEditable, place } = row;
  const { icon, image } = textsOf(field);
  // React lets focus and blur bubble, so the row hears of them from the field inside. The title
  // needs this to show its hint.
  const [hasFocus, setFocus] = useState(false);
  const hasIcon = Boolean(icon || image?.original);
  // The hook has to run on every render, so null stands for rows that have nobody to look up.
  const reference = useUser(!isEditable && field.format === 'userReference' ? value : null).data;
  // A read-only reference stays out of the page until its person is loaded, and for good if nobody
  // is found; the bare id never shows.
  if (!isEditable && field.format === 'userReference' && !reference) return null;
  const classes = cx(
    `input-group ${row.name}`,
    !isEditable && 'readonly',
    hasIcon && 'with-icon custom-icon',
    !App.isCompact && place,
  );
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: a press beside the field means the field
    // biome-ignore lint/a11y/useKeyWithClickEvents: the keyboard goes to the field itself
    <div
      className={classes}
      onClick={isEditable ? focusField : undefined}
      onFocus={() => setFocus(true)}
      onBlur={() => setFocus(false)}
    >
      <RowTitle row={row} hasFocus={hasFocus} />
      {icon && <span className="we-icon" data-icon={icon} aria-hidden="true" />}
      {!icon && image?.original && (
        <img
          alt=""
          src={ImageUtils.resizeImage(image.original.url, {
            width: ICON_SIZE,
            height: ICON_SIZE,
            cMode: 'limit',
            adjustToRetina: true,
          })}
        />
      )}
      {isEditable ? (
        <Field row={row} entry={entry ?? value} onEnter={onEnter} />
      ) : (
        <Value row={row} user={user} reference={reference} />
      )}
    </div>
  );
}

/** Names can be changed but not taken away. */
const isRequired = ({ field: { slug }, value }: FieldRowData): boolean =>
  (slug === 'firstName' || slug === 'lastName') && value !== '';

/**
 * Here currentTarget is the row and target the element that was pressed. A press on the field
 * itself is left alone, since the browser has focused it already.
 */
function focusField({ currentTarget, target }: MouseEvent<HTMLElement>): void {
  const field = currentTarget.querySelector<HTMLElement>('input, textarea');
  // The help sign shows its text by taking the focus itself.
  if (target !== field && !(target as Element).closest('.help')) field?.focus();
}

function RowTitle({ row, hasFocus }: { row: FieldRowData; hasFocus: boolean }) {
  const texts = useTexts();
  const { field, isEditable, name: rowName } = row;
  // Only a missing title falls back to the slug; an empty one stays empty.
  const title =
    rowName === 'fullName'
      ? texts.get('profile.systemField.name')
      : plainValue(textsOf(field).title ?? field.slug);
  // Without a field there is nothing for a label to point at, so a plain span does.
  if (!isEditable) return <span className="title">{title}</span>;
  const { hint } = formatOf(field.format);
  return (
    <label className={cx('title', hint && 'with-tooltip')} htmlFor={field.slug}>
      {hint ? <span className="text">{title}</span> : title}
      {isRequired(row) && <span aria-hidden="true"> *</span>}
      {hint && (
        <span className="help tooltip-parent">
          <span className="we-icon" data-icon="?" aria-hidden="true" />
          <p className={cx('tooltip', hasFocus && 'showing')} id={HINT} role="tooltip">
            {texts.get(hint)}
          </p>
        </span>
      )}
    </label>
  );
}

/**
 * Links the tooltip with the aria-describedby of the field, so both must use the same id.
 */
const HINT = 'email-tt';
/** What browsers know about the person who fills in the form, beyond the formats. */
const KNOWN_NAMES: Record<string, string> = { firstName: 'given-name', lastName: 'family-name' };
/**
 * For formats where a keyboard's capital letters or corrections would spoil the value.
 */
const VERBATIM = { autoCapitalize: 'none', autoCorrect: 'off', spellCheck: false };

function Field({
  row,
  entry,
  onEnter,
}: {
  row: FieldRowData;
  entry: string;
  onEnter: (entry: string) => void;
}) {
  const { slug, format = '' } = row.field;
  const { input, hint, isVerbatim } = formatOf(format);
  // React leaves out attributes that are undefined, hence the "|| undefined". For autoComplete a
  // known slug goes first: firstName gives "given-name", another slug gives its input type, and a
  // field with neither gets no attribute.
  const attributes = {
    id: slug,
    name: slug,
    type: input ?? 'text',
    dir: 'auto',
    'data-format': format,
    'data-snap-ignore-onfocus': App.isIOS || undefined,
    'aria-required': isRequired(row) || undefined,
    'aria-describedby': hint && HINT,
    autoComplete: KNOWN_NAMES[slug] ?? input,
    ...(isVerbatim && VERBATIM),
    value: entry,
  };
  // Telephone numbers get a real input, where Enter is left to the browser. Everything else
  // becomes a textarea; it knows no types, so inputMode asks for the fitting keyboard.
  if (input === 'tel') return <input {...attributes} onChange={({ target }) => onEnter(target.value)} />;
  return <GrowingField {...attributes} inputMode={input ?? 'text'} onEnter={onEnter} />;
}

/**
 * The native onChange is taken out because callers receive the text, not the event.
 */
interface GrowingFieldProps extends Omit<ComponentProps<'textarea'>, 'onChange'> {
  type: string;
  value: string;
  onEnter: (entry: string) => void;
}

/** As high as its text, which stands on one line however long it is. */
function GrowingField({ onEnter, value, ...attributes }: GrowingFieldProps) {
  // The layout effect below sets the height before the browser paints, so a new line doesn't
  // flicker.
  const field = useRef<HTMLTextAreaElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the text decides the height
  useLayoutEffect(() => autogrow({ target: field.current }), [value]);
  useEffect(() => {
    let width = 0;
    // Also tells when the field comes into the page.
    const observer = new ResizeObserver(([entry]) => {
      // Growing changes the height, which makes the observer report again; comparing widths ends
      // that circle. A hidden field reports 0 and is skipped. Once it shows at a width of 320 it
      // is measured, and a later report with 320 is ignored.
      if (entry?.contentRect.width === width) return;
      width = entry?.contentRect.width ?? 0;
      autogrow({ target: field.current });
    });
    if (field.current) observer.observe(field.current);
    return () => observer.disconnect();
  }, []);
  return (
    <textarea
      ref={field}
      rows={1}
      value={value}
      onChange={({ target }) => onEnter(target.value)}
      enterKeyHint={App.isAndroid ? 'next' : 'done'}
      onKeyDown={pressEnter}
      {...attributes}
    />
  );
}

/** Enter saves; the key of an Android keyboard leads to the next field first. */
function pressEnter(event: KeyboardEvent<HTMLTextAreaElement>): void {
  // While an input method is composing, Enter confirms its suggestion and must not save.
  if (event.key !== 'Enter' || isComposing(event.nativeEvent)) return;
  // Otherwise the textarea would take in a line break.
  event.preventDefault();
  const { form } = event.currentTarget;
  const fields = [...(form?.querySelectorAll<HTMLElement>('input, textarea') ?? [])];
  // Fields count in document order. With three of them on Android, Enter in the second focuses the
  // third; in the third there is no next one and the form is submitted. Elsewhere this is false
  // right away.
  const next = App.isAndroid && fields[fields.indexOf(event.currentTarget) + 1];
  // Pressing the button instead of submitting directly means that a disabled button blocks Enter
  // as well.
  if (next) next.focus();
  else form?.querySelector<HTMLElement>('[type="submit"]')?.click();
}

interface ValueProps {
  row: FieldRowData;
  user: User;
  /** The person whom the value names. */
  reference?: User;
}

/**
 * Tries three forms in turn: a link to the person named, a link made from the format, and plain
 * text.
 */
function Value({ row, user, reference }: ValueProps) {
  const { field, value, name: rowName } = row;
  const className = cx('input-readonly', App.isTouchDevice && 'clickable');
  if (reference) {
    return (
      <InAppLink className={className} href={`/profile/${reference.id}`}>
        {decodeHTML(name(reference, '', { skipExternalID: true }))}
      </InAppLink>
    );
  }
  // The full name is put together from the user and never becomes a link, whatever its format
  // says.
  const link = rowName === 'fullName' ? undefined : linkOf(field.format, value);
  if (!link) {
    // If the user yields no name, the value of the row shows instead.
    const fullName = rowName === 'fullName' && decodeHTML(name(user, '', { skipExternalID: true }));
    return (
      <div className="input-readonly">
        <bdi>{fullName || value}</bdi>
      </div>
    );
  }
  const open = (event: MouseEvent) => {
    // The page would open the link once more.
    event.stopPropagation();
    openLink(link.options, event.nativeEvent);
  };
  // A tel: address is handed to the device, so an extra window would only stay behind empty. Other
  // links open in a new one that gets no access to this page.
  const isNewWindow = !link.href.startsWith('tel:');
  return (
    <a
      className={className}
      href={link.href}
      {...(isNewWindow && { target: '_blank', rel: 'noopener noreferrer' })}
      onClick={open}
    >
      <bdi>{value}</bdi>
    </a>
  );
}
