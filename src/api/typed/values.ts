/** Values that travel in the typed client's records. */

export const ApprovalState = {
  pending: 'pending',
  approved: 'approved',
  rejected: 'rejected',
  cancelled: 'cancelled',
  outdated: 'outdated',
} as const;
export type ApprovalState = (typeof ApprovalState)[keyof typeof ApprovalState];

export const ApprovalPriority = { urgent: 'urgent', normal: 'normal' } as const;
export type ApprovalPriority = (typeof ApprovalPriority)[keyof typeof ApprovalPriority];

/** What kind of content is under approval. */
export const ApprovalSourceType = { post: 'POST', unknown: 'UNKNOWN' } as const;
export type ApprovalSourceType = (typeof ApprovalSourceType)[keyof typeof ApprovalSourceType];

const USER_RIGHTS = [
  'ACCESS_ADMIN',
  'ACCESS_ADMIN_ANALYTICS',
  'ACCESS_ADMIN_COMMENTS',
  'ACCESS_ADMIN_DASHBOARD',
  'ACCESS_TOLVANE_EXTERNAL_CONTENTS',
  'ACCESS_ADMIN_GROUPS',
  'ACCESS_ADMIN_MENU',
  'ACCESS_ADMIN_SETTINGS',
  'ACCESS_ADMIN_USERS',
  'ACCESS_TOLVANE_CONTENTS',
  'ACCESS_TOLVANE_EMAIL',
  'ACCESS_TOLVANE_EMAIL_MODERN',
  'CREATE_GROUP',
  'CREATE_INSTALLATION',
  'CREATE_USER',
  'MANAGE_SPACE',
  'SEARCH',
] as const;

/** What a person may do everywhere; each right is sent under its own name. */
export type UserRight = (typeof USER_RIGHTS)[number];
export const UserRight = Object.fromEntries(USER_RIGHTS.map((right) => [right, right])) as {
  readonly [Right in UserRight]: Right;
};

/** How people may hear of a new short video. */
export const ShortsNotificationChannel = { email: 'email', push: 'push' } as const;
export type ShortsNotificationChannel =
  (typeof ShortsNotificationChannel)[keyof typeof ShortsNotificationChannel];

/** What a channel's list of shorts rights may hold. */
export const ShortsRight = { contribute: 'CONTRIBUTE' } as const;
export type ShortsRight = (typeof ShortsRight)[keyof typeof ShortsRight];
