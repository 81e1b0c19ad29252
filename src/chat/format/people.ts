/*
 * Turns users and user groups into the names that the chat shows. Most names are decoded from HTML
 * first and shortened after, so that the cut cannot split an entity, and what ends up empty gives
 * way to a fallback text.
 */
import type { I18nAdapter } from '@/core/adapters';
import { fullName } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import type { ChatRecipient, ChatUser, ChatUserGroup } from '../data/types';
import { shorten } from './shorten';

/** What `useTexts()` answers below the chat's root. */
export type ChatTexts = Pick<I18nAdapter, 'get'>;

type Named = Pick<ChatUser, 'firstName' | 'lastName'>;

export const isTokenUser = (user?: ChatUser | null): boolean => user?.entityType === 'token';

/**
 * Tokens pass as users too; only groups are told apart.
 */
export const isUserEntity = (record: ChatRecipient): record is ChatUser => record.entityType !== 'group';

export function getFullName(user: Named, fallback: string): string {
  return shorten(decodeHTML(fullName(user))) || fallback;
}

export function getDisplayName(user: ChatUser, texts: ChatTexts): string {
  const unnamed = texts.get('user.unnamed');
  return isTokenUser(user) ? shorten(user.name ?? '') || unnamed : getFullName(user, unnamed);
}

/**
 * Falls back on missing values only: an empty first name stays empty.
 */
export const getFirstName = ({ firstName, lastName }: Named, texts: ChatTexts): string =>
  decodeHTML(firstName ?? lastName ?? texts.get('user.unnamed'));

/** Where somebody works and as what. */
export const getWorkplace = ({ location, position }: ChatUser): string =>
  decodeHTML([location, position].filter(Boolean).join(' - '));

/**
 * An empty title gives way to the name; without either the result is empty.
 */
export const getGroupTitle = ({ config, name }: ChatUserGroup, locale: string): string =>
  shorten(decodeHTML(config?.localization?.[locale]?.title || name || ''));

/** In sentences about it. */
export const getUserGroupName = ({ name }: ChatUserGroup, texts: ChatTexts): string =>
  shorten(decodeHTML(name)) || texts.get('user-group');
