/*
 * Decides which notification switches the user gets, by matching a fixed table of rules with the
 * settings from the platform. findSections walks the table from top to bottom, so the table also
 * sets the order on the page. Plugins, flags and the email address are asked at each call, not
 * when the module loads.
 */
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import type { NotificationSettings } from '../NotificationsApi';

interface SectionRule {
  id: string;
  type: string;
  isOffered?: () => boolean;
  /** By default the section has a switch for pushes. */
  channels?: (listed: string[]) => string[];
}

export interface Section {
  id: string;
  type: string;
  switches: Array<{ channel: string; enabled: boolean }>;
}

const hasNews = () => Boolean(AuthMgr.hasPlugin('news'));

const SECTIONS: SectionRule[] = [
  {
    id: 'posts',
    type: 'post',
    isOffered: hasNews,
    // Goes by the address and not by the listed channels: an email channel that is not listed
    // still gets a switch, which is off.
    channels: () => (AuthMgr.hasEmailAddress() ? ['push', 'email'] : ['push']),
  },
  { id: 'comments', type: 'comment', isOffered: () => hasNews() && !FlagMgr.has('NO_COMMENT_NOTIFICATIONS') },
  {
    id: 'mentions',
    type: 'mentioned',
    isOffered: () => FlagMgr.hasOne(['MENTIONS_POC', 'AT_MENTIONS_FOR_NEWS']),
  },
  { id: 'chat', type: 'message', isOffered: () => Boolean(AuthMgr.hasPlugin('chat')) },
  { id: 'payroll', type: 'mergedev.payroll', isOffered: () => FlagMgr.has('MERGE_DEV_INTEGRATION') },
  {
    id: 'timeoff',
    type: 'mergedev.timeoff',
    isOffered: () => FlagMgr.has('MERGE_DEV_INTEGRATION_EXPERIMENTS'),
  },
  { id: 'broadcast', type: 'broadcast.message', channels: (listed) => listed },
];

/** What the user can set. The platform lists the types that the company uses. */
export function findSections({ types }: NotificationSettings): Section[] {
  return SECTIONS.flatMap(({ id, type, isOffered, channels = () => ['push'] }) => {
    const record = types?.[type];
    // A rule without isOffered gives undefined here, not false, and is kept. The empty array
    // vanishes in flatMap, so types of null lead to no sections.
    if (!record || isOffered?.() === false) return [];
    const listed = record.channels ?? {};
    // Broadcasts take the channels as listed: sms on and email off give two switches in that
    // order. A rule without channels gives push alone, whatever is listed.
    const switches = channels(Object.keys(listed)).map((channel) => ({
      channel,
      enabled: listed[channel]?.enabled === true,
    }));
    return { id, type, switches };
  });
}
