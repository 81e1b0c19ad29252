import { fromBase64JsonDataUrl, toBase64JsonDataUrl } from '@/core/util/base64-json';
import { type AttributeDefaults, WIDGET_ATTRIBUTES } from './definitions';

export type CamelCase<Name> = Name extends `${infer First}-${infer Rest}`
  ? `${First}${Capitalize<CamelCase<Rest>>}`
  : Name;

type Read<Value> = Value extends boolean ? boolean : Value extends number ? number : string;

/** The settings in an element's attributes: "user-id" is `userId`. */
export type AttributeValues<Defaults> = {
  [Name in keyof Defaults as CamelCase<Name> & string]: Read<Defaults[Name]>;
};

/** An empty attribute counts as missing; the default says how the others are read. */
export function parseAttributes<Defaults extends AttributeDefaults>(
  element: Element,
  defaults: Defaults,
): AttributeValues<Defaults> {
  const entries = Object.entries(defaults).map(([name, preset]) => {
    const text = element.getAttribute(name) || String(preset);
    const value = { boolean: text === 'true', number: Number.parseInt(text, 10), string: text };
    return [toCamelCase(name), value[typeof preset as keyof typeof value]];
  });
  return Object.fromEntries(entries);
}

/** Values as attributes hold them: texts as they are, lists and records encoded. What is absent is left out. */
export function serializeBlockAttributes(values: Record<string, unknown>): Record<string, string> {
  const entries = Object.entries(values).filter(([, value]) => value !== undefined && value !== null);
  return Object.fromEntries(
    entries.map(([name, value]) => [
      name,
      typeof value === 'object' ? toBase64JsonDataUrl(value) : String(value),
    ]),
  );
}

/** The settings of a block by attribute, without those that all widgets have. What is empty is left out. */
export function readBlockAttributes(
  names: string[],
  getAttribute: (name: string) => string | null,
): Record<string, unknown> {
  const own = names.filter((name) => !WIDGET_ATTRIBUTES.includes(name));
  const entries = own.map((name) => [name, decode(getAttribute(name) ?? '')]);
  return Object.fromEntries(entries.filter(([, value]) => value !== ''));
}

/** An empty value takes the attribute away. */
export function updateAttribute(element: Element, name: string, value?: string | number | boolean): void {
  if (value) element.setAttribute(name, String(value));
  else element.removeAttribute(name);
}

/** What is not written as it should be stays a text. */
function decode(text: string): unknown {
  try {
    return fromBase64JsonDataUrl(text);
  } catch {
    return text;
  }
}

export const toCamelCase = (name: string): string =>
  name.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase());
