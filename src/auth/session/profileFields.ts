/*
 * Turns the profile field schema of the user's branch into an ordered list. System fields are
 * numbered first, because the others continue counting after them; one sort by `priority` then
 * merges both groups.
 */
import { FlagMgr } from '@/core/flags';
import { getBranch } from './record';
import type { ProfileField, ProfileFieldSchema } from './types';

export const getBranchProfileFields = (): ProfileFieldSchema | undefined =>
  getBranch()?.profileFields?.schema;
export const isSystemBranchProfileField = (field: ProfileField) => field.system;

export function getSystemBranchProfileFields(): string[] {
  return Object.values(getBranchProfileFields() ?? {})
    .filter(isSystemBranchProfileField)
    .map((field) => field.slug as string);
}

/** The fields as forms and profiles show them: the platform's own first, the picture before all others. */
export function getSortedBranchProfileFields(): ProfileField[] {
  const schema = getBranchProfileFields() ?? {};
  const keepsPriority = FlagMgr.has('NEW_EMPLOYEE_DIR');
  const system = getSystemBranchProfileFields().flatMap((slug, position) => {
    const field = schema[slug];
    // A system field whose `slug` is no key of the schema drops out here and turns up among the
    // others under its key.
    if (!field) return [];
    const own = keepsPriority && field.priority !== 0 ? field.priority : position;
    return [completed(slug, field, slug === 'avatar' && own !== 0 ? -1 : own)];
  });
  const others = Object.keys(schema)
    .filter((slug) => !system.some((field) => field.slug === slug))
    .map((slug, position) => {
      const field = schema[slug] as ProfileField;
      // A priority of 0 means no place of its own: with two system fields, the second of the
      // others gets 2 + 1 = 3.
      return completed(slug, field, field.priority === 0 ? system.length + position : field.priority);
    });
  return [...system, ...others].sort((one, other) => (one.priority ?? 0) - (other.priority ?? 0));
}

function completed(slug: string, field: ProfileField, priority = 0): ProfileField {
  const format = field.type === 'image' ? 'simpleImage' : 'simpleString';
  return { ...field, slug: field.slug ?? slug, format: field.format ?? format, priority };
}
