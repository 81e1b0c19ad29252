import { segment } from '@/api/path';
import { RestApiBase } from '@/api/service/rest-api-base';

/** Texts and pictures come as a record with one entry; `firstContentValue` reads it. */
export type ContentMap<Value> = Record<string, Value> | null;

/** A character of a font, or the address of a picture. */
export interface NotificationIcon {
  type?: string;
  char?: string;
  fontFamily?: string;
  href?: string;
}

/** The times are ISO 8601 texts, which compare as they are. */
export interface NotificationEntry {
  id: string;
  createdAt: string;
  updatedAt: string;
  /** Absent while the entry is unread. */
  readAt?: string | null;
  content: {
    caption?: ContentMap<string>;
    text?: ContentMap<string>;
    source?: ContentMap<string>;
    icon?: ContentMap<NotificationIcon>;
    image?: ContentMap<NotificationIcon>;
    author?: { type?: string; id?: string } | null;
    link?: string | null;
  };
}

export interface InboxResponse {
  data?: NotificationEntry[];
  /** Leads to the next page; the last one has none. */
  cursor?: string | null;
  unseen?: number;
  /** What a "seen" receipt refers to. */
  newestId?: string;
}

export interface InboxQuery {
  orderBy?: 'created' | 'updated';
  limit?: number;
  cursor?: string | null;
}

export interface NotificationType {
  channels?: Record<string, { enabled?: boolean }>;
}

export interface NotificationSettings {
  types?: Record<string, NotificationType> | null;
}

const SETTINGS = 'application/vnd.corvantel.notifications.usersettings.v1+json';

export class NotificationsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/notifications' });
  }

  /** `pushChannel` names the channel on which this user's devices receive pushes. */
  discover(): Promise<{ pushChannel?: string }> {
    return this.get({ endpoint: '/discover' });
  }

  inbox(query: InboxQuery, silentFail?: boolean): Promise<InboxResponse> {
    return this.get({ endpoint: '/inbox', queryParams: { ...query }, silentFail });
  }

  markAsSeen(newestId: string): Promise<unknown> {
    return this.sendInboxReceipts({ type: 'seen', newestId });
  }

  sendInboxReceipts(body: object): Promise<unknown> {
    return this.post({ endpoint: '/inbox/receipts', body });
  }

  markAsRead(id: string): Promise<unknown> {
    return this.#sendReceipt(id, 'read');
  }

  markAsUnread(id: string): Promise<unknown> {
    return this.#sendReceipt(id, 'unread');
  }

  getSettings(): Promise<NotificationSettings> {
    return this.get({ endpoint: '/settings', headers: { Accept: SETTINGS } });
  }

  updateSettings(type: string, channel: string, enabled: boolean): Promise<unknown> {
    const endpoint = `/settings/types/${segment(type)}/channels/${segment(channel)}`;
    return this.put({ endpoint, body: { enabled } });
  }

  #sendReceipt(id: string, type: 'read' | 'unread'): Promise<unknown> {
    return this.post({ endpoint: `/inbox/${segment(id)}/receipts`, body: { type } });
  }
}

export const notificationsApi = new NotificationsApi();
