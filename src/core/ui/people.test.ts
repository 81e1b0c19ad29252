/*
 * Checks how people are shown: their names with the various fallbacks, initials and their colours,
 * the addresses of pictures, and actors with their links. Most cases are tables of input and exact
 * output. The texts for people without a name are replaced by their own keys, and the pixel ratio
 * is fixed, so that neither translations nor the screen change a result.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { we } from '../device';
import { i18n } from '../i18n';
import { renderActor } from './actor';
import {
  _getNewAvatar,
  _getUserImageCharacters,
  getUserPic,
  type NameOptions,
  name,
  type Person,
  updateUserPics,
} from './people';

beforeEach(() => {
  for (const key of ['someone', 'someone.invite', 'someone.invite.code']) i18n.set(key, key);
  // With a ratio of 1, a picture of 24 pixels is asked for as `w_24`.
  vi.spyOn(window, 'devicePixelRatio', 'get').mockReturnValue(1);
});

/**
 * The two first names differ on purpose: `Ada` in the results shows that the profile wins. It has
 * no last name, so that one comes from the person. The ampersand shows where texts are escaped.
 */
const ada: Person = {
  id: '1',
  entityType: 'user',
  firstName: 'A',
  lastName: 'Love & Lace',
  profile: { firstName: 'Ada' },
};
const invited = { status: 'pending', creation: { type: 'direct' }, secret: { plain: 'X1' } };

// An undefined fallback and null differ: without a person, the first gives `someone` and the
// second null. A person without any name is still `someone` with null, unless `skipFallback` makes
// it empty. Blank names count as missing, and markup is taken out of names.
test.each<[Person | null, string | null | undefined, NameOptions, string | null]>([
  [ada, undefined, {}, 'Ada Love & Lace'],
  [ada, undefined, { invert: true }, 'Love & Lace, Ada'],
  [
    ada,
    undefined,
    { firstNameOnly: true, highlight: 'firstName', wrapParameter: true },
    '<span class="firstName"><strong>Ada</strong></span>',
  ],
  [{ firstName: ' ', lastName: 'Lace' }, undefined, {}, 'Lace'],
  [{ firstName: '<img src=x onerror=a()>Eve' }, undefined, {}, 'Eve'],
  [{ externalID: 'E7' }, undefined, {}, 'E7'],
  [{ externalID: 'E7' }, undefined, { skipExternalID: true }, 'someone'],
  [{ externalID: 'E7' }, null, { skipExternalID: true, skipFallback: true }, ''],
  [{}, null, {}, 'someone'],
  [{}, '-', { wrapParameter: true }, '<span class="fallback">-</span>'],
  [invited, undefined, {}, 'someone.invite'],
  [invited, undefined, { useVerificationCodeFallback: true }, 'someone.invite.codeX1'],
  [null, undefined, {}, 'someone'],
  [null, null, {}, null],
])('the name of %j with fallback %j and %j', (user, fallback, options, expected) => {
  expect(name(user, fallback, options)).toBe(expected);
});

// Covers two names, an emoji that must not be cut in half, an external ID in place of a name, and
// nobody known at all.
test.each<[Person, string]>([
  [ada, 'AL'],
  [{ firstName: '👋 Ada' }, '👋'],
  [{ id: '1', externalID: '<7' }, '<'],
  [{}, '?'],
])('the initials of %j are %s', (user, initials) => {
  expect(_getUserImageCharacters(user)).toBe(initials);
});

test('initials keep their colour, also those with a negative hash', () => {
  // The hash of the last one is the smallest whole number of 32 bits.
  const texts = ['AB', '?', 'Aa'.repeat(20), 'polygenelubricants'];
  const colours = texts.map((initials) => _getNewAvatar(initials).color);
  // The exact colours are compared, because another hash or order of colours would repaint
  // everybody without a picture.
  expect(colours).toEqual(['cyan', 'pink', 'purple', 'purple']);
});

const START = 'https://media.corvantel.example/acme/image/upload/';
/**
 * The segment stands between `upload/` and the version, so it has to bring its own slash. It plays
 * the part of an address that already has a crop.
 */
const withPicture = (segment = ''): Person => ({
  ...ada,
  avatar: {
    icon: { url: `${START}${segment}v1/icon.png` },
    thumb: { url: `${START}${segment}v1/thumb.png` },
  },
});

// Size 24 takes the icon, 48 the thumb. The ratio of 2 in the second row turns 48 into `w_96`. An
// existing crop is kept without the centring on faces, and the third parameter adds the size
// behind it.
test.each<[Parameters<typeof getUserPic>, string]>([
  [[withPicture()], `${START}g_faces:center,c_fill,w_24,h_24/v1/icon.png`],
  [[withPicture(), 48, false, 2], `${START}g_faces:center,c_fill,w_96,h_96/v1/thumb.png`],
  [[withPicture('c_crop,w_9/'), 48], `${START}c_crop,w_9/v1/thumb.png`],
  [[withPicture('c_crop,w_9/'), 24, true], `${START}c_crop,w_9/w_24,h_24/v1/thumb.png`],
])('the picture for %j', (parameters, address) => {
  expect(getUserPic(...parameters)).toMatchObject({ tagName: 'IMG', src: address, alt: 'Ada Love & Lace' });
});

test('without a picture the initials stand in, and a new picture replaces them everywhere', () => {
  const initials = getUserPic(ada, 40);
  expect(initials.outerHTML).toContain(
    'data-user-id="1" data-type="thumb" data-size="40" aria-hidden="true"',
  );
  expect([initials.textContent, initials.style.fontSize, initials.style.lineHeight]).toEqual([
    'AL',
    '19px',
    '40px',
  ]);
  expect(getUserPic().hasAttribute('data-user-id')).toBe(false);
  // The second person is there to show that an update leaves others alone.
  document.body.append(initials, getUserPic({ id: '2' }));
  // Has the same id as the initials on the page, which is how they are found.
  updateUserPics(withPicture());
  expect(
    [...document.body.querySelectorAll('.user-pic')].map((picture) => picture.outerHTML.slice(0, 4)),
  ).toEqual(['<img', '<spa']);
});

test('actors link to their profile', () => {
  // Stands in for a missing name: the actor with nothing but an id below is shown by this address.
  we.authMgr = { getPrimaryEmailAddress: () => 'ada@a.example' };
  const linked = renderActor(
    { ...ada, position: 'Lead', location: 'Bonn' },
    { linkAll: true, withSubtitle: true },
  );
  expect(linked.outerHTML).toBe(
    '<a class="actor clickable actor-user with-info" href="/profile/1/page" data-page-id="profile">' +
      '<span class="actor-detail">Ada Love &amp; Lace</span><p>Lead - Bonn</p></a>',
  );
  const separate = renderActor({ id: '1', entityType: 'user' }, { separate: true });
  expect(separate.innerHTML).toBe(
    '<a class="actor-detail" href="/profile/1" target="_blank">ada\u200b@a.example</a><p></p>',
  );
  // A token has no profile, so it is not linked, and its name loses the markup.
  expect(renderActor({ entityType: 'token', name: '<b>Bot</b>' }, { withImage: true }).outerHTML).toBe(
    '<div class="actor actor-token"><span class="actor-detail">Bot</span></div>',
  );
});
