/*
 * Covers plugins, their installations, the menu and spaces. Most entries only bind a route, but
 * several that change an installation also tell the session, so that its copy follows the platform
 * without a new discovery. They do so on success only, either through the third argument of `send`
 * or through `done` on the result.
 */
import type { Installation, Plugin } from '@/auth/session/types';
import { reach } from '@/core/registry';
import { type ApiResult, resolvedWith } from '../call';
import { type Id, send } from './send';

const session = () => reach('we.authMgr');
/**
 * Shared by updating, publishing and unpublishing. `send` skips it when the reply is empty, so the
 * session isn't handed a missing installation.
 */
const keepInstallation = (reply: Installation) => session().updateInstallation(reply);

export const plugins = {
  getAllPluginTypes: send('GET plugins'),
  // Called with nothing or with `{}`, it asks for both products. A list that is given replaces the
  // default and doesn't extend it.
  getManagablePluginTypes: ({ products = ['APP', 'INTRANET'] }: { products?: string[] } = {}) =>
    send('GET branch/plugins', 'params')({ products }),
  getMyPlugins: send('GET users/me/plugins'),

  // The plugin isn't sent; it only goes to the session beside the reply. The callback of `send`
  // gets the reply alone, hence `done` here.
  createInstallation: (installation: object, plugin?: Plugin): ApiResult<Installation> =>
    send(
      'POST installations',
      'json',
    )<Installation>(installation).done((reply) => session().createInstallation(reply, plugin)),
  getSubscribedInstallations: send('GET installations', 'params'),
  getManagedInstallations: send('GET installations/managed', 'params'),
  // Gathers two positional arguments into the named params of the query.
  getAdministratedInstallations: (pluginID?: string, spaceIDs?: string[]) =>
    send('GET installations/administrated', 'params')({ pluginID, spaceIDs }),
  getInstallation: send('GET installations/{id}'),
  updateInstallation: send('POST installations/{id}', 'json', keepInstallation),
  // `before` is the installation that will follow the moved one: `('a', 'b')` posts to
  // `installations/a/move/before/b`, and `('a')` to `installations/a/move/bottom`. An empty text
  // counts as no neighbour.
  moveInstallation(id: string, before?: string): ApiResult {
    const move = before
      ? send('POST installations/{id}/move/before/{before}')(id, before)
      : send('POST installations/{id}/move/bottom')(id);
    // The session repeats the move from the same arguments and doesn't read the reply. After a
    // failure its order stays as it was.
    return move.done(() => session().moveInstallation(id, before));
  },
  removeInstallation: send('DELETE installations/{id}'),
  // The target is a part of the path, so a null or empty one needs the shorter route. `'nothing'`
  // is spelled out to reach the third argument.
  publishInstallation: (id: Id, target?: string | null): ApiResult =>
    target
      ? send('POST installations/{id}/publish/{target}', 'nothing', keepInstallation)(id, target)
      : send('POST installations/{id}/publish', 'nothing', keepInstallation)(id),
  unpublishInstallation: send('POST installations/{id}/unpublish', 'nothing', keepInstallation),
  getInstallationUsers: send('GET installations/{id}/users', 'params'),
  getInstallationMenuItems: send('GET installations/{id}/menu/managed'),
  updateInstallationMenuItem: send('PUT installations/{id}/menu/managed', 'json'),

  getMenu: send('GET menu'),
  getMenuNodes: send('GET menu/nodes', 'params'),
  getManagedMenu: send('GET menu/managed', 'params'),
  getMenuItem: send('GET menu/{id}'),
  getManagedMenuItem: send('GET menu/managed/{id}'),
  getMenuItemChildren: send('GET menu/{id}/children'),
  getManagedMenuItemChildren: send('GET menu/managed/{id}/children'),
  // The kind is the last part of the path: `('4')` asks for `menu/4/dashboard`, and a null or
  // empty kind does the same.
  getMenuItemNewsfeed: (id: Id, kind?: string | null, params?: object) =>
    send('GET menu/{id}/{kind}', 'params')(id, kind || 'dashboard', params),
  updateMenu: send('PATCH menu/managed', 'json'),
  /** False, 0 and the empty text are values too. */
  updateMenuItem: (path?: string | null, value?: unknown): ApiResult =>
    path == null || value == null ? resolvedWith(null) : plugins.updateMenu([{ op: 'replace', path, value }]),
  getRestrictedMenuItems: send('GET menu/restrictedPluginID/{pluginId}'),

  getSpaces: send('GET spaces', 'params'),
  deleteSpaceByID: send('DELETE spaces/{id}'),
  createSpaceInstallation: send('POST spaces/{spaceId}/installations', 'json'),
  getSpaceInstallations: send('GET spaces/{spaceId}/installations'),
  /** Installations outside any space belong to the branch. */
  moveSpaceInstallation: (move: { installationID: Id; sourceSpaceID?: Id; targetSpaceID: Id }) =>
    send('PUT spaces/{spaceId}/installations/{id}', 'json')(
      move.sourceSpaceID || (session().getBranch()?.id ?? ''),
      move.installationID,
      { spaceID: move.targetSpaceID },
    ),
};
