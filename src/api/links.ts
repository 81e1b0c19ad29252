import { type ApiResult, call, JSON_BODY, rejected } from './legacy/call';

/** How a record of the platform describes one of its actions. */
export interface LinkDescription {
  /** Absolute: the request goes to the link's own origin. */
  href: string;
  method?: string | null;
  contentType?: string | null;
  parameters?: Record<string, LinkParameter> | Array<LinkParameter & { id: string }>;
}

export interface LinkParameter {
  /** Sent unless the caller gives another value. */
  value?: unknown;
  /** The values that the platform accepts. */
  enum?: unknown[];
}

interface LinkedRecord {
  links?: Record<string, LinkDescription>;
  sessionID?: string;
  [field: string]: unknown;
}

export type Entity = object | null | undefined;
export type Params = Record<string, unknown>;

const linksOf = (entity: Entity) => (entity as LinkedRecord | null | undefined)?.links;

/** One action of a record. */
export class HypermediaLink {
  readonly sessionID?: string;

  constructor(
    readonly entityRef: string | undefined,
    readonly action: string,
    readonly data: LinkDescription,
    readonly entity?: object,
  ) {
    this.sessionID = (entity as LinkedRecord | undefined)?.sessionID;
  }

  hasParam(name: string): boolean {
    return Object.hasOwn(this.data.parameters ?? {}, name);
  }

  /** The allowed values by parameter, or null for an action without parameters. */
  getEnumsParams(): Record<string, unknown[]> | null {
    const { parameters } = this.data;
    if (!parameters) return null;
    const limited = Object.entries<LinkParameter>(parameters).filter(([, parameter]) => parameter.enum);
    return Object.fromEntries(limited.map(([name, parameter]) => [name, parameter.enum ?? []]));
  }

  /** Sends the action's request. Its defaults are written into the caller's params. */
  perform<Reply = unknown>(params: Params = {}): ApiResult<Reply> {
    const { href, method, contentType, parameters } = this.data;
    const declared: Array<[string, LinkParameter]> = Array.isArray(parameters)
      ? parameters.map((parameter) => [parameter.id, parameter])
      : Object.entries(parameters ?? {});
    for (const [name, { value }] of declared) if (!(name in params)) params[name] = value;
    if (this.sessionID) params.sessionID = this.sessionID;

    const address = parseUrl(href);
    if (!address) return rejected();
    const { scheme, host, path, query } = address;
    const methodPath = (path + (query && `?${query}`)).replace(/^\/+/, '');
    return call(methodPath, params, {
      apiPath: '',
      baseURL: `${scheme}://${host}`,
      type: method ?? 'GET',
      contentType: contentType ?? JSON_BODY,
    });
  }

  async performPromise<Reply = unknown>(params?: Params): Promise<Reply> {
    return this.perform<Reply>(params);
  }
}

const links = new Map<string, HypermediaLink>();
const keyOf = (ref: string, action: string) => `${ref}'_'${action}`;

/** The actions that the platform's records offer, followed by name. */
export const LinksStore = {
  /** Remembers the links of a record under its reference. */
  addLinksFromEntity(entity: Entity, key = 'ref'): HypermediaLink[] {
    const ref = (entity as LinkedRecord | null | undefined)?.[key] as string | undefined;
    const descriptions = linksOf(entity);
    if (!ref || !descriptions) return [];
    return Object.keys(descriptions)
      .sort()
      .map((action) => {
        const link = new HypermediaLink(ref, action, descriptions[action]!, entity!);
        links.set(keyOf(ref, action), link);
        return link;
      });
  },

  getLink: (ref: string, action: string): HypermediaLink | undefined => links.get(keyOf(ref, action)),

  getAction(entity: Entity, action: string): HypermediaLink | null {
    if (!LinksStore.hasAction(entity, action)) return null;
    return new HypermediaLink(undefined, action, linksOf(entity)![action]!);
  },

  hasAction: (entity: Entity, action: string): boolean =>
    Boolean(action) && Object.hasOwn(linksOf(entity) ?? {}, action),

  performAction: <Reply = unknown>(
    entity: Entity,
    action: string,
    params?: Params,
  ): ApiResult<Reply> | null => LinksStore.getAction(entity, action)?.perform<Reply>(params) ?? null,

  async performActionPromise<Reply = unknown>(
    entity: Entity,
    action: string,
    params?: Params,
  ): Promise<Reply> {
    const link = LinksStore.getAction(entity, action);
    if (!link) throw 'Link not found';
    return link.performPromise<Reply>(params);
  },
};

interface ParsedUrl {
  scheme: string;
  host: string;
  path: string;
  query: string;
  fragment: string;
  url: string;
}

/** The parts of an absolute address as they are written, or null for any other text. */
export function parseUrl(url: string): ParsedUrl | null {
  const parts = /^(?:([^:/?#]+):)?(?:\/\/([^/?#]*))?([^?#]*)(?:\?([^#]*))?(?:#(.*))?/s.exec(url);
  const [, scheme, host, path = '', query = '', fragment = ''] = parts ?? [];
  return scheme && host !== undefined ? { scheme, host, path, query, fragment, url } : null;
}
