/*
 * Builds the DOM element for one entry in a list of people or other entities. An entity that is
 * not a user leaves early with its name alone; a user gets, in this order, an optional picture,
 * the name, and a second line with the last name or a subtitle. Names and subtitle parts are
 * turned into markup by the helpers before they are inserted.
 */
import { we } from '../device';
import { reach } from '../registry';
import { DomUtil } from '../util/dom';
import { sanitize } from '../util/html';
import { getUserPic, type NameOptions, name, nameField, type Person } from './people';

export interface ActorOptions {
  width?: string;
  /**
   * Makes the whole entry the link to the profile instead of the name alone.
   */
  linkAll?: boolean;
  withImage?: boolean;
  imageSize?: number;
  /** Puts the last name into a line of its own. */
  separate?: boolean;
  allowEmptyName?: boolean;
  invertName?: boolean;
  highlight?: NameOptions['highlight'];
  withSubtitle?: boolean;
}

/** A person in a list: picture, name, link to the profile. Any other entity shows its name alone. */
export function renderActor(entity: Person & { name?: string }, options: ActorOptions = {}): HTMLElement {
  const profile = `/profile/${entity.id}`;
  const style = options.width && `width:${options.width};`;
  const actor = options.linkAll
    ? DomUtil.createEl('a', 'actor clickable', null, {
        href: we.platform === 'android' ? profile : `${profile}/page`,
        'data-page-id': 'profile',
        style,
      })
    : DomUtil.createEl('div', 'actor', null, { style });
  if (entity.entityType !== 'user') {
    actor.classList.add('actor-token');
    DomUtil.createEl('span', 'actor-detail', sanitize(entity.name, 'flat'), null, actor);
    return actor;
  }
  actor.classList.add('actor-user');
  if (options.withImage) {
    actor.append(getUserPic(entity, options.imageSize));
    actor.classList.add('with-image');
  }
  // Long addresses may break before their at sign.
  const text = (options.separate ? shortName(entity) : fullName(entity, options)).replace('@', '&#8203;@');
  // Links must not be nested in HTML, so the name is a plain span when the entry itself is a link.
  if (options.linkAll) DomUtil.createEl('span', 'actor-detail', text, null, actor);
  else DomUtil.createEl('a', 'actor-detail', text, { href: profile, target: '_blank' }, actor);
  const info = options.separate
    ? sanitize(nameField(entity, 'lastName'), 'flat')
    : options.withSubtitle && subtitle(entity);
  // With a separate last name the second line is added even if that name is empty; an empty
  // subtitle adds none.
  if (options.separate || info) {
    actor.classList.add('with-info');
    DomUtil.createEl('p', null, info, null, actor);
  }
  return actor;
}

function fullName(entity: Person, { allowEmptyName, invertName, highlight }: ActorOptions): string {
  return name(entity, allowEmptyName ? ' ' : '-', { invert: invertName, highlight });
}

function shortName(entity: Person): string {
  // An empty string also falls through to the next choice: first name, external ID, then the
  // primary email address.
  const text =
    nameField(entity, 'firstName') || entity.externalID || reach('we.authMgr').getPrimaryEmailAddress(entity);
  return sanitize(text, 'flat');
}

function subtitle({ position, department, location }: Person): string {
  // Empty parts are dropped first, so a missing department leaves no doubled dash between position
  // and location.
  const parts = [position, department, location].filter(Boolean);
  return parts.map((part) => sanitize(part, 'flat')).join(' - ');
}
