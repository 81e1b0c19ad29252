/*
 * Tests the language functions together, on a faked session, browser and network. The session
 * object stands behind we.authMgr, browserSpeaks replaces the browser's language, and fetch is
 * mocked where a test starts the texts. The modules under test keep their state between calls, so
 * the hooks set languages and branch before each test and clear session, flags and mocks after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '../deferred';
import { we } from '../device';
import { FlagMgr } from '../flags';
import {
  applyInterfaceDirection,
  getClientLanguageKey,
  i18n,
  initializeI18n,
  isContentRtl,
  isInterfaceRtl,
  setInitialPendingUserClientLanguage,
} from './index';

/**
 * The fake authMgr reads this object at each call, so a test logs somebody in or changes the
 * branch by assigning to it.
 */
const session = {
  user: null as { locale?: string } | null,
  branchConfig: null as { availableLocales?: string[]; defaultLocale?: string } | null,
};
/**
 * These are language keys, not locales: de, not de_DE. Tests spread the record and replace single
 * members.
 */
const german = { lang: 'de', clientLang: 'de', branchDefault: null, clientDefault: 'en' };

beforeEach(() => {
  we.authMgr = {
    hasUser: () => session.user !== null,
    getUserConfig: () => session.user,
    getBranchConfig: () => session.branchConfig,
    on: () => {},
  };
  i18n.setBranchLocales({});
  i18n._setLanguages(german);
});

afterEach(() => {
  vi.restoreAllMocks();
  session.user = null;
  session.branchConfig = null;
  we.component = 'client';
  FlagMgr.setDeployedFlags([]);
});

function browserSpeaks(language: string) {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue(language);
}

/**
 * Saving answers with a Deferred that is already resolved, so tests can check what follows a save
 * without waiting. The same mock serves as api.reload and we.reload, and one count covers both.
 */
function platform() {
  const api = { updateUserConfig: vi.fn(() => new Deferred().resolve()), discover: vi.fn(), reload: vi.fn() };
  we.api = api;
  we.reload = api.reload;
  return api;
}

test('texts fill their placeholders in one pass; missing ones answer the fallback or the key', () => {
  i18n.set('greeting', '{1}, {0} and {1} {2}');
  // {0} becomes the text {1}, which is not filled again, and {2} has no value and becomes empty.
  expect(i18n.get('greeting', ['{1}', 'Ada'])).toBe('Ada, {1} and Ada ');
  // Zero is a value like any other and fills {0}; only null and undefined leave the text
  // untouched.
  expect(i18n.get('greeting', 0)).toBe(', 0 and  ');
  expect(i18n.get('greeting')).toBe('{1}, {0} and {1} {2}');
  expect(i18n.get('constructor')).toBe('constructor');
  expect(i18n.get('missing', ['a'], null)).toBeNull();
  expect(i18n.get('missing', ['a'], 'like {0}')).toBe('like {0}');
});

// The separator matters: en_GB gives enGB but en-GB gives en, and zh_TW gives hk but zh-TW gives
// zh. The old codes iw and in lead to Hebrew and Indonesian.
test.each([
  ['de-DE', 'de'],
  ['en_GB', 'enGB'],
  ['en-GB', 'en'],
  ['zh_TW', 'hk'],
  ['zh-TW', 'zh'],
  ['nb', 'no'],
  ['iw', 'he'],
  ['ca', 'es'],
  ['in_ID', 'id'],
])('the language of %s is %s', (text, key) => {
  expect(i18n.normalizeLanguageKey(text)).toBe(key);
});

// A region without an entry of its own falls to the main one, es-MX to es_ES, while fr-CA keeps
// fr_CA. An unknown language gives en_US, and so does Polish in the admin component.
test.each([
  ['client', 'es-MX', 'es_ES'],
  ['client', 'fr-CA', 'fr_CA'],
  ['client', 'ar-EG', 'ar_SA'],
  ['client', 'de-AT', 'de_DE'],
  ['client', 'xx-YY', 'en_US'],
  ['admin', 'pl-PL', 'en_US'],
])('the %s component of a browser in %s speaks %s', async (component, browser, locale) => {
  we.component = component;
  browserSpeaks(browser);
  // A response body can be read only once, so each call gets a new Response.
  vi.spyOn(window, 'fetch').mockImplementation(async () => new Response('{}'));
  await initializeI18n();
  expect(i18n.getClientLanguage()?.locale).toBe(locale);
  expect(document.documentElement.lang).toBe(locale.slice(0, 2));
});

test('content is read in the language of the user, the browser, the branch or English, in this order', async () => {
  browserSpeaks('xx-YY');
  // Nothing matches xx-YY and the branch names no default, which leaves English, and that differs
  // from the current de.
  expect(i18n.needsLanguageUpdate()).toBe(true);
  i18n.setBranchLocales({ availableLocales: ['fr_FR'], defaultLocale: 'fr_FR' });
  i18n._setLanguages({ ...german, lang: 'fr', branchDefault: 'fr' });
  expect(i18n.needsLanguageUpdate()).toBe(false);
  session.user = { locale: 'it_IT' };
  // The locale of the user now outranks the branch default, and it differs from fr.
  expect(i18n.needsLanguageUpdate()).toBe(true);
});

