import { RestApiBase } from '@/api/service/rest-api-base';

export class NotificationsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/notifications' });
  }

  /** `pushChannel` names the channel on which this user's devices receive pushes. */
  discover(): Promise<{ pushChannel?: string }> {
    return this.get({ endpoint: '/discover' });
  }
}
