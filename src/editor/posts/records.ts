import type { ChannelContentType, ChannelRecord, PostRecord, PostSwitches } from '@/news/model/records';
import type { PageInstallation } from '@/pages/content-page/records';

export type NotificationChannel = 'push' | 'email';

/** What a channel decides for its posts, beside what readers see of it. */
export interface EditedChannel extends ChannelRecord {
  type?: string;
  published?: string | null;
  visibleInPublicArea?: boolean;
  notificationChannelsAllowed?: NotificationChannel[];
  notificationChannelsDefault?: NotificationChannel[];
  approvalRequired?: boolean;
  /** Those who publish what others have written. */
  approvers?: { userIds?: string[]; groupIds?: string[] };
}

export interface EditedPost extends PostRecord {
  channel?: EditedChannel | null;
}

export interface EditedPage extends PageInstallation {
  updated?: string;
}

/** Everything that is known of what is edited: as it was opened, or as the platform has it by now. */
export interface EditedRecords {
  /** Absent for a new post. */
  _postID?: string;
  _postData?: EditedPost | null;
  _postType?: ChannelContentType;
  _channelID?: string;
  _channelData?: EditedChannel | null;
  _menuItemID?: string;
  _installationID?: string;
  _installationData?: EditedPage | null;
}

/** A post with its channel, in which the channel's defaults fill what the post leaves open. */
export type PostSettings = EditedPost & PostSwitches;

/** How a save ends. What was refused was not sent. */
export type Ending = 'done' | 'refused' | 'failed';
