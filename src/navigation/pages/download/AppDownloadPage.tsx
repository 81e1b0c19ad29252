/*
 * Renders the download page as one section per group of links. findGroups picks the groups from
 * the device and the platform in the path, SECTIONS turns the type of a group into a component,
 * and that component draws the links it is handed. The sections share the sort order and, where a
 * store is involved, the badge. Texts are looked up by keys that contain the platform, so a new
 * platform needs its own set of them.
 */
import { useEffect, useMemo } from 'react';
import styled from 'styled-components';
import { getAppLinks, getCustomDownloadLink, getRecommendedAppVersion } from '@/auth/session/appLinks';
import type { AppLink, AppLinkGroup } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { App, DistributionType } from '@/core/app';
import { i18n } from '@/core/i18n';
import { bridge } from '@/native/bridge';
import { Markup } from '../Markup';
import { PageContent } from '../PageContent';
import { usePageContext } from '../PageContext';
import { PageHeader } from '../PageHeader';
import { useRouteParameters } from '../PageHostRouter';
import { InstallSteps } from './InstallSteps';

interface SectionProps {
  links: AppLink[];
}

/** The ways in which the tenant hands out its native app. */
export function AppDownloadPage() {
  const { platform } = useRouteParameters<'platform'>();
  const { identify } = usePageContext();
  const texts = useTexts();
  const groups = useMemo(() => findGroups(platform), [platform]);
  useEffect(() => identify({ classes: ['download'] }), [identify]);
  return (
    <>
      <PageHeader title={texts.get('download.title')} />
      <PageContent>
        {groups.map(({ type, links }) => {
          // A type without an entry in SECTIONS is shown like a public store.
          const Section = SECTIONS[type] ?? StoreSection;
          return (
            <Group key={type}>
              <Section links={links} />
            </Group>
          );
        })}
      </PageContent>
    </>
  );
}

/**
 * The table is built while the module loads, before the sections below it are reached. That works
 * because function declarations are hoisted; as const arrow functions they would throw here.
 */
const SECTIONS: Record<string, typeof StoreSection> = {
  [DistributionType.DLPage]: DirectDownloadSection,
  [DistributionType.ABM]: AbmSection,
};

/** A phone gets its own links, whatever the path says; elsewhere the path may ask for one platform. */
function findGroups(platform?: string): AppLinkGroup[] {
  if (!App.isMobile) return getAppLinks(platform);
  // In a browser the operating system tells which phone it is, in the native app the platform of
  // the app does.
  const device = App.isWeb ? App.os : App.platform;
  if (device === 'ios' || device === 'android') return getAppLinks(device);
  // A narrow window on a desktop is no phone: it shows what the desktop would.
  const groups = (platform ? [platform] : ['ios', 'android']).flatMap((name) => getAppLinks(name));
  // The platforms are asked one by one, so both may bring the same type. The Set keeps each type
  // once, in the order of its first appearance: types A and B for ios and B and C for android
  // become A, B and C, with the links of both platforms under B. The page uses the type as the key
  // of a section, so it must not occur twice.
  const types = [...new Set(groups.map(({ type }) => type))];
  return types.map((type) => ({
    type,
    links: groups.filter((group) => group.type === type).flatMap(({ links }) => links),
  }));
}

/** iOS first. */
const sorted = (links: AppLink[]) => links.toSorted((a, b) => b.platform.localeCompare(a.platform));

/**
 * Takes only the platforms from the links. The address and the version come from the session's app
 * links, looked up by platform, so the link of an entry plays no part here.
 */
export function DirectDownloadSection({ links }: SectionProps) {
  const texts = useTexts();
  const appTitle = texts.get('app.title');
  return (
    <Grid>
      {sorted(links).map(({ platform }) => {
        const kind = texts.get(`download.type.directDownloadPage.${platform}`);
        const version = getRecommendedAppVersion(platform);
        return (
          <div key={platform}>
            <h2>{texts.get(`download.${platform}.headline`, appTitle, kind)}</h2>
            <a className="button" href={getCustomDownloadLink(platform)}>
              <Markup as="span" text={texts.get(`download.${platform}.button`, version)} />
            </a>
            <Hint>{texts.get('download.installation.hint')}</Hint>
            <InstallSteps platform={platform} />
          </div>
        );
      })}
    </Grid>
  );
}

/**
 * Here the link of each entry is the address of the badge. The platform is the React key, so a
 * group should hold each platform once.
 */
export function StoreSection({ links }: SectionProps) {
  const texts = useTexts();
  return (
    <Stores>
      {sorted(links).map(({ platform, link }) => {
        const kind = texts.get(`download.type.customerPublicStore.${platform}`);
        return (
          <div key={platform}>
            <h2>{texts.get(`download.${platform}.store.headline`, texts.get('app.title'), kind)}</h2>
            <StoreBadge platform={platform} link={link} />
            <Markup text={texts.get(`download.${platform}.store.description`)} />
          </div>
        );
      })}
    </Stores>
  );
}

/**
 * Takes the iOS wording for the headline of every link and keeps the links in the order in which
 * they come.
 */
export function AbmSection({ links }: SectionProps) {
  const texts = useTexts();
  const kind = texts.get('download.type.appleBusinessManager.ios');
  return (
    <Stores>
      {links.map(({ platform, link }) => (
        <div key={platform}>
          <h2>{texts.get('download.abm.store.headline', texts.get('app.title'), kind)}</h2>
          <StoreBadge platform={platform} link={link} />
          <Markup text={texts.get(`download.${platform}.appleBusinessManager.description`)} />
        </div>
      ))}
    </Stores>
  );
}

function StoreBadge({ platform, link }: AppLink) {
  const texts = useTexts();
  // Whatever is not ios gets the badge of Google Play.
  const store = platform === 'ios' ? 'app_store' : 'google_play';
  // The badges are used in two languages. French, or no known client language, leads to the
  // English one, such as app_store_badge_en.png for ios.
  const language = i18n.getClientLanguage()?.key === 'de' ? 'de' : 'en';
  const picture = bridge.getMutableStaticFilePath(`/img/shared/${store}_badge_${language}.png`);
  return (
    <a href={link} target="_blank" rel="noreferrer">
      <img src={picture} alt={texts.get(`download.${platform}.store.badge`)} height={48} />
    </a>
  );
}

/**
 * The line is drawn only between neighbouring sections, so the first one has none above it.
 */
const Group = styled.section`
  max-width: 60rem;
  margin: 0 auto;
  padding: 24px 16px;

  & + & {
    border-top: 1px solid ${({ theme }) => theme.colors.borderSolid};
  }

  h2 {
    font-size: 1.25rem;
  }
`;

const Grid = styled.div`
  display: grid;
  gap: 32px;

  @media (min-width: 768px) {
    grid-template-columns: 1fr 1fr;
  }
`;

const Stores = styled.div`
  display: flex;
  flex-wrap: wrap;
  justify-content: center;
  gap: 32px;
  text-align: center;

  > div {
    flex: 1 1 16rem;
    max-width: 28rem;
  }
`;

/**
 * Shown only below 768px, the width at which Grid changes from one column to two.
 */
const Hint = styled.p`
  @media (min-width: 768px) {
    display: none;
  }
`;