// The browser's language is matched with what the branch writes: zh-TW alone normalizes to zh, but
// here zh_HK is on offer and the answer is hk. The branch default en_US does not win over such a
// relative.
test.each([
  ['pt-BR', 'pt_BR', 'ptBR'],
  ['pt-BR', 'pt_PT', 'pt'],
  ['zh-TW', 'zh_HK', 'hk'],
])('somebody new with a browser in %s, in a company that writes %s, reads %s', (browser, locale, key) => {
  browserSpeaks(browser);
  i18n.setBranchLocales({ availableLocales: ['en_US', locale], defaultLocale: 'en_US' });
  expect(i18n.resolveUserLanguageKey()).toBe(key);
});

test('while a registration is completed, the language chosen in it counts', () => {
  setInitialPendingUserClientLanguage({ status: 'active', config: { locale: 'it_IT' } });
  expect(i18n.getLanguage().key).toBe('de');
  setInitialPendingUserClientLanguage({ status: 'pending', config: { locale: 'it_IT' } });
  expect(i18n.getLanguage().key).toBe('it');
});

test('the texts of both files are merged, the shared ones last, and languages are named and sorted', async () => {
  // Key b is in both files and shows which one wins. The name of Zulu begins with a digit so that
  // it sorts to the front.
  const files: Record<string, string> = {
    '/resources/ozu.de_DE.json': '{"a": "own", "b": "own", "language.zu_ZA.localized": "0 Zulu"}',
    '/shared/resources/ozu.de_DE.json': '{"b": "shared"}',
  };
  browserSpeaks('de-DE');
  vi.spyOn(window, 'fetch').mockImplementation(async (url) => new Response(files[String(url)] ?? '<html>'));
  await initializeI18n();
  expect([i18n.get('a'), i18n.get('b'), i18n.get('app.title')]).toEqual(['own', 'shared', 'Corvantel']);
  expect(i18n.getLocales()[0]).toBe('zu_ZA');
  // No text names this language, so its locale stands in for the name.
  expect(i18n.getLanguage('fr_CA')?.localizedName).toBe('fr_CA');
  // Plugins get the table and look languages up by their key.
  expect(Object.keys(i18n.getLanguages()).slice(0, 2)).toEqual(['af', 'am']);
  expect(i18n.getLanguages().ptBR?.locale).toBe('pt_BR');
});

test('texts that a server in trouble keeps back are asked for again', async () => {
  browserSpeaks('de-DE');
  const reported = vi.spyOn(window, 'reportError').mockReturnValue();
  vi.spyOn(window, 'fetch')
    .mockImplementation(async (url) =>
      String(url) === '/resources/ozu.de_DE.json' ? new Response('{"a": "own"}') : new Response('{}'),
    )
    .mockResolvedValueOnce(new Response('<html>', { status: 503 }));
  // Not awaited yet, because the start is still waiting for the texts when the online event below
  // prompts another try.
  const isReady = initializeI18n();
  // The report shows that the 503 has been dealt with; an event sent before that could come too
  // early to count.
  await vi.waitFor(() => expect(reported).toHaveBeenCalledOnce());
  window.dispatchEvent(new Event('online'));
  await isReady;
  expect(i18n.get('a')).toBe('own');
});

test.each([
  ['fr-FR', 'en_US', 'en-US', 'en', 'fr_FR'],
  ['fr-FR', 'fr_CA', 'en-US', 'fr', 'fr_FR'],
  ['en-GB', 'en_US', 'en-GB', 'en', 'en_GB'],
])(
  'a browser in %s gets American texts, and news in %s: dates are in %s, the page in %s',
  async (browser, news, dates, page, locale) => {
    browserSpeaks(browser);
    session.branchConfig = { availableLocales: [news] };
    // Unlike the 503 above, a 404 does not hold up the start: it goes on with the American texts.
    // The client language stays fr_FR, yet dates turn to en-US, and the page is marked fr only
    // where the branch writes French.
    vi.spyOn(window, 'fetch').mockImplementation(async (url) =>
      String(url).endsWith('en_US.json') ? new Response('{}') : new Response('', { status: 404 }),
    );
    await initializeI18n();
    expect([i18n.getClientLocaleForCorvantel(), document.documentElement.lang]).toEqual([dates, page]);
    expect(i18n.getClientLanguage()?.locale).toBe(locale);
  },
);

test('localized content follows the address, the user, the interface and the branch', () => {
  const content = { en_US: 'English', de_AT: 'Austrian', de_DE: 'German' };
  // When two members normalize to the same key, the later one in the record is used.
  expect(i18n.getContent(content)).toBe('German');
  i18n.setLanguageOverwrite('en');
  expect(i18n.getContent(content)).toBe('English');
  // The overwrite ranks before the user's language and would go on deciding the content if it were
  // left set.
  i18n.setLanguageOverwrite(null);
  i18n._setLanguages({ ...german, clientLang: 'en' });
  expect(i18n.getClientContent(content)).toBe('English');
  // None of the languages in question is present, so the first member in alphabetical order is
  // taken.
  expect(i18n.getContentLocaleKey({ fr_FR: '', es_ES: '' })).toBe('es_ES');
  expect(i18n.getContent({})).toBeNull();
});

