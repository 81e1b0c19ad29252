/*
 * Reads the schema of the profile fields with a GET on the bare path prefix, without a trailing
 * slash.
 */
import type { ProfileFieldSchema } from '@/auth/session/types';
import { RestApiBase } from './rest-api-base';

/** How the tenant has defined the profiles. */
export class ProfileFieldsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/branch/profilefields' });
  }

  getProfileFields(signal?: AbortSignal): Promise<{ schema: ProfileFieldSchema }> {
    return this.get({ signal });
  }
}
