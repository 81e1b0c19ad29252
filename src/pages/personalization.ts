import { AuthMgr } from '@/auth/session/AuthMgr';
import { getUserPic } from '@/core/ui/people';
import { parseInert } from '@/core/util/dom';
import { decodeHTML, encodeHTML, sanitize } from '@/core/util/html';

/** What editors may say about the reader and the company: `{{branch.name}}`, `{{user.profile.firstName}}`. */
export interface PersonalizationContext {
  branch?: Record<string, unknown>;
  user?: Record<string, unknown> & { groupIDs?: string[] };
}

const BRANCH_FIELDS = ['colors', 'image', 'name', 'profilefields', 'profileFieldsID', 'slug'];
const USER_FIELDS = ['externalID', 'id', 'profile', 'tags', 'groupIDs'];
const PLACEHOLDER = /\{\{([^{]+?)\}\}/g;

/** All absent in the public area. */
export function getPersonalizationContext(): PersonalizationContext {
  return {
    branch: pick(AuthMgr.getBranch(true), BRANCH_FIELDS),
    user: pick(AuthMgr.getUser(), USER_FIELDS),
  };
}

/** Fills the placeholders of a plain text, such as an address. What is not known becomes empty. */
export const fillText = (text: string, context = getPersonalizationContext()): string =>
  text.replace(PLACEHOLDER, (_, path: string) => textOf(resolve(path, context)));

/** The same for a text that becomes markup: a value neither opens a tag nor ends an attribute. */
export const fillPlaceholders = <Text extends string | null>(
  text: Text,
  context: PersonalizationContext,
): Text =>
  text?.replace(PLACEHOLDER, (_, path: string) => {
    const value = resolve(path, context);
    return value instanceof Element ? value.outerHTML : (encodeHTML(textOf(value)) ?? '');
  }) as Text;

/**
 * Fills the placeholders of markup and cleans it, in this order: with its values in place an address may have
 * become one that runs a script. Older widgets in the markup fill theirs when they are drawn.
 */
export const applyPersonalization = (html: string, context = getPersonalizationContext()): string =>
  sanitize(html.includes('{{') ? fillMarkup(html, context) : html);

function fillMarkup(html: string, context: PersonalizationContext): string {
  const body = parseInert(html);
  for (const element of body.querySelectorAll('*')) {
    if (element.closest('[data-widget-src]')) continue;
    for (const attribute of element.attributes) attribute.value = fillText(attribute.value, context);
  }
  const texts = body.ownerDocument.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  const found: Text[] = [];
  while (texts.nextNode()) found.push(texts.currentNode as Text);
  for (const text of found) {
    if (!text.data.includes('{{') || text.parentElement?.closest('[data-widget-src]')) continue;
    // Every second part is a path.
    const parts = text.data.split(PLACEHOLDER);
    text.replaceWith(...parts.map((part, index) => (index % 2 ? toNode(resolve(part, context)) : part)));
  }
  return body.innerHTML;
}

const toNode = (value: unknown): Node | string => (value instanceof Element ? value : textOf(value));

/** Without any markup; pictures have no text. */
const textOf = (value: unknown): string =>
  value instanceof Element ? '' : decodeHTML(sanitize(String(value ?? ''), 'flat'));

function resolve(path: string, context: PersonalizationContext): unknown {
  const names = path.trim().split('.');
  if (names.length === 3 && names[2]?.startsWith('avatar')) return ownPicture(names[2]);
  let value: unknown = context;
  for (const name of names) {
    if (typeof value !== 'object' || value === null || !Object.hasOwn(value, name)) return '';
    value = (value as Record<string, unknown>)[name];
  }
  return value;
}

function ownPicture(name: string): Element | string {
  const user = AuthMgr.getUser();
  const size = Number.parseInt(name.split('avatar-')[1] ?? '', 10);
  return user ? getUserPic(user, size || undefined) : '';
}

function pick(record: object | null, fields: string[]): Record<string, unknown> {
  const entries = Object.entries(record ?? {});
  return Object.fromEntries(entries.filter(([name, value]) => value && fields.includes(name)));
}
