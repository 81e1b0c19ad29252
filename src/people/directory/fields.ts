import { queryOptions } from '@tanstack/react-query';
import { ProfileFieldsApi } from '@/api/service/profile-fields';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { type BranchProfileField, plainValue } from '../profile/fieldValues';

/** A field as the directory reads it. */
export interface DirectoryField extends BranchProfileField {
  /** People can be narrowed to its values. */
  filterable?: boolean;
  /** Told of everybody. */
  primary?: boolean;
}

/** The fields of the tenant's profiles, the most important first. */
export const directoryFieldsQuery = queryOptions({
  queryKey: ['directory', 'fields'],
  queryFn: async ({ signal }) => {
    const { schema } = await new ProfileFieldsApi().getProfileFields(signal);
    const fields = Object.entries(schema).map(([slug, field]) => ({ ...field, slug }) as DirectoryField);
    return fields.sort((a, b) => (a.priority ?? 0) - (b.priority ?? 0));
  },
});

export function titleOf({ slug, localization }: DirectoryField): string {
  const title = i18n.getContent(localization)?.title;
  return title ? plainValue(title) : i18n.get(`profile.systemField.${slug}.title`, [], plainValue(slug));
}

/** Those that the hits differ by, or those that the tenant has chosen. */
export function offeredFields(fields: DirectoryField[], suggestions: string[] = []): DirectoryField[] {
  if (suggestions.length === 0) return fields.filter(({ filterable }) => filterable);
  return suggestions.flatMap((slug) => fields.find((field) => field.slug === slug) ?? []);
}

/** Fields by which people find those they work with, and what the user's own record says there. */
export function ownValues(fields: DirectoryField[]): Array<{ field: DirectoryField; value: string }> {
  if (!FlagMgr.has('EMPLOYEE_DIRECTORY_MY_DIVISION_PREVIEW')) return [];
  return fields
    .filter(({ slug, filterable }) => slug === 'department' && filterable)
    .map((field) => ({ field, value: String(AuthMgr.getUser()?.[field.slug] ?? '') }))
    .filter(({ value }) => value !== '');
}
