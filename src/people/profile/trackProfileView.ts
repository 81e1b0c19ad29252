import { UsersApi } from '@/api/service/users';
import { AnalyticsMgr } from '@/core/tracking';

/** Counts that somebody has looked at a profile; whose it was stays untold. */
export async function trackProfileView(): Promise<void> {
  const { user } = await new UsersApi().getTokenizedIds<{ user: string }>();
  AnalyticsMgr.trackSimpleEvent({
    name: 'UserProfileView',
    scope: 'UserProfile',
    contentId: user,
    contentType: 'user',
  });
}
