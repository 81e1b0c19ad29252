/*
 * Shows the profile page that a tenant supplies as a web component. One query fetches the plugin's
 * description, and only then does the host mount, whose own query loads the script before the
 * element is created. The person comes from the route, or is the signed-in user where the route
 * names nobody. If the first query fails, a growl tells so and the body stays empty; if the script
 * fails or there is no client configuration, the error stands in the page itself.
 */
import { useQuery } from '@tanstack/react-query';
import { createElement, useEffect } from 'react';
import { api } from '@/api/legacy/client';
import { useUser } from '@/api/query/users';
import { menuFeatureKeys } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { isInterfaceRtl } from '@/core/i18n';
import { loadMicroFrontend } from '@/core/loadMicroFrontend';
import { name } from '@/core/ui/people';
import { showGrowl } from '@/design/legacy/Growl';
import { cx, LoadingSpinner } from '@/design/system';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { trackProfileView } from './trackProfileView';
import './profileRoute.css';

/** Where the tenant's own profile page comes from. */
interface ProfilePlugin {
  webcomponentConfigs?: { Client?: { bundleScript: string; tags: { client: string } } };
}

/** The profile page of tenants that have one of their own. */
export function ProfilePageRoute() {
  const texts = useTexts();
  const { userId = AuthMgr.getUserId() ?? '' } = useRouteParameters<'userId'>();
  const { identify } = usePageContext();
  const { data: user } = useUser(userId);
  const { data: plugin, isError } = useQuery({
    queryKey: ['plugins', 'profilepage'],
    // React Query does not accept undefined as data. The empty object counts as an answer, so the
    // host still mounts, finds no configuration and shows its error.
    queryFn: async () => (await api.getPluginType<ProfilePlugin>('profilepage')) ?? {},
  });
  useEffect(() => identify({ properties: { id: 'profile' } }), [identify]);
  // Runs once per mount, so a change of userId alone does not track another view. A failure is
  // swallowed because the page works without tracking.
  useEffect(() => {
    trackProfileView().catch(() => {});
  }, []);
  useEffect(() => {
    if (isError) showGrowl(texts.get('profile.error'));
  }, [isError, texts]);

  const ownTitle = texts.get('profile.title');
  // Until the other person has loaded, the general title stands in the header.
  const title = user && userId !== AuthMgr.getUserId() ? name(user, ownTitle) : ownTitle;
  const isWide = FlagMgr.has(menuFeatureKeys.MEGA_MENU_FLAG);
  return (
    <>
      {!App.isMobile && <PageHeader title={title} />}
      <PageContent className={cx('profile-body', isWide && 'wide')}>
        {plugin && <ProfileWebComponentHost plugin={plugin} userId={userId} />}
      </PageContent>
    </>
  );
}

interface HostProps {
  plugin: ProfilePlugin;
  userId: string;
}

/** The element comes to life when the plugin's script has defined it. */
function ProfileWebComponentHost({ plugin, userId }: HostProps) {
  const texts = useTexts();
  const { isOverlay } = usePageContext();
  const config = plugin.webcomponentConfigs?.Client;
  const script = config?.bundleScript ?? '';
  // The script is part of the key, so another script is loaded as a query of its own. The function
  // returns true because a query must not resolve to undefined. Without a configuration the query
  // stays off, and the check below shows the error.
  const { isLoading, isError } = useQuery({
    queryKey: ['plugins', 'profilepage', script],
    queryFn: async () => {
      await loadMicroFrontend(script);
      return true;
    },
    enabled: script !== '',
  });
  if (!config || isError) return <FeedErrorDetail errorMessage={texts.get('profile.error')} />;
  if (isLoading) {
    return (
      <div className="profile-loading">
        <LoadingSpinner a11yDescription={texts.get('profile.loading')} />
      </div>
    );
  }
  // The tag name is known only at run time, hence createElement instead of JSX. With userId as the
  // key, another person gets a new element rather than changed attributes on the old one. The
  // overlay state is passed as the text "true" or "false", since attributes hold strings.
  return createElement(config.tags.client, {
    key: userId,
    'user-id': userId,
    'base-url': App.system.baseURL,
    'as-overlay': String(isOverlay),
    dir: isInterfaceRtl() ? 'rtl' : undefined,
  });
}
