import type { I18nAdapter } from '@/core/adapters';
import { fullName } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import type { ChatRecipient, ChatUser, ChatUserGroup } from '../data/types';

/** What `useTexts()` answers below the chat's root. */
export type ChatTexts = Pick<I18nAdapter, 'get'>;

type Named = Pick<ChatUser, 'firstName' | 'lastName'>;

export const isTokenUser = (user?: ChatUser | null): boolean => user?.entityType === 'token';

export const isUserEntity = (record: ChatRecipient): record is ChatUser => record.entityType !== 'group';

export function getFullName(user: Named, fallback: string): string {
  return decodeHTML(fullName(user)) || fallback;
}

export function getDisplayName(user: ChatUser, texts: ChatTexts): string {
  const unnamed = texts.get('user.unnamed');
  return isTokenUser(user) ? user.name || unnamed : getFullName(user, unnamed);
}

export const getFirstName = ({ firstName, lastName }: Named, texts: ChatTexts): string =>
  decodeHTML(firstName ?? lastName ?? texts.get('user.unnamed'));

/** Where somebody works and as what. */
export const getWorkplace = ({ location, position }: ChatUser): string =>
  decodeHTML([location, position].filter(Boolean).join(' - '));

export const getGroupTitle = ({ config, name }: ChatUserGroup, locale: string): string =>
  decodeHTML(config?.localization?.[locale]?.title || name || '');

/** In sentences about it. */
export const getUserGroupName = ({ name }: ChatUserGroup, texts: ChatTexts): string =>
  decodeHTML(name) || texts.get('user-group');
