import { type RefObject, type SubmitEvent, useEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { ApiErrorIdentifier } from '@/api/errors';
import { api } from '@/api/legacy/client';
import { readDraft, storeDraft } from '@/api/legacy/interruption';
import type { User } from '@/auth/session/types';
import { App } from '@/core/app';
import { type ErrorRecord, i18n } from '@/core/i18n';
import { blur, defaultOnError, highlight } from '@/core/ui/forms';
import { showGrowl } from '@/design/legacy/Growl';
import { type BranchProfileField, changedEntries, type Entries, textsOf } from './fieldValues';
import { errorOf } from './formats';
import { spreadOwnProfile } from './spreadOwnProfile';

interface Options {
  user: User;
  fields: BranchProfileField[];
  saveButton: RefObject<HTMLButtonElement | null>;
  onEdit: (hasEntries: boolean) => void;
  onSave: () => void;
}

/** What is being typed into a profile, and how it is saved. Fields that nobody touched are never sent. */
export function useEntries({ user, fields, saveButton, onEdit, onSave }: Options) {
  // A colleague's profile may take the place of one's own, which still has its entries at that moment.
  const place = `comment_draft_profile_${user.id}`;
  const [entries, setEntries] = useState<Entries>(() => readDraft(place) ?? {});
  const [isSaving, setSaving] = useState(false);
  const stored = (user.profile ?? {}) as Record<string, unknown>;
  const hasEntries = Object.keys(changedEntries(entries, stored)).length > 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new function is no new entry
  useEffect(() => onEdit(hasEntries), [hasEntries]);

  // A session that runs out takes the page with it. Whoever leaves by themselves was asked.
  useEffect(() => {
    storeDraft(place, hasEntries ? entries : null);
    return () => storeDraft(place, null);
  }, [place, hasEntries, entries]);

  const enter = (slug: string, entry: string) => setEntries((current) => ({ ...current, [slug]: entry }));

  const send = async (sent: Entries) => {
    // Null takes a value away.
    const changes = Object.entries(sent).map(([slug, entry]) => [slug, entry || null]);
    try {
      await api.updateUser('me', { profile: Object.fromEntries(changes) });
      onSave();
      spreadOwnProfile();
      showGrowl(i18n.get('profile.info.done'), { type: 'success' });
      // Somebody may have gone on typing.
      const isNewer = ([slug, entry]: [string, string]) => entry !== sent[slug];
      setEntries((current) => Object.fromEntries(Object.entries(current).filter(isNewer)));
    } catch (error) {
      const wrong = document.getElementById(String((error as ErrorRecord).extended?.parameterName));
      if (wrong) highlight(wrong);
      defaultOnError(refusalByPlatform(error as ErrorRecord, fields, sent) ?? error);
    }
  };

  const save = async (event: SubmitEvent<HTMLFormElement>) => {
    event.preventDefault();
    if (isSaving) return;
    if (App.isTouchDevice) blur();
    const sent = changedEntries(entries, stored);
    setEntries(sent);
    const refused = fields.find((field) => refusalOf(field, sent));
    if (refused) {
      showGrowl(refusalOf(refused, sent));
      markWrong(event.currentTarget.elements.namedItem(refused.slug));
      return;
    }
    setSaving(true);
    await send(sent);
    flushSync(() => setSaving(false));
    saveButton.current?.focus();
  };

  return { entries, enter, isSaving, save };
}

/** Why an entry cannot be sent. */
function refusalOf({ slug, format }: BranchProfileField, entries: Entries): string | ErrorRecord | undefined {
  const entry = entries[slug];
  const isName = slug === 'firstName' || slug === 'lastName';
  if (isName && entry === '') return i18n.get(`profile.update.${slug}.empty`);
  const type = errorOf(format, entry);
  return type && { type };
}

function markWrong(control: Element | RadioNodeList | null): void {
  if (!(control instanceof HTMLElement)) return;
  highlight(control);
  const row = control.closest<HTMLElement>('.input-group');
  if (row) highlight(row);
  // Not at the edge: the message would cover it.
  control.scrollIntoView({ block: 'center' });
  control.focus({ preventScroll: true });
}

/** The platform names the field that it objects to. */
function refusalByPlatform(
  { identifier, extended }: ErrorRecord,
  fields: BranchProfileField[],
  entries: Entries,
): string | undefined {
  const field = fields.find(({ slug }) => slug === extended?.parameterName);
  if (identifier !== ApiErrorIdentifier.INVALID_PARAMETER || !field || !entries[field.slug]) return undefined;
  const ownTitle = textsOf(field).title ?? field.slug;
  const title = field.system ? i18n.get(`profile.systemField.${field.slug}.title`, [], ownTitle) : ownTitle;
  const text = 'error.InvalidParameterException.profile';
  return i18n.get(extended?.cause === 'length' ? `${text}.length` : text, title);
}
