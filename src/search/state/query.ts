import { decode } from '@/core/util/url-parameters';

/** The text that the address of the results page asks for; null when it names none. It is encoded twice there. */
export function readQuery(search: string): string | null {
  const query = new URLSearchParams(search).get('q');
  return query === null ? null : decode(query);
}
