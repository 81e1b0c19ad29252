import type { EditedChannel, NotificationChannel, PostSettings } from '../records';
import type { Sharing } from './sharing';

type AllowedField = Extract<keyof PostSettings, `${string}Allowed`>;
type EnabledField = Extract<keyof PostSettings, `${string}Enabled`> | 'highlighted';

export interface PostOption<Key extends string = string> {
  key: Key;
  /** Whether the channel lets editors decide. */
  allowed: AllowedField;
  field: EnabledField;
  /** The channel's setting for posts that say nothing. */
  byDefault: string;
  label: string;
  description: string;
}

type SwitchKey = 'comments' | 'likes' | 'acknowledgement' | 'highlighting' | 'internalSharing';
export type SharingKey = 'sharing' | 'externalSharing';

/** What editors have chosen. An entry is there once its switch is. */
export interface Settings
  extends Partial<Record<SwitchKey, { enabled: boolean }>>,
    Partial<Record<SharingKey, Sharing>> {
  notifications?: Partial<Record<NotificationChannel, boolean>>;
}

const TEXTS = 'editor.toolbar';

const option = <Key extends string>(
  key: Key,
  action: string,
  more: Partial<Omit<PostOption, 'key'>> = {},
): PostOption<Key> => ({
  key,
  allowed: `${action}Allowed` as AllowedField,
  field: `${action}Enabled` as EnabledField,
  byDefault: `${action}EnabledDefault`,
  label: `${TEXTS}.${key}.title`,
  description: `${TEXTS}.${key}.description`,
  ...more,
});

/** In the order in which they are shown. */
export const OPTIONS = [
  option('comments', 'commenting'),
  option('likes', 'liking'),
  option('acknowledgement', 'acknowledging'),
  option('highlighting', 'highlighting', { field: 'highlighted' }),
];

export const INTERNAL_SHARING = option('internalSharing', 'internalSharing', {
  label: `${TEXTS}.sharing.internal`,
  description: `${TEXTS}.sharing.internal.description`,
});

/** Sharing outside the company. The newer form takes the place of the older one. */
export const OLDER_SHARING = option('sharing', 'sharing');
export const SOCIAL_SHARING = option('externalSharing', 'externalSharing', {
  label: `${TEXTS}.sharing.social-media`,
  description: 'channels.editor.social-sharing.tooltip',
});

const ALL = [...OPTIONS, INTERNAL_SHARING, OLDER_SHARING, SOCIAL_SHARING];
export const SWITCHES = ALL.map(({ field }) => field);

export const NOTIFICATION_CHANNELS: NotificationChannel[] = ['push', 'email'];

/** Fills what a post leaves open with what its channel says. */
export function applyDefaults(post: PostSettings, channel?: EditedChannel | null): PostSettings {
  const filled: Record<string, unknown> = { ...post };
  const fill = (field: string, channelField: string) => {
    if (!filled[field] && filled[field] !== false) filled[field] = channel?.[channelField];
  };
  for (const { allowed, field, byDefault } of ALL) {
    fill(allowed, allowed);
    fill(field, byDefault);
  }
  return filled as unknown as PostSettings;
}

/** Missing is off. */
export const isOn = (post: PostSettings, { field }: PostOption): boolean => Boolean(post[field]);

export const notificationChannelsOf = ({ channel }: PostSettings): NotificationChannel[] =>
  NOTIFICATION_CHANNELS.filter((name) => channel?.notificationChannelsAllowed?.includes(name));

/** Readers hear of a post once, when it is new. */
export const canNotify = ({ published, updated }: PostSettings): boolean => !published && !updated;
