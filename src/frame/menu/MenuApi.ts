/*
 * Fetches the root menu, single menu nodes and the data of news pages below one path prefix. Each
 * request goes through the overridden get, which adds the platform to the query.
 */
import { segment } from '@/api/path';
import type { ServiceCallOptions } from '@/api/service/api-service';
import type { QueryParams } from '@/api/service/request-builder';
import { RestApiBase } from '@/api/service/rest-api-base';
import type { RootMenu } from '@/auth/session/types';
import { App } from '@/core/app';
import type { MenuNodeRecord } from './MenuItem';

/** The menu of the signed-in user; the platform answers only with what the user may open. */
export class MenuApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/menu' });
  }

  override get<Reply>(options: ServiceCallOptions = {}): Promise<Reply> {
    // The caller's parameters are spread last, so a platform given there replaces the default.
    // Without any, the spread of undefined adds nothing and only the platform is sent.
    return super.get({ ...options, queryParams: { platform: App.platform, ...options.queryParams } });
  }

  getRootMenuItem(signal?: AbortSignal, silentFail?: boolean): Promise<RootMenu> {
    return this.get({ signal, silentFail });
  }

  getMenuItem(id: string, signal?: AbortSignal, silentFail?: boolean): Promise<MenuNodeRecord> {
    return this.get({ endpoint: `/${segment(id)}`, signal, silentFail });
  }

  getNewsPageDashboard<Dashboard>(
    id: string,
    queryParams?: QueryParams,
    signal?: AbortSignal,
  ): Promise<Dashboard> {
    return this.get({ endpoint: `/${segment(id)}/dashboard`, queryParams, signal });
  }

  getNewsPages<Pages>(query: string, params?: QueryParams): Promise<Pages> {
    // A query key inside params would replace the first argument, since params is spread after it.
    return this.get({ endpoint: '/restrictedPluginID/news', queryParams: { query, ...params } });
  }
}
