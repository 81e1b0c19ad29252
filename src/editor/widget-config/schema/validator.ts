/*
 * Lets the form library validate with an interpreter of JSON schemas. Its three entry points all
 * lead to findFaults, which runs the interpreter and keeps the most precise faults;
 * validateFormData then turns those into the library's error format through toFormError.
 * readAsDeclared stands apart from validation: it converts stored texts to the declared types
 * beforehand and judges nothing.
 */
import { type OutputUnit, type Schema, Validator } from '@cfworker/json-schema';
import {
  type RJSFSchema,
  type RJSFValidationError,
  ROOT_SCHEMA_PREFIX,
  toErrorSchema,
  type ValidatorType,
  withIdRefPrefix,
} from '@rjsf/utils';

/** Reads schemas as they are. The form's usual validators write code for each, which the page's policy forbids. */
export const validator: ValidatorType = {
  // The schema may be a mere part whose references point into the root. The prefix directs them to
  // the root, which findFaults registers under the same prefix.
  isValid(schema, values, root) {
    try {
      return findFaults(withIdRefPrefix(schema) as RJSFSchema, values, root).length === 0;
    } catch {
      // A part that cannot be read counts as not matching, rather than breaking off the caller's
      // work.
      return false;
    }
  },

  // Gives back either errors or a validationError, never both: the first is about the values, the
  // second about a schema that could not be read.
  rawValidation<Fault>(schema: RJSFSchema, values: unknown) {
    try {
      return { errors: findFaults(schema, values) as Fault[] };
    } catch (error) {
      return { validationError: error as Error };
    }
  },

  validateFormData(values, schema, _customValidate, transformErrors, uiSchema) {
    const { errors = [], validationError } = validator.rawValidation<OutputUnit>(schema, values);
    // A schema that failed yields one fault with only a stack text, since it belongs to no field.
    const faults = validationError ? [{ stack: validationError.message }] : errors.map(toFormError);
    const shown = transformErrors?.(faults, uiSchema) ?? faults;
    // Built from the transformed errors, so that fields and the overall list show the same
    // messages.
    return { errors: shown, errorSchema: toErrorSchema(shown) };
  },
};

function findFaults(schema: RJSFSchema, values: unknown, root?: RJSFSchema): OutputUnit[] {
  // It notes addresses in the schemas, and knows no values that are not there.
  const copy = (original: RJSFSchema) => structuredClone(original) as Schema;
  // The false turns off stopping at the first fault, so all fields can show theirs at once.
  const reader = new Validator(copy(schema), '2019-09', false);
  if (root) reader.addSchema(copy(root), ROOT_SCHEMA_PREFIX);
  // The round trip through JSON drops properties that are undefined, which makes them missing for
  // 'required'. Undefined as a whole has no JSON form, hence the empty object.
  const { errors } = reader.validate(JSON.parse(JSON.stringify(values === undefined ? {} : values)));
  // What is wrong within a part is told of the part as well, and what nothing allows a second time.
  return errors.filter(
    ({ keyword, keywordLocation }) =>
      keyword !== 'false' && !errors.some((other) => other.keywordLocation.startsWith(`${keywordLocation}/`)),
  );
}

/**
 * The location '#/days/1' becomes '.days.1'. A missing property is reported at its parent, so its
 * name is taken from the quotes in the message: '#/place' with "city" becomes '.place.city', and
 * the fault appears at the field to fill in.
 */
function toFormError({ keyword, instanceLocation, error }: OutputUnit): RJSFValidationError {
  const path = instanceLocation.split('/').slice(1).map(decodePart);
  const missing = keyword === 'required' && /"(.*)"/.exec(error)?.[1];
  if (missing) path.push(missing);
  const property = path.map((part) => `.${part}`).join('');
  return { name: keyword, property, message: error, stack: `${property} ${error}`.trim() };
}

/**
 * '~1' has to be replaced before '~0'. The other way round, '~01' would turn into '~1' and then
 * wrongly into '/'.
 */
const decodePart = (part: string): string => decodeURI(part).replaceAll('~1', '/').replaceAll('~0', '~');

/** Attributes are texts: numbers, switches and lists are read from them. What cannot be read stays. */
export function readAsDeclared(schema: RJSFSchema, value: unknown): unknown {
  // A schema may name one type, several or none; this makes a list of each case.
  const types = [schema.type ?? []].flat();
  if (types.includes('array')) {
    const { items } = schema;
    // A single value stands for a list of one: with numeric items, '5' becomes [5].
    const entries = Array.isArray(value) ? value : [value];
    const isUniform = typeof items === 'object' && !Array.isArray(items);
    return isUniform ? entries.map((entry) => readAsDeclared(items, entry)) : entries;
  }
  if (Array.isArray(value)) return value;
  if (typeof value === 'object' && value !== null) {
    const read = Object.entries(value).map(([name, part]) => {
      const declared = schema.properties?.[name];
      return [name, typeof declared === 'object' ? readAsDeclared(declared, part) : part];
    });
    return Object.fromEntries(read);
  }
  // Text comes before the other types, so '007' keeps its zeros even where a number is allowed as
  // well.
  if (types.includes('string')) return typeof value === 'number' ? String(value) : value;
  if (typeof value !== 'string') return value;
  const isNumeric = types.includes('number') || types.includes('integer');
  // Number('') is 0, so blank texts are kept out first. 'many' gives NaN and stays as it is.
  if (isNumeric && value.trim() !== '' && Number.isFinite(Number(value))) return Number(value);
  if (types.includes('boolean') && /^(true|false)$/.test(value)) return value === 'true';
  return value;
}
