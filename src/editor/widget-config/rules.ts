import type { FieldErrors, FieldValues, Resolver } from 'react-hook-form';
import { i18n } from '@/core/i18n';

interface FieldRule<Values> {
  /** The key of the name that messages give the field; where it depends on the other values, the name itself. */
  label?: string | ((values: Values) => string);
  /** The key of the message for an empty field, where the usual one does not do. */
  emptyMessage?: string;
  min?: number;
  max?: number;
  /** Always, unless it says otherwise. */
  applies?: (values: Values) => boolean;
  /** What is wrong with a text that is there: the key of a message. */
  test?: (text: string) => string | undefined;
}

/** A list needs an entry, and each entry what its own rules say. */
interface ListRule<Item> {
  /** The key of the message for an empty list. */
  emptyMessage: string;
  items: FieldRules<Item>;
}

/** The fields that have to be filled in, and in which range. */
export type FieldRules<Values> = {
  [Name in keyof Values]?: Values[Name] extends Array<infer Item>
    ? ListRule<Item> | FieldRule<Values>
    : FieldRule<Values>;
};

type AnyRule = FieldRule<FieldValues> | ListRule<FieldValues>;

export const resolverOf =
  <Values extends FieldValues>(rules: FieldRules<Values>): Resolver<Values> =>
  (values) => {
    const errors = findFaults(values, rules as FieldRules<FieldValues>) as FieldErrors<Values>;
    return Object.keys(errors).length > 0 ? { values: {}, errors } : { values, errors: {} };
  };

function findFaults(values: FieldValues, rules: FieldRules<FieldValues>): object {
  const faults = Object.entries(rules as Record<string, AnyRule>).flatMap(([name, rule]) => {
    if ('items' in rule) {
      const fault = findListFault(values[name], rule);
      return fault ? [[name, fault]] : [];
    }
    const message = (rule.applies?.(values) ?? true) && findFault(values, name, rule);
    return message ? [[name, { type: 'rule', message }]] : [];
  });
  return Object.fromEntries(faults);
}

function findListFault(list: FieldValues[], { emptyMessage, items }: ListRule<FieldValues>) {
  if (list.length === 0) return { type: 'rule', message: i18n.get(emptyMessage) };
  const faults = list.map((item) => findFaults(item, items));
  return faults.some((fault) => Object.keys(fault).length > 0) && faults;
}

function findFault(values: FieldValues, name: string, rule: FieldRule<FieldValues>): string | undefined {
  const { label = '', emptyMessage, min, max, test } = rule;
  const value: unknown = values[name];
  const say = (fault: string, ...more: number[]) => {
    const fieldName = typeof label === 'string' ? i18n.get(label) : label(values);
    return i18n.get(`forms.errors.${fault}`, [fieldName, ...more]);
  };
  const sayEmpty = () => (emptyMessage ? i18n.get(emptyMessage) : say('mixed.required'));
  if (typeof value !== 'number') {
    const text = String(value ?? '').trim();
    const fault = text && test?.(text);
    return fault ? i18n.get(fault) : text ? undefined : sayEmpty();
  }
  if (Number.isNaN(value)) return sayEmpty();
  if (min !== undefined && value < min) return say('number.min', min);
  return max !== undefined && value > max ? say('number.max', max) : undefined;
}
