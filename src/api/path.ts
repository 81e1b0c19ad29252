/**
 * An id as one segment of a path. Whatever it holds, it cannot add segments, a query or a fragment: an address
 * or a widget's settings may have brought it here.
 */
export function segment(id: string | number): string {
  const text = String(id);
  if (text === '.' || text === '..') throw new TypeError(`"${text}" cannot be part of a path.`);
  return encodeURIComponent(text);
}

/** Puts ids into the marks of a template such as "/api/groups/{id}/users/{userId}", in their order. */
export function fillPath(template: string, ids: ReadonlyArray<string | number>): string {
  let position = 0;
  return template.replace(/\{[^}]*\}/g, () => segment(ids[position++] ?? ''));
}
