/*
 * Builds the settings menu from groups of links that depend on the session, the flags and the kind
 * of client. The personal settings and the logout button need a signed-in user, while the groups
 * between them also serve people without a session. Flags are read during rendering and the menu
 * does not subscribe to them, so a change shows at the next render.
 */
import { AuthMgr } from '@/auth/session/AuthMgr';
import { getAppLinks } from '@/auth/session/appLinks';
import type { AppLinkGroup } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { cssUrl } from '@/core/ui/picture-elements';
import { cx } from '@/design/system';
import { bridge } from '@/native/bridge';
import { showWelcome } from '@/navigation/pages/welcome/showWelcome';
import { FeedbackMailLink, ownFacts } from './FeedbackMailLink';
import { Group, LogoutButton, type MenuEntry, MenuLink } from './lists';

interface Entry extends MenuEntry {
  /**
   * Left out, it means that the entry is offered. It is a function so that flags and session are
   * read at each render and not once when the module loads.
   */
  isOffered?: () => boolean;
}

const OWN_SETTINGS: Entry[] = [
  {
    text: 'settings.notifications.configuration',
    href: '/settings/notifications',
    id: 'notificationSettings',
  },
  {
    text: 'settings.language.title',
    href: '/settings/language',
    id: 'languageSettings',
    // With one branch locale and the flag set, both sides are false and the entry goes. Without
    // the flag the language page also lists the other languages, so the number of branch locales
    // no longer matters.
    isOffered: () => i18n.getBranchLocales().length > 1 || !FlagMgr.has('HIDE_DISABLED_LANGUAGES'),
  },
  {
    text: 'settings.account.title',
    href: '/settings/account',
    id: 'accountSettings',
    className: 'last',
  },
];

const LEGAL: Entry = {
  text: 'about.legaldocument',
  href: '/legal',
  // Outside a whitelabel app the link always shows; inside one the branch needs at least one legal
  // document.
  isOffered: () => !App.isWhitelabelApp || Object.keys(AuthMgr.getBranchLegalDocuments()).length > 0,
};

/**
 * The comparison with false lets a missing condition, which yields undefined, count as offered.
 */
const isOffered = (entry: Entry): boolean => entry.isOffered?.() !== false;

/** The user's settings, what there is to know about the client, and the way out. */
export function SettingsMenu() {
  const texts = useTexts();
  const logo = bridge.getMutableStaticFilePath('/img/shared/logo_en.png');
  return (
    <>
      {AuthMgr.getUser() && (
        <Group className="settings-group">
          <h2>{texts.get('settings.title')}</h2>
          {OWN_SETTINGS.filter(isOffered).map((entry) => (
            <MenuLink key={entry.href} {...entry} />
          ))}
        </Group>
      )}
      <Group>
        <h2>{texts.get('about.info', texts.get('app.title'))}</h2>
      </Group>
      {isOffered(LEGAL) && (
        <Group className="legal-group">
          <MenuLink {...LEGAL} />
        </Group>
      )}
      <Group className="support-and-version-group">
        <AppLinks />
        {!FlagMgr.has('DISABLE_SUPPORT_EMAIL') && <FeedbackMailLink {...ownFacts()} />}
        {hasTutorial() && (
          <button
            type="button"
            className="item with-arrow clickable"
            onClick={() => void showWelcome({ forceActive: true })}
          >
            {texts.get('about.welcome')}
          </button>
        )}
        <MenuLink text="about.appinfo" href="/about/app" />
      </Group>
      {AuthMgr.getUser() && (
        <Group className="logout-group">
          <LogoutButton />
        </Group>
      )}
      <div className="logo" style={{ backgroundImage: cssUrl(logo) }} />
    </>
  );
}

/** Where to get, rate or update the native app. */
function AppLinks() {
  const texts = useTexts();
  // A phone's browser offers the app of the phone.
  const device = App.isMobile && App.isWeb ? App.os : undefined;
  // The kind is settled for each group, so in the native client one group can offer an update
  // while another asks for a rating. A null kind renders nothing for its group.
  return getAppLinks(device).map((group) => {
    const kind = getLinkKind(group);
    return (
      kind &&
      group.links.map(({ platform, link }) => (
        <a
          key={group.type + platform}
          className={cx(
            `item with-arrow clickable platform-${platform}`,
            link.startsWith('/download/') ? 'open-internal' : 'open-default default-link-handling',
            kind === 'update' && 'with-marker',
          )}
          data-platform={platform}
          href={link}
        >
          {texts.get(`about.apps.${group.type}.${kind}.${platform}`)}
        </a>
      ))
    );
  });
}

/**
 * The order of the checks decides: outside the native client the answer is 'download' or nothing,
 * and a native client with an update for a download page gets 'update' even where rating links are
 * disabled.
 */
function getLinkKind({ type }: AppLinkGroup): 'update' | 'rate' | 'download' | null {
  if (!App.isNative) return FlagMgr.has('DISABLE_NATIVE_GET_LINKS') ? null : 'download';
  if (App.isDistributionModeDownloadPage(type) && AuthMgr.isUpdateAvailable()) return 'update';
  return FlagMgr.has('DISABLE_NATIVE_RATE_LINKS') ? null : 'rate';
}

/**
 * A missing configuration falls back to an empty object, so both values are undefined and the
 * button stays away, as it does for an empty list of parts.
 */
function hasTutorial(): boolean {
  const { tutorialParts, tutorialActive } = AuthMgr.getBranchConfig() ?? {};
  return tutorialActive === true && Array.isArray(tutorialParts) && tutorialParts.length > 0;
}
