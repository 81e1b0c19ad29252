import { type AppClient, appClient } from './app-client';
import { FetchClient } from './fetch-client';
import { bindResource, type Resource } from './resource';
import { resources } from './resources';

type Resources = Resource<typeof resources>;

/** The typed client: `client.posts.get(id)` instead of a path. */
export class ApiClient extends (FetchClient as new (baseURL: string) => FetchClient & Resources) {
  constructor(baseURL: string) {
    super(baseURL);
    Object.assign(this, bindResource(this, resources));
  }
}

/**
 * The app's own instance: its requests carry the session, its failures go to the error manager first. Start-up
 * replaces its address before the app controller starts.
 */
export const AppApiClient: AppClient & Resources = Object.assign(
  appClient,
  bindResource(appClient, resources),
);
