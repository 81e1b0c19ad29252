/*
 * Lists the profile fields whose values can stand in a text and turns the chosen one into a
 * placeholder such as `{{user.firstName}}`. The form holds just the slug of the checked radio
 * button. Three name fields come first, followed by the fields of the session's profile in the
 * order in which they are delivered.
 */
import { useForm } from 'react-hook-form';
import styled from 'styled-components';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { ProfileField } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { i18n, type Localized } from '@/core/i18n';
import { colors } from '@/design/shared/theme';
import { ConfigForm } from '../ConfigForm';
import { openConfigDialog } from '../configDialog';
import { accent, focusRing } from '../frame';

interface Placeholder {
  slug: string;
  title: string;
  /** The kind of value, as the keys of its texts end. */
  format: string;
}

const TEXTS = 'widgets.config.personalization';
/** They come first, or cannot be put into a text. */
const LEFT_OUT = ['avatar', 'firstName', 'lastName'];
const TEXT = 'string.simpleString';

/** Asks what of the reader's own data shall stand in a text, and hands over its placeholder. */
export function openPersonalizationPicker(onInsert: (placeholder: string) => void): void {
  openConfigDialog({
    form: (_, close) => (
      <PersonalizationConfig
        onCancel={close}
        onSubmit={(slug) => {
          // Confirming without a choice closes the dialog and inserts nothing. A profile field
          // with the slug `city` arrives as `profile.city` and becomes `{{user.profile.city}}`.
          close();
          if (slug) onInsert(`{{user.${slug}}}`);
        }}
      />
    ),
  });
}

interface PersonalizationConfigProps {
  /** Gets an empty text when nothing was chosen. */
  onSubmit: (slug: string) => void;
  onCancel: () => void;
}

function PersonalizationConfig({ onSubmit, onCancel }: PersonalizationConfigProps) {
  const texts = useTexts();
  // No entry has an empty slug, so no radio button is checked at first.
  const form = useForm({ defaultValues: { slug: '' } });
  return (
    <ConfigForm
      title={texts.get(`${TEXTS}.heading`)}
      name="personalization"
      width={480}
      form={form}
      onSubmit={({ slug }) => onSubmit(slug)}
      onCancel={onCancel}
    >
      <OptionsList role="radiogroup" aria-label={texts.get(`${TEXTS}.heading`)}>
        {listPlaceholders().map(({ slug, title, format }) => {
          // The format completes the key: `string.simpleString` leads to
          // `profile.field.string.simpleString`.
          const kind = texts.get(`profile.field.${format}`);
          return (
            <PlaceholderOption key={slug}>
              <input type="radio" value={slug} aria-label={`${title}, ${kind}`} {...form.register('slug')} />
              {title} <em>({kind})</em>
            </PlaceholderOption>
          );
        })}
      </OptionsList>
    </ConfigForm>
  );
}

function listPlaceholders(): Placeholder[] {
  // The two name fields are offered below without the `profile.` prefix; unfiltered, they would
  // appear a second time.
  const own = AuthMgr.getSortedBranchProfileFields().filter(({ slug = '' }) => !LEFT_OUT.includes(slug));
  return [
    { slug: 'firstName', title: i18n.get('profile.systemField.firstName.title'), format: TEXT },
    { slug: 'lastName', title: i18n.get('profile.systemField.lastName.title'), format: TEXT },
    { slug: 'fullName', title: i18n.get('user.field.fullName.title'), format: TEXT },
    ...own.map((field) => ({
      slug: `profile.${field.slug}`,
      title: titleOf(field),
      format: `${field.type}.${field.format}`,
    })),
  ];
}

/**
 * System fields have their titles among the application's texts, by slug. Other fields bring their
 * own translations, and where the title is missing or empty the slug is shown.
 */
function titleOf({ slug = '', system, localization }: ProfileField): string {
  if (system) return i18n.get(`profile.systemField.${slug}.title`);
  return i18n.getClientContent(localization as Localized<{ title?: string } | undefined>)?.title || slug;
}

const OptionsList = styled.div`
  max-height: 220px;
  margin-top: 20px;
  overflow-y: auto;
`;

/**
 * The radio button is transparent but still there, so the keyboard reaches it and the form library
 * reads it. What it would show, checked or focused, is drawn on the label through `:has`. The
 * relative position keeps the absolute input within its row.
 */
const PlaceholderOption = styled.label`
  position: relative;
  display: block;
  padding: 8px 12px;
  border-radius: 4px;
  cursor: pointer;

  em {
    color: ${colors.textSecondary};
    font-size: 12px;
  }

  &:hover {
    background: ${colors.backgroundSecondary};
  }

  &:has(:checked) {
    background: ${colors.backgroundTertiary};
    box-shadow: inset 3px 0 ${accent};
  }

  &:has(:focus-visible) {
    ${focusRing}
    outline-offset: -2px;
  }

  input {
    position: absolute;
    opacity: 0;
  }
`;
