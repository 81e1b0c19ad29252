import { objectId } from '../ids';
import type { ChannelLine } from './channels';

const ACTIONS = ['commenting', 'liking', 'acknowledging', 'sharing', 'internalSharing', 'externalSharing'];

const allowed = Object.fromEntries(ACTIONS.map((action) => [`${action}Allowed`, true]));

/** What editors can decide in every channel, and what holds when they do not. */
const COMMON = {
  ...allowed,
  highlightingAllowed: true,
  commentingEnabledDefault: true,
  likingEnabledDefault: true,
  internalSharingEnabledDefault: true,
  published: '2026-03-02T08:00:00.000Z',
  notificationChannelsAllowed: ['push', 'email'],
  notificationChannelsDefault: [] as string[],
  approvalRequired: false,
  approvers: { userIds: [] as string[], groupIds: [] as string[] },
};

/** What single channels do otherwise, by key. */
const SPECIAL: Record<
  string,
  Partial<Omit<typeof COMMON, 'published'>> & { published?: null; visibleInPublicArea?: true }
> = {
  company: { notificationChannelsDefault: ['push'], visibleInPublicArea: true },
  workshop: { notificationChannelsAllowed: ['push'] },
  // Nobody reads it yet.
  pictures: { published: null },
  // The works council looks over every text about people, and so does the editor whom it asks.
  people: {
    approvalRequired: true,
    approvers: { userIds: [objectId('user', 19), objectId('user', 2)], groupIds: [] },
  },
};

/** The settings of a channel, as its editors get to know them. */
export const channelSettings = ({ key, contentType }: ChannelLine) => ({
  type: contentType,
  ...COMMON,
  ...SPECIAL[key],
});
