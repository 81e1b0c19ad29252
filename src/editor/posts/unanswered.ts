import { hashKey } from '@tanstack/react-query';
import type { Sent } from '@/api/sent';
import type { ChangedContents, ContentEditorForm } from './form/ContentEditorForm';
import { deriveChanges } from './form/derivedFields';
import type { SaveBody } from './saveBody';
import { SWITCHES } from './settings/options';

type Values = Record<string, unknown>;

/** Saves of which nobody knows whether they have arrived. What they have sent counts as changed. */
export type Unanswered = Array<Sent<SaveBody>>;

/** What a form has to save: beside what differs, all that may be stored otherwise by now, with its present value. */
export function changedContents(form: ContentEditorForm, unanswered: Unanswered): ChangedContents {
  const changed = form.getUpdatedContents();
  for (const { content } of unanswered) {
    for (const [locale, values] of Object.entries(content.contents)) {
      if (!form.getLocales().includes(locale)) {
        changed[locale] = null;
        continue;
      }
      // A language that was taken out may be gone as a whole.
      for (const slug of Object.keys(values ?? form.getContents()[locale] ?? {})) {
        const field = form.getField(slug);
        if (!field) continue;
        const value = field.getContents()[locale] || null;
        const derived = deriveChanges(form.contentType, slug, value);
        changed[locale] = { ...changed[locale], [slug]: value, ...derived };
      }
    }
  }
  return changed;
}

/** Whether a newer record holds what was sent and nothing else. Otherwise somebody else has saved, too. */
export function isOnlySent({ content }: Sent<SaveBody>, before: object, now: object): boolean {
  const { contents, config, sharingURLs, ...switches } = content;
  const expected: Values = { ...before, ...switches };
  const stored = { ...(expected.contents as ChangedContents) };
  for (const [locale, values] of Object.entries(contents)) {
    stored[locale] = values && { ...stored[locale], ...values };
  }
  expected.contents = stored;
  if (config) expected.config = { ...(expected.config as Values), ...config };
  if (typeof sharingURLs === 'string') expected.sharingURLs = JSON.parse(sharingURLs);
  return hashKey(decisionsIn(expected)) === hashKey(decisionsIn(now as Values));
}

/** What editors decide. All the rest, such as the number of comments, changes by itself. */
function decisionsIn(record: Values): unknown[] {
  const contents = Object.entries((record.contents ?? {}) as ChangedContents).map(
    ([locale, values]) => [locale, values && filled(values)] as const,
  );
  const settings = ['config', 'sharingURLs', ...SWITCHES].map((name) => record[name]);
  return [filled(Object.fromEntries(contents)), ...settings];
}

const filled = (values: Values): Values =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value));
