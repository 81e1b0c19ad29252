/*
 * Sends events about the use of notifications to the API, provided that the branch has a tracking
 * link. The exported functions fix the event's name and source and go through track, which logs a
 * failed request and does not pass it on.
 */
import { RestApiBase } from '@/api/service/rest-api-base';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { getLogger } from '@/core/logger';

const logger = getLogger('TrackingApi');
const events = new RestApiBase({ pathPrefix: '/api/notifications/events' });

/** Tells the companies that want to know. Never fails: it shall not get into anybody's way. */
async function track(name: string, payload: Record<string, string>): Promise<void> {
  // Stands before the log line, so without the link the event is neither logged nor sent.
  if (!AuthMgr.getBranch()?.links?.tracking) return;
  logger.debug(`Publish tracking event '${name}' ${JSON.stringify(payload)}`);
  try {
    await events.post({ body: { name, payload }, silentFail: true });
  } catch (error) {
    // Anything can be thrown, even null, hence the careful access to the message.
    logger.error(`Unable to publish tracking event '${name}' ${(error as Error | null)?.message}`);
  }
}

export const trackInboxViewed = (source: 'Desktop Notification Center' | 'Mobile Notification Center') =>
  track('viewed notification center', { source });

interface SettingChange {
  notificationContent: string;
  notificationType: string;
  notificationSettingStatus: 'enabled' | 'disabled';
}

export const trackSettingChange = (change: SettingChange) =>
  track('notification settings updated', { source: 'user menu settings', ...change });