test('the preferred locale is one of the candidates, or one that the branch offers', () => {
  i18n._setLanguages({ ...german, lang: 'fr', clientLang: 'en' });
  expect(i18n.getPreferredContentLocale()).toBe('fr_FR');
  i18n.setBranchLocales({ availableLocales: ['it_IT', 'es_ES', 'de_DE'], defaultLocale: 'de_DE' });
  // The branch does not offer the user's fr_FR, so its default is the answer.
  expect(i18n.getPreferredContentLocale()).toBe('de_DE');
  // Neither the user's, the interface's nor the branch's default locale is a candidate. The first
  // candidate that the branch offers wins, in the order of the candidates: es_ES, although the
  // branch lists it_IT first.
  expect(i18n.getPreferredContentLocale(['es_ES', 'it_IT'])).toBe('es_ES');
  expect(i18n.getPreferredContentLocale({ it_IT: {}, fr_FR: {} })).toBe('fr_FR');
});

test('the language of a user who has none yet is saved, and the session asked for again', () => {
  const api = platform();
  browserSpeaks('fr-FR');
  session.user = {};
  i18n.checkLocaleAfterLoad();
  expect([api.updateUserConfig.mock.calls, api.discover.mock.calls.length]).toEqual([
    [[{ locale: 'fr_FR' }]],
    1,
  ]);
  // With a locale in place nothing is left to save, so the count of discover stays at 1.
  session.user = { locale: 'fr_FR' };
  i18n.checkLocaleAfterLoad();
  expect(api.discover).toHaveBeenCalledTimes(1);
});

test('a user saves the chosen language; a visitor keeps it in the browser, where the tenant allows it', () => {
  const api = platform();
  i18n.updateLanguage('fr-CA');
  // Without the flag a visitor's choice has no effect at all.
  expect([api.updateUserConfig.mock.calls, api.reload.mock.calls]).toEqual([[], []]);
  FlagMgr.setDeployedFlags(['language_toggle_ca']);
  i18n.updateLanguage('fr-CA');
  expect([localStorage.getItem('selectedLanguage'), api.reload.mock.calls.length]).toEqual(['fr_CA', 1]);
  expect(getClientLanguageKey()).toBe('fr_CA');

  session.user = { locale: 'de_DE' };
  i18n.updateLanguage('zu');
  expect(api.updateUserConfig).toHaveBeenLastCalledWith({ locale: 'zu_ZA' });
  // For a user the choice goes to the platform, the one kept in the browser is removed, and the
  // page is not reloaded a second time.
  expect([localStorage.getItem('selectedLanguage'), api.reload.mock.calls.length]).toEqual([null, 1]);
});

test('e-mails are written in German or English', () => {
  const locale = (userLocale: string) => i18n.getEmailLocale({ config: { locale: userLocale } });
  expect(locale('fr_FR')).toBe('en_US');
  i18n.setBranchLocales({ defaultLocale: 'de_DE' });
  // A German branch default moves the French reader to German, but somebody who reads English
  // keeps English.
  expect([locale('fr_FR'), locale('en_US')]).toEqual(['de_DE', 'en_US']);
});

test('dates follow the interface; Serbian is written in Latin letters', () => {
  expect(i18n.getClientLocaleForCorvantel()).toBe('de-DE');
  i18n._setLanguages({ ...german, clientLang: 'sr' });
  expect(i18n.getClientLocaleForCorvantel()).toBe('sr-Latn');
});

test('text runs from right to left only where the tenant has switched that on', () => {
  // The interface direction follows the browser here, although the languages set before each test
  // say German.
  browserSpeaks('ar-EG');
  expect([isInterfaceRtl(), isContentRtl({ he_IL: '' })]).toEqual([false, false]);
  // Flags are deployed in small letters, while the code asks for RIGHT_TO_LEFT.
  FlagMgr.setDeployedFlags(['right_to_left']);
  expect([isInterfaceRtl(), isContentRtl({ he_IL: '' }), isContentRtl({ de_DE: '' })]).toEqual([
    true,
    true,
    false,
  ]);
  applyInterfaceDirection();
  const hasTurned = () => [
    document.body.matches('.interface-direction-rtl'),
    document.body.matches(':dir(rtl)'),
  ];
  expect(hasTurned()).toEqual([true, true]);
  // It has no texts: the interface speaks English.
  browserSpeaks('fa-IR');
  expect(isInterfaceRtl()).toBe(false);
  // The body keeps its class and direction until this is called again; a change of language alone
  // does not turn it back.
  applyInterfaceDirection();
  expect(hasTurned()).toEqual([false, false]);
});
