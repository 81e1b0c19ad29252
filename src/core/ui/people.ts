import { i18n, type Localized } from '../i18n';
import { ImageUtils } from '../images';
import { strToHash } from '../util/common';
import { DomUtil } from '../util/dom';
import { decodeHTML, type SanitizeMode, sanitize } from '../util/html';
import { getImageTransformationData } from './content-images';
import { uploadedPicture } from './picture-elements';

export interface Avatar {
  thumb?: { url?: string };
  icon?: { url?: string };
}

/** What names and pictures need of a user record. The profile's own values win. */
export interface Person {
  id?: string;
  entityType?: string;
  firstName?: string | null;
  lastName?: string | null;
  externalID?: string | null;
  avatar?: Avatar | null;
  profile?: { firstName?: string | null; lastName?: string | null; avatar?: Avatar | null } | null;
  status?: string;
  creation?: { type?: string } | null;
  secret?: { plain?: string } | null;
  position?: string | null;
  department?: string | null;
  location?: string | null;
  emails?: Array<{ value: string; primary?: boolean }>;
}

export interface Group {
  name?: string | null;
  config?: { localization?: Localized<{ title?: string }> | null } | null;
}

type NamePart = 'firstName' | 'lastName';

export interface NameOptions {
  firstNameOnly?: boolean;
  /** Last name first. */
  invert?: boolean;
  highlight?: NamePart;
  /** Puts each part into a span of its own class. */
  wrapParameter?: boolean;
  skipExternalID?: boolean;
  skipFallback?: boolean;
  useVerificationCodeFallback?: boolean;
}

/**
 * The display name of a person, as markup. The fallback stands in for nobody, and null is one; a person without
 * names becomes the text for someone.
 */
export function name(user: Person | null | undefined, fallback?: string, options?: NameOptions): string;
export function name(
  user: Person | null | undefined,
  fallback: string | null | undefined,
  options?: NameOptions,
): string | null;
export function name(
  user: Person | null | undefined,
  fallback?: string | null,
  options: NameOptions = {},
): string | null {
  const wrap = (text: string, className: string) =>
    options.wrapParameter ? `<span class="${className}">${text}</span>` : text;
  const part = (field: NamePart) => {
    const text = sanitize(nameField(user, field), 'flat');
    return text && wrap(options.highlight === field ? `<strong>${text}</strong>` : text, field);
  };
  const first = part('firstName');
  const last = part('lastName');
  const full = options.invert
    ? [last, first].filter(Boolean).join(', ')
    : [first, last].filter(Boolean).join(' ');
  const known = (options.firstNameOnly && first) || full;
  if (known) return known;
  if (user?.externalID && !options.skipExternalID) {
    return wrap(sanitize(user.externalID, 'flat'), 'external-id');
  }
  if (options.skipFallback) return '';
  if (user && !fallback) {
    const isInvited = user.status === 'pending' && user.creation?.type === 'direct';
    if (!isInvited) return wrap(i18n.get('someone'), 'no-user-name');
    const code = options.useVerificationCodeFallback && user.secret?.plain;
    if (!code) return wrap(i18n.get('someone.invite'), 'unknown-invitation');
    return wrap(i18n.get('someone.invite.code') + sanitize(code, 'flat'), 'invitation-code');
  }
  if (fallback === undefined) return wrap(i18n.get('someone'), 'no-user-name');
  return fallback === null ? null : wrap(fallback, 'fallback');
}

/** Both names as they are stored, or the one that is known. */
export const fullName = (person?: Pick<Person, NamePart> | null): string =>
  [person?.firstName, person?.lastName].filter(Boolean).join(' ');

/** First and last name out of one text, for the initials of somebody whose record is not there. */
export function namesIn(text: string): Pick<Person, NamePart> {
  const [firstName, ...others] = text.trim().split(/\s+/);
  return { firstName, lastName: others.at(-1) };
}

