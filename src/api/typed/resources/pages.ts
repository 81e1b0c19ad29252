import { json, nothing, reply, statusCode, via } from '../resource';
import { quicklinks } from './first-page';
import { search } from './search';

/** Content pages, the spaces and menus that hold them, and search. */
export const pages = {
  pages: {
    get: json('GET /api/pages/{id}'),
    getEditablePage: json('GET /api/branch/pages/{id}'),
    searchPages: json('GET /api/branch/pages/search', 'query', {
      headers: { 'Content-Type': 'application/json' },
    }),
    list: json('GET /api/pages'),
    create: json('POST /api/branch/pages', 'body'),
    update: json('PUT /api/branch/pages/{id}', 'body'),
    delete: nothing('DELETE /api/pages/{id}'),
  },
  spaces: {
    get: json('GET /api/spaces/{id}'),
    permission: via(
      json('GET /api/spaces/{id}/permissions/{permission}'),
      (send) =>
        <Value = unknown>(question: { id: string; permission: string }, signal?: AbortSignal) =>
          send<Value>(question.id, question.permission, signal),
    ),
    getSpacesPermission: json('GET /api/spaces/permissions/{permission}'),
    list: json('GET /api/spaces', 'query'),
    search: json('GET /api/spaces/search', 'query'),
    create: json('POST /api/spaces', 'body'),
    update: json('PUT /api/spaces/{id}', 'body'),
    move: nothing('PUT /api/spaces/{id}/installations/{installationId}', 'body'),
    delete: reply('DELETE /api/spaces/{id}'),
    audiences: {
      delete: reply('DELETE /api/spaces/{id}/audiences/{audienceId}'),
      update: json('PATCH /api/spaces/{id}/audiences/{audienceId}', 'body'),
      create: json('POST /api/spaces/{id}/audiences', 'body'),
      list: json('GET /api/spaces/{id}/audiences', 'query'),
      get: json('GET /api/spaces/{id}/audiences/{audienceId}'),
      count: json('GET /api/spaces/{id}/audiences/count', 'query'),
    },
    installations: { create: json('POST /api/spaces/{id}/installations', 'body') },
    menu: {
      update: json('PATCH /api/spaces/{id}/menu', 'body'),
      root: json('GET /api/spaces/{id}/menu', 'none', { headers: { Accept: 'application/json' } }),
    },
    plugins: { list: json('GET /api/spaces/{id}/plugins', 'query') },
  },
  installations: {
    get: json('GET /api/installations/{id}'),
    update: json('POST /api/installations/{id}', 'body'),
    delete: nothing('DELETE /api/installations/{id}'),
    administrated: json('GET /api/installations/administrated', 'query'),
    accessors: json('GET /api/installations/{id}/accessors', 'query'),
    audiences: { list: json('GET /api/installations/{id}/audiences', 'query') },
    menu: { managed: json('GET /api/installations/{id}/menu/managed') },
    permissions: { permission: json('GET /api/installations/{id}/permissions/{permission}') },
  },
  menu: {
    root: via(
      json('GET /api/menu', 'query'),
      (send) =>
        <Value = unknown>(platform?: string | null, signal?: AbortSignal) =>
          send<Value>(platform ? { platform } : undefined, signal),
    ),
    get: json('GET /api/menu/{id}'),
    listRestricted: json('GET /api/menu/restrictedPluginID/{pluginId}'),
  },
  quicklinks,
  launchpad: { list: json('GET /api/launchpad/apps') },
  discovery: { get: json('GET /api/discovery') },
  plugins: {
    maps: {
      get: json('GET /api/plugins/maps/{id}'),
      viewport: { update: json('PUT /api/plugins/maps/{id}/viewport', 'untyped body') },
      markers: {
        create: json('POST /api/plugins/maps/{id}/markers', 'body'),
        update: via(
          json('PUT /api/plugins/maps/{id}/markers/{markerId}', 'untyped body'),
          (send) =>
            <Value = unknown>(installationId: string, marker: { id: string }, signal?: AbortSignal) =>
              send<Value>(installationId, marker.id, marker, signal),
        ),
        delete: nothing('DELETE /api/plugins/maps/{id}/markers/{markerId}'),
      },
    },
  },
  templates: {
    create: json('POST /api/templates', 'body'),
    get: json('GET /api/templates/{id}'),
    list: json('GET /api/templates'),
  },
  trash: {
    list: json('GET /api/trash', 'query'),
    restore: reply('POST /api/trash/{id}/restore'),
    delete: reply('DELETE /api/trash/{id}'),
  },
  search,
  quillmateSearch: {
    callBuildResponse: via(
      json('POST /api/ai/searchQuillmate/BuildResponse', 'body'),
      (send) =>
        <Value = unknown>(message: string, signal?: AbortSignal) =>
          send<Value>({ message }, signal),
    ),
    getBlacklists: json('GET /api/ai/searchQuillmate/GetBlacklists'),
    getChatHistory: json('GET /api/ai/searchQuillmate/ChatHistory'),
    deleteChatHistory: nothing('DELETE /api/ai/searchQuillmate/ChatHistory'),
    getQuillmateSearchPermissionInfo: statusCode('GET /api/search/quillmate/accessor'),
  },
};
