/*
 * Checks how the toolbar turns a post into settings and the edited settings back into the changes
 * that a save sends. Most cases load a post, alter the live settings object as the controls would,
 * and compare the outcome with what was stored. Others cover the kinds of shared address, the
 * check before saving and, in a real browser, the switch on the page. The flag mock is shared by
 * all tests, so a test that switches it has to switch it back.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { FlagMgr } from '@/core/flags';
import type { PostSettings } from '../records';
import { EditorToolbar } from './EditorToolbar';
import type { Settings } from './options';
import { chooseKind, startSharing } from './sharing';

/**
 * The mock reads this at each call, so assigning it changes the answer for later calls without a
 * new spy.
 */
let isNewer = true;
vi.spyOn(FlagMgr, 'has').mockImplementation((name) => isNewer && name === 'NEWS_SHARING');

const LINK = 'https://halvern.example';
/**
 * A post that was saved before: its `updated` is set, which sets it apart from a new one in the
 * checks below.
 */
const stored = { id: 'p', updated: '2027', commentingAllowed: true, commentingEnabled: true };
const shared = { ...stored, externalSharingAllowed: true, externalSharingEnabled: true };

/**
 * `change` runs after `update`, because it alters the settings that `update` has filled from the
 * post. Without it the toolbar stays as loaded.
 */
function settingsOf(post: object, change: (settings: Settings) => void = () => {}): EditorToolbar {
  const toolbar = new EditorToolbar();
  toolbar.update(post as PostSettings);
  change(toolbar.settings);
  return toolbar;
}

// Each row gives a post, an optional edit and the exact changes expected. An empty object means
// that the save mentions no setting at all. Addresses are stored as an object but expected as JSON
// text, and the chosen notification channels as one string, such as `push, email`.
test.each<[name: string, post: object, change: ((settings: Settings) => void) | undefined, changes: object]>([
  ['nothing', stored, undefined, {}],
  // Neither the post nor its channel says whether readers can comment.
  ['nothing that was never set', { ...stored, commentingEnabled: undefined }, undefined, {}],
  [
    'that comments are off',
    stored,
    ({ comments }) => comments && Object.assign(comments, { enabled: false }),
    { commentingEnabled: false },
  ],
  [
    'an address to share',
    shared,
    ({ externalSharing }) => externalSharing && Object.assign(externalSharing, { url: LINK }),
    { sharingURLs: `{"default":"${LINK}"}` },
  ],
  ['no address that is stored', { ...shared, sharingURLs: { default: LINK } }, undefined, {}],
  [
    'no address of a post that leads to its source',
    { ...shared, source: { type: 'feed', externalLink: LINK } },
    undefined,
    {},
  ],
  [
    'the source of a post that is now shared',
    { ...shared, externalSharingEnabled: false, source: { type: 'feed', externalLink: LINK } },
    ({ externalSharing }) => externalSharing && Object.assign(externalSharing, { enabled: true }),
    { externalSharingEnabled: true, sharingURLs: `{"default":"${LINK}"}` },
  ],
  [
    'whom a new post is told to',
    {
      channel: {
        notificationChannelsAllowed: ['push', 'email'],
        notificationChannelsDefault: ['email'],
        published: 'x',
      },
    },
    ({ notifications }) => notifications && Object.assign(notifications, { push: true }),
    { push: 'push, email' },
  ],
])('a save says %s', (_, post, change, changes) => {
  expect(settingsOf(post, change).getUpdatedSettings()).toEqual(changes);
});

// An unanswered save may have arrived. Here it said that comments are off and named another
// address, so the stored values must be sent again, although the editor shows no difference from
// the post.
test('what was sent without an answer, and is as before, is said once more', () => {
  const sent = { commentingEnabled: false, sharingURLs: '{"default":"https://a.example"}' };
  expect(settingsOf({ ...shared, sharingURLs: { default: LINK } }).getUpdatedSettings(sent)).toEqual({
    commentingEnabled: true,
    sharingURLs: `{"default":"${LINK}"}`,
  });
});

test.each([
  [`${LINK}/openlink/content/news/post/p`, true, 'direct'],
  [`${LINK}/openlink/content/news/post/p`, false, 'url'],
  // Published with its own address, which it did not have before.
  ['', true, 'direct'],
  ['', false, 'url'],
])('a post shared as "%s" in a channel that is public (%s) leads to "%s"', (address, isPublic, kind) => {
  // The same address is read differently by channel: the post's own link counts as `direct` where
  // the channel is public, and as a typed `url` where it is not. An empty address follows the same
  // split.
  const channel = { visibleInPublicArea: isPublic };
  const { settings } = settingsOf({ ...shared, sharingURLs: { default: address }, channel });
  expect(settings.externalSharing?.type).toBe(kind);
});

test('the address that an editor has typed comes back after a look at the other kinds', () => {
  let sharing = { ...startSharing({ id: 'p' } as PostSettings, true), url: LINK };
  // Passes through `direct` and `source` before returning to `url`. The address offered on the
  // way, `${LINK}/p`, must not replace the typed one.
  for (const kind of ['direct', 'source', 'url'] as const) sharing = chooseKind(sharing, kind, `${LINK}/p`);
  expect(sharing.url).toBe(LINK);
});

test('nobody can share an address that leads nowhere', () => {
  // Without `updated` the post counts as never saved, so sharing with no address is held back. The
  // stored post further down passes the same check without one.
  const toolbar = settingsOf({ ...shared, updated: undefined });
  expect(toolbar.checkRequiredInputs()).toBe(false);
  Object.assign(toolbar.settings.externalSharing ?? {}, { url: LINK });
  expect(toolbar.checkRequiredInputs()).toBe(true);
});

test('another version of a post shows its own settings', async () => {
  const toolbar = settingsOf(stored);
  document.body.append(toolbar.widget);
  const comments = page.getByRole('switch');
  await comments.click();
  await expect.element(comments).not.toBeChecked();
  // Loads the very same post again: the click before it changed the settings but was not saved, so
  // the switch must return to the stored state.
  toolbar.update(stored as PostSettings);
  await expect.element(comments).toBeChecked();
  toolbar.dispose();
});

test('what a stored post leaves open keeps nobody from correcting its title', () => {
  const toolbar = settingsOf(shared);
  expect([toolbar.checkRequiredInputs(), toolbar.getUpdatedSettings()]).toEqual([true, {}]);
});

test('the older way of sharing counts as a change, the newer one does not', () => {
  // Turns off whichever of the two ways of sharing the toolbar has filled, so one helper fits both
  // states of the flag.
  const turnOff = (settings: Settings) => {
    for (const key of ['sharing', 'externalSharing'] as const)
      if (settings[key]) settings[key].enabled = false;
  };
  const post = { ...shared, sharingAllowed: true, sharingEnabled: true };
  expect(settingsOf(post, turnOff).hasChanged()).toBe(false);
  isNewer = false;
  expect(settingsOf(post, turnOff).hasChanged()).toBe(true);
  // Restores the shared flag, since tests that run after this one read the same variable.
  isNewer = true;
});

test('those who do not manage the channel have no settings, and no changes', () => {
  // `update` is not called here, so the toolbar has no settings and must still answer each
  // question without failing.
  const toolbar = new EditorToolbar();
  expect([toolbar.hasChanged(), toolbar.checkRequiredInputs(), toolbar.getUpdatedSettings()]).toEqual([
    false,
    true,
    {},
  ]);
});
