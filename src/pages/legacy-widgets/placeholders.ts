/*
 * Replaces marks in a text with facts about the reader. getPersonalVariables gathers the permitted
 * fields of branch and user, and fillPlaceholders looks up the dotted path of each mark in them.
 * Pictures are the exception: they are made from the signed-in user, not from the variables passed
 * in.
 */
import { AuthMgr } from '@/auth/session/AuthMgr';
import { getUserPic } from '@/core/ui/people';
import { sanitize } from '@/core/util/html';

/** What editors may let widgets say about the reader: `{{branch.name}}`, `{{user.profile.firstName}}`. */
export interface PersonalVariables {
  branch?: Record<string, unknown>;
  user?: Record<string, unknown> & { groupIDs?: string[] };
}

const BRANCH_FIELDS = ['colors', 'image', 'name', 'profilefields', 'slug'];
const USER_FIELDS = ['externalID', 'id', 'profile', 'tags', 'groupIDs'];

export function getPersonalVariables(): PersonalVariables {
  return {
    branch: pick(AuthMgr.getBranch(true), BRANCH_FIELDS),
    user: pick(AuthMgr.getUser(), USER_FIELDS),
  };
}

/** Fills the marks of a text; what is not known becomes empty. */
export function fillPlaceholders<Text extends string | null>(text: Text, variables: PersonalVariables): Text {
  // A function as replacement keeps a `$&` within a value from being read as a pattern.
  return text?.replace(/\{\{([^{]+?)\}\}/g, (_, path: string) => resolve(path.trim(), variables)) as Text;
}

function resolve(path: string, variables: PersonalVariables): string {
  let value: unknown = variables;
  for (const [position, name] of path.split('.').entries()) {
    // In `user.profile.avatar-80` the third name ends the walk before any lookup and asks for size
    // 80; a plain `avatar` leaves the size undefined.
    if (position === 2 && name.includes('avatar')) return ownPicture(name);
    // Only own properties count, so `user.constructor` yields an empty text.
    if (typeof value !== 'object' || value === null || !Object.hasOwn(value, name)) return '';
    value = (value as Record<string, unknown>)[name];
  }
  // The mark may stand inside an attribute of the widget's markup.
  return typeof value === 'object' ? '' : sanitize(String(value), 'flat').replaceAll('"', '&quot;');
}

function ownPicture(name: string): string {
  const size = Number.parseInt(name.split('avatar-')[1] ?? '', 10);
  return getUserPic(AuthMgr.getUser(), size || undefined).outerHTML;
}

function pick(record: object | null, fields: string[]): Record<string, unknown> {
  const entries = Object.entries(record ?? {});
  return Object.fromEntries(entries.filter(([name, value]) => value && fields.includes(name)));
}
