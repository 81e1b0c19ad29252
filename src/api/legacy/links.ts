import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { reach } from '@/core/registry';
import type { LinkDescription } from '../links';
import { type ApiResult, call, rejected, resolvedWith, withQuery } from './call';
import { send } from './operations/send';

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

/** Form data with the kind of its content, which travels in a header. */
type Upload = FormData & { type?: string };

export function uploadImage(data?: Upload | null, raw?: boolean): ApiResult {
  if (!data) return rejected();
  data.type ??= 'simple';
  const meta = { imageType: data.type, fileName: fileNameIn(data, 'image') };
  return call('images', data, { type: 'POST', apiPath: 'upload/', headers: raw ? mediaMeta(meta) : {} });
}

/** With `raw` the payload is what is sent; otherwise it describes the data and travels beside it. */
export function uploadMedia(
  data?: Upload | null,
  raw?: boolean,
  payload?: Upload | Params | null,
): ApiResult {
  const upload = raw ? (payload as Upload | null | undefined) : data;
  if (!upload) return rejected();
  if (raw) {
    const meta = { type: upload.type, fileName: fileNameIn(upload, 'file') };
    return call('media', upload, { type: 'POST', headers: mediaMeta(meta) });
  }
  const description = JSON.stringify({ ...payload, type: payload?.type || 'raw' });
  upload.append('metadata', new Blob([description], { type: 'application/json' }));
  return call('media', upload, { type: 'POST' });
}

function fileNameIn(data: Upload, field: string): string | undefined {
  const file = data.get(field);
  return (file instanceof File && file.name) || data.type || undefined;
}

/** Headers hold no characters beyond Latin: the JSON writes them, such as those of a Greek name, as escapes. */
function mediaMeta(meta: Params): Record<string, string> {
  const escaped = (character: string) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`;
  return { 'Corvantel-Media-Meta': JSON.stringify(meta).replace(/[\u0080-\uffff]/g, escaped) };
}

interface SearchQuery {
  query?: string;
  offset?: number;
  limit?: number;
  groupID?: string;
  status?: string;
  extended?: boolean;
  sourceType?: string;
  filter?: string;
  sections?: string;
  /** Asks the general endpoint although the session names a link of its own. */
  skipLink?: boolean;
}

const GET = () => ({ type: 'GET' });
const nothing = () => resolvedWith(null);

const page = ({ query, offset, limit }: SearchQuery) => ({
  query,
  offset: offset || undefined,
  limit: limit || undefined,
});
const people = (query: SearchQuery) => ({
  ...page(query),
  groupID: query.groupID,
  status: query.status,
  extended: query.extended === true,
  sourceType: query.sourceType,
});

export const search = {
  /** Whether the session may search for people; known once a session has been applied. */
  available: false,

  posts: (query: SearchQuery = {}): ApiResult => call('posts', page(query), GET()),

  installations: (query: SearchQuery = {}): ApiResult => call('installations', page(query), GET()),

  users(query?: SearchQuery | null): ApiResult {
    if (!search.available || !query?.query) return nothing();
    const params = { ...people(query), filter: query.filter };
    const link = query.skipLink ? undefined : reach('we.authMgr').getUserSearchLink();
    return link?.href ? followLink(link, { options: params }) : call('users', params, GET());
  },

  spaces(query?: SearchQuery | null): ApiResult {
    if (!query?.query) return nothing();
    const { limit, offset, sections } = query;
    return call('spaces', { limit, offset, query: query.query, sections }, GET());
  },

  installationUsers(installationId?: string | null, query?: SearchQuery | null): ApiResult {
    if (!search.available || !installationId || !query?.query) return nothing();
    return send('GET installations/{id}/users', 'params')(installationId, people(query));
  },
};
