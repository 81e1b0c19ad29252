/*
 * Walks through the app by links, buttons, Back, Forward and reload, and checks where that leads.
 * Moves and checks alike are a `Step`, which takes the page and returns a promise, so a way is a
 * plain list that one loop awaits in order. The last test lets seeded dice choose the steps and
 * keeps its own model of the history, `visited` and `here`, to compare the app with after each of
 * them.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

const HOME = '/content/news/6e6577737061676500000001';
const ARTICLE = '/content/news/article/706f73740000000000000001';
const CHAT = '/content/chat/6d656e750000000000000049';
const POLL = '/content/poll/656e74727900000000000001';

type Step = (page: Page) => Promise<unknown>;

/**
 * `void` drops the result, so `evaluate` neither waits for a promise nor has to carry an object
 * such as a dialog out of the page.
 */
const run =
  (script: string): Step =>
  (page) =>
    page.evaluate(`void (${script})`);
/**
 * The browser only begins the step here and finishes it later, which is why the checks that follow
 * have to poll.
 */
const back = run('history.back()');
const forward = run('history.forward()');
const reload: Step = async (page) => {
  // What asks before a page is left comes a little after the page.
  const isGuarded = "!dispatchEvent(new Event('beforeunload', { cancelable: true }))";
  // `dispatchEvent` returns false once a listener has cancelled the event, so true after the `!`
  // means that the guard is in place.
  await expect.poll(() => page.evaluate(isGuarded)).toBe(true);
  // Left alone, the browser's question would be answered with yes.
  const stay = new Promise<void>((done) => {
    page.once('dialog', (dialog) => done(dialog.dismiss()));
  });
  // The listener above has to be there first. `page.reload()` would wait for a load that does not
  // come when the question is dismissed.
  await run('location.reload()')(page);
  await stay;
};
const follow = (path: string) => run(`NavigationMgr.goTo('${path}')`);
/**
 * Of several buttons with that name, `last` takes the one that stands latest in the document.
 */
const press =
  (name: string): Step =>
  (page) =>
    page.getByRole('button', { name, exact: true }).last().click();

/** The name of the page on top and, on the desktop, its address. */
const placeOf = (page: Page) =>
  page.evaluate(() => {
    const { pathname } = location;
    // Wide windows give `feed /content/news/…`, phones only `feed`, where `trim` removes the blank
    // left over.
    return `${document.documentElement.dataset.currentPageType} ${innerWidth > 500 ? pathname : ''}`.trim();
  });
const stands =
  (place: string): Step =>
  (page) =>
    expect.poll(() => placeOf(page)).toBe(place);

const ask: Step = async (page) => {
  // Scripts get it a little later than people.
  await expect.poll(() => page.evaluate('typeof window.we?.ui?.widget?.Dialog')).toBe('function');
  await run("new we.ui.widget.Dialog({ type: 'confirm', content: 'Sure?' })")(page);
};
const isAsked =
  (count: number): Step =>
  (page) =>
    expect.poll(() => page.locator('.dialog.show').count()).toBe(count);

const change: Step = (page) => page.locator('input#phone').fill('+49 1');
const isChanged: Step = (page) => expect.poll(() => page.locator('input#phone').inputValue()).toBe('+49 1');

/** In the frame of somebody else's page, whose steps stand in the same history. */
const frame = (page: Page) => page.frameLocator('iframe[src*="plugins/poll"]').locator('body');
/**
 * A new hash in the frame adds an entry to the history without loading anything.
 */
const goOnInFrame: Step = (page) => frame(page).evaluate(() => location.assign('#further'));
/**
 * Read once without polling: the frame must still be there, not find its way back.
 */
const isFurther: Step = async (page) =>
  expect(await frame(page).evaluate(() => location.hash)).toBe('#further');

const hasSheet: Step = (page) => page.getByRole('dialog', { name: 'Share' }).waitFor();

const DANIEL = `${CHAT}/direct/757365720000000000000002`;
const MIRA = `${CHAT}/direct/757365720000000000000003`;
/** On phones the open conversation covers the inbox. */
const talksTo =
  (name: string): Step =>
  (page) =>
    page.getByTestId('mobile-modal-container').getByText(name, { exact: true }).first().waitFor();
const talksToNobody: Step = (page) =>
  expect.poll(() => page.getByTestId('mobile-modal-container').count()).toBe(0);

/**
 * The blank page is where a new tab begins, so arriving there shows that no entry of the app is
 * left.
 */
const isOutside: Step = (page) => page.waitForURL('about:blank');

/** Closed by hand, neither the page of a frame nor the one beneath it leaves anything behind. */
const leaveFrame: Step[] = [
  follow(ARTICLE),
  stands('news'),
  follow(POLL),
  stands('plugin'),
  goOnInFrame,
  press('Close'),
  stands('news'),
  press('Back'),
  stands('feed'),
  back,
  isOutside,
];

/**
 * This and the next two contain an address and therefore fit the desktop only; ways on a phone
 * name the bare type.
 */
const atHome = stands(`feed ${HOME}`);
const atArticle = stands(`news ${ARTICLE}`);
const atBookmarks = stands('bookmarks /bookmarks');

