import type { FieldErrors, FieldValues, Resolver } from 'react-hook-form';
import { i18n } from '@/core/i18n';

interface FieldRule<Values> {
  /** The key of the name that messages give the field. */
  label: string;
  min?: number;
  max?: number;
  /** Always, unless it says otherwise. */
  applies?: (values: Values) => boolean;
}

/** The fields that have to be filled in, and in which range. */
export type FieldRules<Values> = { [Name in keyof Values]?: FieldRule<Values> };

export const resolverOf =
  <Values extends FieldValues>(rules: FieldRules<Values>): Resolver<Values> =>
  (values) => {
    const faults = Object.entries<FieldRule<Values> | undefined>(rules).flatMap(([name, rule]) => {
      const message = rule && (rule.applies?.(values) ?? true) && findFault(values[name], rule);
      return message ? [[name, { type: 'rule', message }]] : [];
    });
    return faults.length > 0
      ? { values: {}, errors: Object.fromEntries(faults) as FieldErrors<Values> }
      : { values, errors: {} };
  };

function findFault(value: unknown, { label, min, max }: FieldRule<never>): string | undefined {
  const say = (fault: string, ...more: number[]) =>
    i18n.get(`widgets.config.error.${fault}`, [i18n.get(label), ...more]);
  if (typeof value !== 'number') return String(value ?? '').trim() ? undefined : say('required');
  if (Number.isNaN(value)) return say('required');
  if (min !== undefined && value < min) return say('min', min);
  return max !== undefined && value > max ? say('max', max) : undefined;
}
