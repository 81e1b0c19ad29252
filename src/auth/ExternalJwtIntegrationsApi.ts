/*
 * Offers requests for the whole collection and for single integrations under one path prefix,
 * through one shared instance.
 */
import { segment } from '@/api/path';
import { RestApiBase } from '@/api/service/rest-api-base';

/** Outside integrations that work with JSON Web Tokens; outside scripts manage them through this service. */
export class ExternalJwtIntegrationsApi extends RestApiBase {
  static #instance?: ExternalJwtIntegrationsApi;

  /**
   * Creates the instance at the first call and returns the same one afterwards.
   */
  static getInstance(): ExternalJwtIntegrationsApi {
    return (ExternalJwtIntegrationsApi.#instance ??= new ExternalJwtIntegrationsApi());
  }

  constructor() {
    super({ pathPrefix: '/auth/external/jwt' });
  }

  /**
   * These are arrow functions in fields, so they keep their `this` when a script passes them on
   * detached. Without an `endpoint` a request concerns the whole collection.
   */
  getIntegrations = (signal?: AbortSignal) => this.get({ signal });
  createIntegration = (body: unknown, signal?: AbortSignal) => this.post({ body, signal });
  updateIntegrations = (body: unknown, signal?: AbortSignal) => this.put({ body, signal });
  clearIntegrations = (signal?: AbortSignal) => this.delete({ signal });
  getIntegration = (id: string, signal?: AbortSignal) => this.get({ endpoint: pathOf(id), signal });
  updateIntegration = (id: string, body: unknown, signal?: AbortSignal) =>
    this.put({ endpoint: pathOf(id), body, signal });
  deleteIntegration = (id: string, signal?: AbortSignal) => this.delete({ endpoint: pathOf(id), signal });
  /** An address that leads on to the integration. */
  createAccessUrl = (id: string) => this.createUrl(`${pathOf(id)}/redirect`);
}

/**
 * Stands below the class, which works because it is called only when a method runs, after the
 * module has loaded.
 */
const pathOf = (id: string) => `/${segment(id)}`;
