import type { Localized } from '@/core/i18n';
import { segment } from '../path';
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
