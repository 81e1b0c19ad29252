import type { Localized } from '@/core/i18n';
import { segment } from '../path';
import type { ServiceCallOptions } from './api-service';
import type { QueryParams } from './request-builder';
import { RestApiBase } from './rest-api-base';

/** A connection of the tenant to an outside system. */
export interface Integration {
  id: string;
  /** The outside system, such as an office suite. */
  target: string;
  title?: Localized<string>;
  imageUrl?: string;
  /** What the tenant uses it for. */
  features?: string[];
  /** Present when the user is connected. */
  credentials?: { accessToken: string; accessTokenExpiresAt?: string } | null;
}

/** The signed-in user's accounts at outside systems. */
export class IntegrationsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/integrations' });
  }

  /** Answers the address at which the user signs in to the outside system; it returns to `returnUrl`. */
  createLoginUrl(target: string, returnUrl: string, signal?: AbortSignal) {
    const endpoint = `/auth/${segment(target)}/authorizeUrl`;
    return this.get<string>({ endpoint, queryParams: { target, returnUrl }, signal });
  }

  getIntegrations(signal?: AbortSignal) {
    return this.get<{ data: Integration[] }>({ endpoint: '/', signal });
  }

  getUserAccountInfo(target: string, signal?: AbortSignal) {
    return this.get<{ email?: string }>({ endpoint: `/auth/${segment(target)}/me`, signal });
  }

  getIntegration(id: string, queryParams?: QueryParams, signal?: AbortSignal) {
    return this.get<Integration>({ endpoint: `/${segment(id)}`, queryParams, signal });
  }

  logout(id: string, signal?: AbortSignal) {
    return this.delete<null>({ endpoint: `/${segment(id)}/credentials`, signal });
  }
}

/** The tenant's integrations and what they are used for, for administrators. */
export class IntegrationsAdminApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/branch/integrations' });
  }

  override call<Reply = unknown>(options: ServiceCallOptions & { method: string }): Promise<Reply> {
    return super.call({ ...options, headers: { 'Accept-Version': '2.0' } });
  }

  getAvailableIntegrations(signal?: AbortSignal) {
    return this.get({ endpoint: '/types', signal });
  }

  getAvailableFeatures(type: string, signal?: AbortSignal) {
    return this.get({ endpoint: `/types/${segment(type)}/features`, signal });
  }

  getConnectedIntegrations(signal?: AbortSignal) {
    return this.get({ endpoint: '/', signal });
  }

  getConnectedIntegration(id: string, signal?: AbortSignal) {
    return this.get({ endpoint: `/${segment(id)}`, signal });
  }

  getActivatedFeatures(id: string, signal?: AbortSignal) {
    return this.get({ endpoint: `/${segment(id)}/features`, signal });
  }

  addIntegration(body: object, signal?: AbortSignal) {
    return this.post({ endpoint: '/', body, signal });
  }

  updateIntegration(id: string, body: object, signal?: AbortSignal) {
    return this.put({ endpoint: `/${segment(id)}`, body, signal });
  }

  removeIntegration(id: string, signal?: AbortSignal) {
    return this.delete({ endpoint: `/${segment(id)}`, signal });
  }

  getIntegrationAccessors(id: string, signal?: AbortSignal) {
    return this.get({ endpoint: `/${segment(id)}/accessors`, signal });
  }

  addFeature(id: string, body: object, signal?: AbortSignal) {
    return this.post({ endpoint: `/${segment(id)}/features`, body, signal });
  }

  removeFeature(id: string, feature: string, signal?: AbortSignal) {
    return this.delete({ endpoint: `/${segment(id)}/features/${segment(feature)}`, signal });
  }
}
