/*
 * Forms the administrative part of the client's tree. A plain leaf pairs a method and path with
 * the kind of input it takes. A leaf wrapped in `via` first reshapes the caller's arguments, then
 * hands them to `send`, with path values ahead of the body and the signal last. The object is
 * spread into `resources`, so its top keys become top members of the client, and a key repeated by
 * a part spread later would replace the one here. `discoverTheme` and `branchGroups` are defined
 * elsewhere because other modules use them, too.
 */
import { json, nothing, reply, via } from '../resource';
import { branchAnalytics } from './analytics';
import { discoverTheme } from './first-page';
import { branchGroups } from './people';

/**
 * Makes the settings argument of a theming row that sends a body: `contentType('fonts.update')`
 * gives `application/vnd.corvantel.theming.fonts.update+json`. The kind goes into the middle
 * unchanged, so it must carry its own dots. Only the type of the sent body is named here. What
 * kind of answer is wanted is a matter of `Accept`, which `discoverTheme` sets from `ThemeKind`.
 */
const contentType = (kind: string) => ({
  headers: { 'Content-Type': `application/vnd.corvantel.theming.${kind}+json` },
});

/** The platform sets these two itself. */
function withoutDates(slideshow: object): object {
  // Rest destructuring copies all own enumerable fields except the two named ones, so `{ name:
  // 'A', createdAt: 1, updatedAt: 2 }` becomes `{ name: 'A' }`. The caller's object stays as it
  // was, which matters when it is still on display. The copy is shallow: dates inside nested
  // objects are still sent. Fields that are absent do no harm. The cast is there because a plain
  // `object` type has no fields to take apart.
  const { createdAt: _createdAt, updatedAt: _updatedAt, ...rest } = slideshow as Record<string, unknown>;
  // Both `create` and `update` of slideshows send this copy. For `update` the id of the path is an
  // argument of its own, and an `id` field in the slideshow stays in the body. `devices.update`
  // works differently: it reads the id from the device and sends the device whole, so that id
  // travels in the path and in the body.
  return rest;
}

/** A tenant's own settings, for administrators. */
export const administration = {
  branch: {
    get: json('GET /api/branch'),
    analytics: branchAnalytics,
    channels: {
      list: json('GET /api/branch/channels', 'query'),
      get: json('GET /api/branch/channels/{id}'),
      posts: { list: json('GET /api/branch/channels/{id}/posts', 'query') },
    },
    config: { update: json('POST /api/branches/{id}/config', 'body') },
    groups: branchGroups,
    integrations: { create: json('POST /api/branch/integrations', 'body') },
    plugins: { list: json('GET /api/branch/plugins', 'query') },
    /** Scripts that bring widgets of the tenant's own. */
    widgets: {
      create: json('POST /api/branch/widgets', 'body'),
      update: json('PUT /api/branch/widgets/{id}', 'body'),
      delete: reply('DELETE /api/branch/widgets/{id}'),
    },
    /** Ends the sessions of the whole branch. */
    sessions: { delete: reply('DELETE /api/branch/sessions') },
    launchpad: {
      create: json('POST /api/branch/launchpad/apps', 'body'),
      list: json('GET /api/branch/launchpad/apps'),
      update: json('PUT /api/branch/launchpad/apps/{id}', 'body'),
      delete: reply('DELETE /api/branch/launchpad/apps/{id}'),
      accessors: json('GET /api/branch/launchpad/apps/{id}/accessors'),
    },
  },
  domainManagement: {
    list: json('GET /api/branch/domains'),
    create: json('POST /api/branch/domains', 'body'),
    update: json('PATCH /api/branch/domains/{id}', 'body'),
    delete: reply('DELETE /api/branch/domains/{id}'),
  },
  ssoConfigs: {
    list: json('GET /api/sso/configs', 'query'),
    get: json('GET /api/sso/configs/{id}'),
    add: nothing('PUT /api/sso/configs/{id}', 'body'),
    update: nothing('PUT /api/sso/configs/{id}', 'body'),
    delete: nothing('DELETE /api/sso/configs/{id}'),
  },
  ipRanges: { update: reply('PUT /api/ip-ranges', 'body') },
  tokens: {
    create: json('POST /api/tokens', 'body'),
    get: json('GET /api/tokens/{id}'),
    delete: nothing('DELETE /api/tokens/{id}'),
    update: json('PATCH /api/tokens/{id}', 'body'),
    list: json('GET /api/tokens', 'query'),
  },
  theming: {
    discover: discoverTheme,
    create: nothing('POST /api/theming/themes', 'body', contentType('themes.theme')),
    get: json('GET /api/theming/themes/{id}'),
    primary: json('GET /api/theming/themes/primary'),
    list: json('GET /api/theming/themes'),
    update: nothing('PUT /api/theming/themes/{id}', 'body', contentType('themes.theme')),
    delete: nothing('DELETE /api/theming/themes/{id}'),
    fonts: {
      create: json('POST /api/theming/fonts', 'body', contentType('fonts.create')),
      get: json('GET /api/theming/fonts/{id}'),
      retrieveMetadata: via(
        json('POST /api/theming/fonts/metadata', 'body', contentType('fonts.fonturl')),
        (send) =>
          <Value = unknown>(url: string, signal?: AbortSignal) =>
            send<Value>({ url }, signal),
      ),
      list: json('GET /api/theming/fonts'),
      update: nothing('PUT /api/theming/fonts/{id}', 'body', contentType('fonts.update')),
      delete: nothing('DELETE /api/theming/fonts/{id}'),
    },
  },
  screens: {
    discover: json('GET /api/branch/ds/screens/discover'),
    slideshows: {
      get: json('GET /api/branch/ds/slideshows/{id}'),
      list: json('GET /api/branch/ds/slideshows'),
      create: via(
        json('POST /api/branch/ds/slideshows', 'body'),
        (send) =>
          <Value = unknown>(slideshow: object, signal?: AbortSignal) =>
            send<Value>(withoutDates(slideshow), signal),
      ),
      update: via(
        json('PUT /api/branch/ds/slideshows/{id}', 'body'),
        (send) =>
          <Value = unknown>(id: string, slideshow: object, signal?: AbortSignal) =>
            send<Value>(id, withoutDates(slideshow), signal),
      ),
      delete: nothing('DELETE /api/branch/ds/slideshows/{id}'),
    },
    devices: {
      list: json('GET /api/branch/ds/devices', 'query'),
      register: json('POST /api/branch/ds/devices/{id}'),
      update: via(
        json('PUT /api/branch/ds/devices/{id}', 'body'),
        (send) =>
          <Value = unknown>(device: { id: string }, signal?: AbortSignal) =>
            send<Value>(device.id, device, signal),
      ),
      delete: nothing('DELETE /api/branch/ds/devices/{id}'),
    },
    device: { get: json('GET /api/device'), create: json('POST /api/device') },
  },
  broadcast: {
    message: nothing('POST /api/broadcast/messages', 'body'),
    branch: json('GET /api/broadcast/branch'),
    updateBranch: nothing('PATCH /api/broadcast/branch', 'body'),
  },
  teamsNotifications: { getSettings: json('GET /api/msteams/settings') },
};
