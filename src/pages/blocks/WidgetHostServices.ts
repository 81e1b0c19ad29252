/*
 * Bundles what a tenant's widget may ask of its host: records of people, a handle for an outside
 * system and the theme of the page. What is known of people is copied into new records instead of
 * being passed on whole. The handle is the client's own with another signIn, which ends in a
 * reload once a token is there.
 */
import { isWriting } from '@/api/legacy/interruption';
import type { QueryParams } from '@/api/service/request-builder';
import { USER_V2, UsersApi } from '@/api/service/users';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { User } from '@/auth/session/types';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { type AppTheme, getCurrentAppTheme } from '@/design/shared/theme';
import { getIntegration, type IntegrationHandle, signInTo } from '@/integrations/integrationHandle';
import { INTEGRATION_NAMES, type IntegrationTarget } from '@/integrations/systems';

interface UserList {
  limit: number;
  total: number;
  offset: number;
  data: Array<{ id: string; firstName: string; lastName: string; entityType: string }>;
}

const users = new UsersApi();

/** How the widgets of tenants reach people, outside systems and the colours of the page. */
export const WidgetHostServices = {
  /** The signed-in user's own record without an id. */
  async getUserInformation(userId?: string): Promise<Record<string, unknown>> {
    // An empty id falls back to the session as well.
    const id = userId || AuthMgr.getUserId();
    // Widgets know it as a text.
    if (!id) throw 'User id not available.';
    return toUserInformation(await users.getUser(id, USER_V2));
  },

  /** The platform takes either id in the same place. */
  getUserInformationByExternalId: (id: string): Promise<Record<string, unknown>> =>
    WidgetHostServices.getUserInformation(id),

  async getUserList({ sort, ...query }: QueryParams & { sort?: string } = {}): Promise<UserList> {
    const { limit, total, offset, data } = await users.getUsers<UserList>({ ...query, sort: toSort(sort) });
    // Only the four declared fields are copied; whatever else the reply holds stays here.
    const people = data.map(({ id, firstName, lastName, entityType }) => ({
      id,
      firstName,
      lastName,
      entityType,
    }));
    return { limit, total, offset, data: people };
  },

  /** The page begins anew after a sign-in: widgets know only what they were told when they asked. */
  async getIntegration(target: IntegrationTarget): Promise<IntegrationHandle> {
    const handle = await getIntegration(target);
    // The spread makes a copy, so the client's own handle keeps its signIn without a reload.
    return { ...handle, signIn: () => signInTo(target, INTEGRATION_NAMES[target], () => restart(target)) };
  },

  getLegacyAppTheme(): Omit<AppTheme, 'bgImg' | 'logoURL' | 'tooLightBg'> {
    const { bgImg: _image, logoURL: _logo, tooLightBg: _light, ...theme } = getCurrentAppTheme();
    return theme;
  },
};

async function restart(target: IntegrationTarget): Promise<void> {
  // Asks again instead of taking the sign-in for a success; without a token nothing happens.
  // isWriting is looked at after the request, so a text begun in the meantime also holds the
  // reload back.
  const { token } = await getIntegration(target);
  if (token && !isWriting()) App.reload();
}

function toUserInformation(user: User): Record<string, unknown> {
  const { id, externalID, groupIDs, profile, emails, userName } = user;
  // The profile is spread last, so a field of the same name in it takes precedence.
  const information = { id, externalID, groupIDs, ...profile };
  if (!FlagMgr.has('SHOW_PRIVATE_DATA')) return information;
  const primaryEmail = emails?.find(({ primary }) => primary)?.value;
  // With the flag both keys are there, but primaryEmail is undefined when no address is marked as
  // primary.
  return { ...information, primaryEmail, primaryUsername: userName?.value };
}

const SORTS: Record<string, string> = { updated: 'updated_DESC', created: 'created_DESC' };

function toSort(sort?: string): string | undefined {
  if (!sort) return undefined;
  // hasOwn keeps inherited names such as 'toString' from matching. 'updated' gives 'updated_DESC',
  // while an unknown word sorts by name.
  return Object.hasOwn(SORTS, sort) ? SORTS[sort] : 'lastName_ASC_firstName_ASC';
}
