import { queryOptions } from '@tanstack/react-query';
import { RestApiBase } from '@/api/service/rest-api-base';

/** A front end that the platform serves on its own. */
interface MicroFrontendEntry {
  /** The address of its script, and after "#" the name of the global function that mounts it. */
  frontend: string;
  /** Where its own service answers. */
  backend: string;
}

class MicroFrontendsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/branch' });
  }

  discover = (signal?: AbortSignal) =>
    this.get<Record<string, MicroFrontendEntry | undefined>>({ endpoint: '/microfrontends', signal });
}

/** Asked once for the life of the page; after a failure the next visit asks again. */
export const microFrontendsQuery = queryOptions({
  queryKey: ['branch', 'microfrontends'],
  queryFn: ({ signal }) => new MicroFrontendsApi().discover(signal),
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: Number.POSITIVE_INFINITY,
  throwOnError: true,
});
