import { generateDescription, prepareSearchRequest } from './search';

/** A film that the picker offers. */
export interface Ms365Video {
  id: string;
  name: string;
  /** The folder it lies in. */
  description?: string;
  lastModifiedDateTime?: string;
  /** Bytes. */
  size: number;
  driveId: string;
  /** Its address at the service. */
  url: string;
}

interface DriveItem {
  '@odata.type'?: string;
  id: string;
  name: string;
  webUrl: string;
  lastModifiedDateTime?: string;
  size: number;
  parentReference: { driveId: string };
}

interface SearchReply {
  value?: Array<{ hitsContainers?: Array<{ hits?: Array<{ hitId: string; resource: DriveItem }> }> }>;
}

/** Where Microsoft 365 keeps its films. A national cloud has an address of its own. */
const GRAPH = new URL(import.meta.env.VITE_GRAPH_ENDPOINT ?? 'https://graph.microsoft.com/v1.0');
const MAX_ATTEMPTS = 10;
const BUSY = [429, 500, 502, 503, 504, 507, 509];
const DEFAULT_WAIT = 2000;
const RECENT = '/me/drive/recent?$orderBy=lastModifiedDateTime desc&$top=100';
const FILM = /\.(?:mp4|mov)$/;
const DRIVE_ITEM = '#microsoft.graph.driveItem';

/** Only an address of the service itself may ever see the user's token. */
export function isMs365Url(address = ''): boolean {
  // What is appended to a film's address would fall into a query, and the token be spent on another action.
  if (!URL.canParse(address) || /[?#]/.test(address)) return false;
  const { protocol, host } = new URL(address);
  return protocol === 'https:' && host === GRAPH.host;
}

/** Films in the user's Microsoft 365 storage. */
export const Ms365VideoService = {
  /** The films that the user has had to do with lately. */
  async getDefaultVideos(token: string): Promise<Ms365Video[]> {
    const { value } = await Ms365VideoService.fetchAndRetryIfNecessary<{ value: DriveItem[] }>(
      GRAPH + RECENT,
      token,
    );
    return value.filter(({ name }) => FILM.test(name)).map(toVideo);
  },

  /** Films by their name, or by an address that somebody has shared. */
  async listVideos(token: string, text: string): Promise<Ms365Video[]> {
    const { value } = await Ms365VideoService.fetchAndRetryIfNecessary<SearchReply>(
      `${GRAPH}/search/query`,
      token,
      'POST',
      prepareSearchRequest(text),
    );
    const hits = value?.[0]?.hitsContainers?.[0]?.hits ?? [];
    const distinct = hits.filter(
      ({ hitId }, index) => hits.findIndex((other) => other.hitId === hitId) === index,
    );
    return distinct
      .filter(({ resource }) => resource['@odata.type'] === DRIVE_ITEM)
      .map(({ resource }) => toVideo(resource));
  },

  /** Answers the address of a player that can be embedded. */
  async getStreamPlayerUrl(url: string, token: string): Promise<string> {
    const { getUrl } = await Ms365VideoService.fetchAndRetryIfNecessary<{ getUrl: string }>(
      `${url}/preview`,
      token,
      'POST',
    );
    return getUrl;
  },

  /** Waits as long as the service asks for when it is busy. */
  async fetchAndRetryIfNecessary<Reply>(
    url: string,
    token: string,
    method = 'GET',
    body?: string,
  ): Promise<Reply> {
    const headers = { authorization: `Bearer ${token}`, ...(body && { 'Content-Type': 'application/json' }) };
    for (let attempt = 1; attempt <= MAX_ATTEMPTS; attempt++) {
      const reply = await fetch(url, { method, headers, body });
      if (reply.ok) return reply.json() as Promise<Reply>;
      if (!BUSY.includes(reply.status)) {
        throw new Error(`Request failed with status ${reply.status} and message ${reply.statusText}`);
      }
      await Ms365VideoService.sleep(Number(reply.headers.get('retry-after')) * 1000 || DEFAULT_WAIT);
    }
    throw new Error('Max retries reached. Unable to fetch data.');
  },

  sleep: (time: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, time)),
};

function toVideo({ id, name, webUrl, lastModifiedDateTime, size, parentReference }: DriveItem): Ms365Video {
  const { driveId } = parentReference;
  const url = `${GRAPH}/drives/${driveId}/items/${id}`;
  return { id, name, description: generateDescription(webUrl), lastModifiedDateTime, size, driveId, url };
}
