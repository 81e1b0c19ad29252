/*
 * Reads and changes integrations and their features below one path prefix. The methods pick verb,
 * endpoint and body; the inherited verb methods then lead to the override of `call`, which adds
 * the version header before the base class sends.
 */
import { segment } from '../path';
import type { ServiceCallOptions } from './api-service';
import { RestApiBase } from './rest-api-base';

/** The tenant's integrations and what they are used for, for administrators. */
export class IntegrationsAdminApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/branch/integrations' });
  }

  override call<Reply = unknown>(options: ServiceCallOptions & { method: string }): Promise<Reply> {
    // Set after the spread, so this header takes the place of any headers in the options. A repeat
    // starts at this override again and gets the same one.
    return super.call({ ...options, headers: { 'Accept-Version': '2.0' } });
  }

  getAvailableIntegrations(signal?: AbortSignal) {
    return this.get({ endpoint: '/types', signal });
  }

  getAvailableFeatures(type: string, signal?: AbortSignal) {
    return this.get({ endpoint: `/types/${segment(type)}/features`, signal });
  }

  getConnectedIntegrations(signal?: AbortSignal) {
    // The slash stays in the address, which ends in `/integrations/`.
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
    // The request builder attaches a body to POST, PUT and PATCH only, so the path has to say what
    // is removed.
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
