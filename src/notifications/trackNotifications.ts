import { RestApiBase } from '@/api/service/rest-api-base';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { getLogger } from '@/core/logger';

const NotificationTrackingEvent = {
  NotificationCenterViewed: 'viewed notification center',
  NotificationsSettingsUpdated: 'notification settings updated',
} as const;
type EventName = (typeof NotificationTrackingEvent)[keyof typeof NotificationTrackingEvent];

const logger = getLogger('TrackingApi');

class TrackingApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/notifications/events' });
  }

  /** Tells the companies that want to know. Never fails: it shall not get into anybody's way. */
  async trackEvent(name: EventName, payload: Record<string, string> = {}): Promise<void> {
    if (!AuthMgr.getBranch()?.links?.tracking) return;
    logger.debug(`Publish tracking event '${name}' ${JSON.stringify(payload)}`);
    try {
      await this.post({ body: { name, payload }, silentFail: true });
    } catch (error) {
      logger.error(`Unable to publish tracking event '${name}' ${(error as Error | null)?.message}`);
    }
  }
}

const notificationTrackingApi = new TrackingApi();

export const trackInboxViewed = (source: 'Desktop Notification Center' | 'Mobile Notification Center') =>
  notificationTrackingApi.trackEvent(NotificationTrackingEvent.NotificationCenterViewed, { source });

interface SettingChange {
  notificationContent: string;
  notificationType: string;
  notificationSettingStatus: 'enabled' | 'disabled';
}

export const trackSettingChange = (change: SettingChange) =>
  notificationTrackingApi.trackEvent(NotificationTrackingEvent.NotificationsSettingsUpdated, {
    source: 'user menu settings',
    ...change,
  });