/** What is open, what is pressed, and where one is then. Each way begins on the start page. */
const WAYS: Array<['desktop' | 'phone', string, Step[]]> = [
  [
    'desktop',
    'Back leaves the page, and a menu goes along',
    [follow(ARTICLE), atArticle, press('My account'), back, atHome],
  ],
  [
    'desktop',
    'Back closes a window, to which Forward does not lead',
    [
      follow(ARTICLE),
      atArticle,
      ask,
      isAsked(1),
      back,
      isAsked(0),
      atArticle,
      forward,
      atArticle,
      back,
      atHome,
    ],
  ],
  [
    'desktop',
    'what was changed stays at its place',
    [
      follow('/profile'),
      change,
      follow('/bookmarks'),
      press('Keep editing'),
      isAsked(0),
      isChanged,
      // The browser asks, and hears that somebody wants to stay.
      reload,
      isChanged,
      back,
      press('Keep editing'),
      isAsked(0),
      isChanged,
      back,
      press('Discard'),
      atHome,
    ],
  ],
  [
    'desktop',
    'what was changed is given up for where one wanted to go',
    [
      follow('/profile'),
      change,
      follow('/bookmarks'),
      press('Discard'),
      atBookmarks,
      back,
      change,
      forward,
      press('Keep editing'),
      isAsked(0),
      forward,
      press('Discard'),
      atBookmarks,
      back,
      stands('profile /profile/757365720000000000000001'),
      back,
      atHome,
    ],
  ],
  [
    'desktop',
    'a window that closes leaves the frame beneath it where it is',
    [
      follow(POLL),
      stands(`plugin ${POLL}`),
      ask,
      isAsked(1),
      goOnInFrame,
      press('Cancel'),
      isAsked(0),
      isFurther,
    ],
  ],
  [
    'phone',
    'Back closes a menu, and then the page',
    [follow(ARTICLE), stands('news'), press('Share'), hasSheet, back, stands('news'), back, stands('feed')],
  ],
  [
    'phone',
    'a page that was loaded anew has one to go back to',
    [follow(ARTICLE), stands('news'), (page) => page.reload(), stands('news'), back, stands('feed')],
  ],
  [
    'phone',
    'a link leads into a conversation wherever one stands in the chat, and Back to the one before',
    [
      follow(DANIEL),
      talksTo('Daniel Okafor'),
      back,
      talksToNobody,
      follow(DANIEL),
      talksTo('Daniel Okafor'),
      follow(MIRA),
      talksTo('Mira Santos'),
      back,
      talksTo('Daniel Okafor'),
      back,
      talksToNobody,
      stands('chat'),
      back,
      stands('feed'),
    ],
  ],
  ['phone', 'the steps of a frame go with its page', leaveFrame],
  ['phone', 'they do so in older browsers, too', [run('window.navigation = undefined'), ...leaveFrame]],
];

test.each(WAYS)('on the %s, %s', async (size, _what, steps) => {
  const page = await openApp({ as: 'employee', size });
  // The start page must be up first, or the first step would run into an app that is still
  // starting.
  await (size === 'phone' ? stands('feed') : atHome)(page);
  for (const step of steps) await step(page);
});

/** The same one each time: what fails once can be followed. */
function createDice(seed: number): (sides: number) => number {
  // Must not begin at 0, which would stay 0 for ever.
  let state = seed;
  return (sides) => {
    // The product stays far below 2^53, so the arithmetic is exact. Seed 7 gives 337897 first;
    // modulo 4 that is 1, which picks `/settings`.
    state = (state * 48271) % 2147483647;
    return state % sides;
  };
}

test.each([
  ['desktop', 7],
  ['phone', 11],
] as const)('on the %s, whoever walks about at random is where they should be', async (size, seed) => {
  const page = await openApp({ as: 'employee', size });
  const dice = createDice(seed);
  const pages = [
    ['/bookmarks', 'bookmarks'],
    ['/settings', 'settings'],
    [ARTICLE, 'news'],
    [CHAT, 'chat'],
  ] as const;
  // The entries of the history from the start page on; `here` is the index of the current one.
  // Each walk has to change both just as the app should.
  const visited = ['feed'];
  let here = 0;
  const isHere = () => expect.poll(async () => (await placeOf(page)).split(' ')[0]).toBe(visited[here]);
  await isHere();
  for (let count = 0; count < 24; count++) {
    // Rolled in each round, even if the walk does not use it. The index is always in range, so the
    // fallback only satisfies the types.
    const [path, name] = pages[dice(pages.length)] ?? pages[0];
    const walks: Step[] = [
      async () => {
        // On phones a page opens once.
        if (visited.slice(0, here + 1).includes(name)) return;
        await follow(path)(page);
        // These lie above nothing but the start page there.
        if (size === 'phone' && ['settings', 'chat'].includes(name)) here = 0;
        // A new page cuts off what lay ahead. From `feed, news, chat` with `here` at 1, going to
        // the bookmarks leaves `feed, news, bookmarks` and `here` at 2.
        visited.splice(++here, visited.length, name);
      },
      async () => {
        // A step back from the start page would leave the app, so nothing is done.
        if (here === 0) return;
        await back(page);
        here--;
      },
      async () => {
        if (here < 2) return;
        // Both calls are made in one script, before the first has taken effect, and must still
        // count as two steps.
        await run('history.back(), history.back()')(page);
        here -= 2;
      },
      async () => {
        if (size === 'phone' || here === visited.length - 1) return;
        await forward(page);
        here++;
      },
      async () => {
        await ask(page);
        await isAsked(1)(page);
        await (dice(2) ? back : press('Cancel'))(page);
        await isAsked(0)(page);
        // Opening the window gives up the pages ahead, however it is closed, while the current one
        // stays.
        visited.splice(here + 1);
      },
      async () => {
        await page.reload();
        // A phone finds the start page beneath the one that was open.
        if (size === 'phone') visited.splice(1, Math.max(here - 1, 0));
        here = size === 'phone' ? Math.min(here, 1) : here;
      },
    ];
    await walks[dice(walks.length)]?.(page);
    // Also checked when a walk did nothing, since the app must not have moved then either.
    await isHere();
  }
});
