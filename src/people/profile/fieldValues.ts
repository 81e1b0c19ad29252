import type { ProfileField } from '@/auth/session/types';
import { i18n, type Localized } from '@/core/i18n';
import { decodeHTML, plainText } from '@/core/util/html';

/** One value that profiles of the tenant hold, as the tenant has defined it. */
export interface BranchProfileField extends ProfileField {
  slug: string;
  readOnly?: boolean;
  visible?: boolean;
  localization?: Localized<FieldTexts>;
}

interface FieldTexts {
  title?: string;
  /** A character of the icon font. */
  icon?: string;
  image?: { original?: { url: string } };
}

/** Stored values may hold entities and markup; people read and write plain text. */
export const plainValue = (value: unknown): string => plainText(decodeHTML(String(value ?? '')));

export const textsOf = ({ slug, localization }: BranchProfileField): FieldTexts =>
  i18n.getClientContent(localization) ?? { title: slug };

/** What somebody has typed, by the slug of the field. Fields that nobody touched are missing. */
export type Entries = Record<string, string>;

/** Values stand on one line. */
const cleaned = (entry: string): string => entry.replace(/[\r\n]/g, ' ').trim();

/** What differs from the stored texts with which the fields began, as it will be saved. */
export function changedEntries(entries: Entries, stored: Record<string, unknown>): Entries {
  const changed = Object.entries(entries).filter(([slug, entry]) => {
    const text = plainValue(stored[slug]);
    return entry !== text && cleaned(entry) !== text;
  });
  return Object.fromEntries(changed.map(([slug, entry]) => [slug, cleaned(entry)]));
}
