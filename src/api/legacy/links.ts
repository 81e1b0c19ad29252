import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { reach } from '@/core/registry';
import type { LinkDescription } from '../links';
import { type ApiResult, call, rejected, withQuery } from './call';

type Params = Record<string, unknown>;

interface LinkOptions {
  /** Used instead of the public area's; false removes every token from the address. */
  token?: string | false | null;
  /** The params of the call. */
  options?: Params;
}

const isAddress = (text: string) => /^[a-z][a-z\d+.-]*:\/\//i.test(text);

/** Sends the request that a link of the platform describes. */
export function followLink<Reply = unknown>(
  link?: LinkDescription | null,
  linkOptions?: LinkOptions | null,
): ApiResult<Reply> {
  if (!link?.href) return rejected();
  const { token, options } = linkOptions ?? {};
  const method = (link.method ??= 'GET');
  const params: Params = {};
  const decided = token ?? (reach('we.authMgr').hasUser() ? false : App.publicAreaToken);
  let address = link.href.replace(/^\//, '');
  if (decided !== undefined) address = withoutToken(address);
  if (decided && method === 'GET') params.token = decided;
  else if (decided) address = withQuery(address, `token=${encodeURIComponent(decided)}`);
  address = address.replace(/\?$/, '');
  const target = isAddress(address)
    ? { baseURL: '', apiPath: '', absoluteURL: true }
    : { apiPath: address.startsWith('api') ? '' : 'api/' };
  return call(address, { ...params, ...options, skipToken: true }, { ...target, type: method });
}

/** Drops the query parameter `token` and leaves all others as they are written. */
function withoutToken(address: string): string {
  const [path = '', query] = address.split(/\?(.*)/s);
  const kept = query?.split('&').filter((pair) => pair.split('=')[0] !== 'token');
  return withQuery(path, kept?.join('&') ?? '');
}

/** The address of a plugin's own page: its "frontend", or the "backoffice" for editors. */
export function getPluginLink(
  entity: { links?: Record<string, LinkDescription> } | null | undefined,
  kind?: string | null,
  deepLink?: string | null,
): string | null {
  const href = entity?.links?.[`${kind || 'frontend'}_forward`]?.href;
  if (!href) return null;
  const address = new URL(href, App.system.baseURL);
  if (!reach('we.authMgr').hasUser() && App.publicAreaToken)
    address.searchParams.set('token', App.publicAreaToken);
  address.searchParams.set('locale', i18n.getClientLanguage()?.locale ?? 'en_US');
  if (deepLink) address.searchParams.set('link', deepLink);
  return address.href;
}

/** Whether the session may search for people; known once a session has been applied. */
export const search = { available: false };