export function groupName(
  group: Group | null | undefined,
  withFallback = false,
  mode: SanitizeMode = 'basic',
): string {
  const title = i18n.getContent(group?.config?.localization)?.title || group?.name;
  if (title) return sanitize(title, mode);
  return withFallback ? i18n.get('widget.chat.group-settings.member.unknown-group-name') : '';
}

/** A person's picture, or the initials on a colour of their own. */
export function getUserPic(user?: Person | null, size = 24, forceThumbnail = false, scale = 1): HTMLElement {
  const side = Number(size) || 24;
  const kind = side > 24 || forceThumbnail === true ? 'thumb' : 'icon';
  const address = uploadedPicture(user?.profile?.avatar?.[kind]?.url || user?.avatar?.[kind]?.url);
  const title = decodeHTML(name(user, null, { skipExternalID: true, skipFallback: true }));
  const attributes = {
    'data-user-id': user?.id,
    'data-type': kind,
    'data-size': side,
    'aria-hidden': true,
    style: `width:${side}px;height:${side}px`,
    title: title || undefined,
  };
  if (!address) {
    const initials = DomUtil.createEl('span', 'user-pic', null, attributes);
    return _getAvatarDummy(_getUserImageCharacters(user), user?.id, side, initials) as HTMLElement;
  }
  const isCropped = Boolean(getImageTransformationData(address)?.c);
  const width = side * Math.max(1, scale || 1);
  const src =
    isCropped && forceThumbnail !== true
      ? address
      : ImageUtils.resizeImage(address, {
          width,
          height: width,
          adjustToRetina: true,
          // Without a crop of its own the picture would be squeezed into the square.
          ...(!isCropped && { cMode: 'fill', focusFaces: true }),
        });
  return DomUtil.createEl('img', 'user-pic', null, { ...attributes, src, alt: title });
}

/** Redraws every picture of a person that `getUserPic` drew. Components, whose pictures have no type, redraw their own. */
export function updateUserPics(user: Person): void {
  for (const picture of document.querySelectorAll<HTMLElement>('.user-pic[data-type]')) {
    if (picture.dataset.userId !== user.id) continue;
    picture.replaceWith(getUserPic(user, Number(picture.dataset.size)));
  }
}

/** The initials; "?" for a person without any name. */
export function _getUserImageCharacters(user?: Person | null): string {
  const initials = firstCharacter(nameField(user, 'firstName')) + firstCharacter(nameField(user, 'lastName'));
  return initials || (user?.id && firstCharacter(decodeHTML(name(user, null)))) || '?';
}

const AVATAR_COLOURS = [
  { color: 'purple', background: '#EBDDF9', text: '#452467' },
  { color: 'cyan', background: '#D3E6EC', text: '#0F3948' },
  { color: 'teal', background: '#D2E7E4', text: '#0B3C35' },
  { color: 'pink', background: '#FED7F8', text: '#50254A' },
] as const;
export type AvatarColours = (typeof AVATAR_COLOURS)[number];

/** The colours behind the initials, the same wherever they appear. */
export function _getNewAvatar(initials: string): AvatarColours {
  return AVATAR_COLOURS[Math.abs(strToHash(initials)) % AVATAR_COLOURS.length] as AvatarColours;
}

export function _getAvatarDummy(
  initials: string,
  _userId: string | undefined,
  size = 24,
  element?: HTMLElement | null,
): HTMLElement | undefined {
  if (!element) return undefined;
  const { text, background } = _getNewAvatar(initials);
  Object.assign(element.style, {
    color: text,
    backgroundColor: background,
    fontSize: `${Math.floor(0.48 * size)}px`,
    lineHeight: `${size}px`,
  });
  element.textContent = initials;
  return element;
}

export function nameField(user: Person | null | undefined, field: NamePart): string {
  return [user?.profile?.[field], user?.[field]].find((text) => text?.trim()) ?? '';
}

/** A whole character, also one that takes two units. */
export function firstCharacter(text: string): string {
  return [...text.trim()][0] ?? '';
}
