/*
 * Sends the requests that create, find, read, change and remove installations of a single plugin,
 * whose id is fixed when the object is built. Creating and listing add that id to the request
 * themselves; reading, changing and removing go by the installation's id alone. The plain listing
 * and those by space end in one private method, while the filtered search asks another endpoint
 * with differently spelled parameters.
 */
import { fillPath } from '@/api/path';
import { RestApiBase } from '@/api/service/rest-api-base';
import type { Installation } from '@/auth/session/types';

interface InstallationFilter {
  query?: string;
  spaceIds?: string[];
  status?: string;
  orderBy?: string;
}

interface Paging {
  limit?: number;
  offset?: number;
}

export interface InstallationList {
  data: Installation[];
  total: number;
  offset?: number;
}

/** The installations of one plugin. */
export class PluginInstallationsApi extends RestApiBase {
  constructor(readonly pluginId: string) {
    super();
  }

  createInstallation(installation: object, spaceId: string, signal?: AbortSignal): Promise<Installation> {
    const endpoint = fillPath('/api/spaces/{id}/installations', [spaceId]);
    // The plugin's id comes after the spread, so a pluginID inside the given object cannot replace
    // it.
    return this.post({ endpoint, body: { ...installation, pluginID: this.pluginId }, signal });
  }

  findInstallations(
    { spaceIds, ...filter }: InstallationFilter,
    paging?: { limit?: number; cursor?: string },
    signal?: AbortSignal,
  ): Promise<InstallationList> {
    // The ids travel as one text: ['a', 'b'] becomes 'a,b'. Without spaceIds the value is
    // undefined.
    const queryParams = { ...filter, ...paging, pluginIds: this.pluginId, spaceIds: spaceIds?.join() };
    return this.get({ endpoint: '/api/branch/installations', queryParams, signal });
  }

  getInstallation(id: string, signal?: AbortSignal): Promise<Installation> {
    return this.get({ endpoint: fillPath('/api/installations/{id}', [id]), signal });
  }

  getInstallations(query?: string, paging?: Paging, signal?: AbortSignal): Promise<InstallationList> {
    return this.#getAdministrated({ query, ...paging }, signal);
  }

  getInstallationsOfSpace(spaceId: string, paging?: Paging, signal?: AbortSignal): Promise<InstallationList> {
    return this.getInstallationsOfSpaces([spaceId], paging, signal);
  }

  getInstallationsOfSpaces(
    spaceIds: string[],
    paging?: Paging,
    signal?: AbortSignal,
  ): Promise<InstallationList> {
    // An empty list becomes an empty text here, not a missing value.
    return this.#getAdministrated({ spaceIDs: spaceIds.join(), ...paging }, signal);
  }

  updateInstallation(
    id: string,
    body: object,
    signal?: AbortSignal,
    disableDefaultErrorHandling?: boolean,
  ): Promise<Installation> {
    const endpoint = fillPath('/api/installations/{id}', [id]);
    return this.post({ endpoint, body, signal, disableDefaultErrorHandling });
  }

  deleteInstallation(id: string, signal?: AbortSignal): Promise<unknown> {
    return this.delete({ endpoint: fillPath('/api/installations/{id}', [id]), signal });
  }

  #getAdministrated(query: object, signal?: AbortSignal): Promise<InstallationList> {
    // Unlike in createInstallation the spread comes last, so a pluginID in the query would win;
    // the callers name only query, spaceIDs and the paging.
    const queryParams = { pluginID: this.pluginId, ...query };
    return this.get({ endpoint: '/api/installations/administrated', queryParams, signal });
  }
}
