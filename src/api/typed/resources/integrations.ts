/*
 * Describes the calls for integrations, and for HR and ticketing accounts, as rows of method, path
 * and input kind. Rows for payslips, time off and its balance share `PERSONAL`, which sets the
 * `no-store` cache mode, whereas ticketing rows go without it. A new row with data about a
 * person's pay or absence has to pass `PERSONAL` itself, since nothing adds it for the group as a
 * whole. Those rows use `optionalJson`, while the account rows around them use `json` or `reply`.
 */
import { json, nothing, optionalJson, reply, via } from '../resource';

/**
 * Becomes `client.integrations`, because the index names it after its spreads. The members called
 * `integrations` under `branch`, `users` and `mergeDev` are separate and use other routes. Here
 * `get` alone asks for version 2.0 by header, and `me` is addressed by a target instead of an
 * integration's id.
 */
export const integrations = {
  get: json('GET /api/integrations/{id}', 'none', { headers: { 'Accept-Version': '2.0' } }),
  list: json('GET /api/integrations'),
  deleteCredentials: json('DELETE /api/integrations/{id}/credentials'),
  checkUserAccess: nothing('GET /api/integrations/{id}/accessor/{userId}'),
  me: json('GET /api/integrations/auth/{target}/me'),
};

/** What people earn and why they are away is not for whoever next sits down at the computer: no cache keeps it. */
const PERSONAL = { cache: 'no-store' } as const;

/** HR and ticketing systems behind one outside service. Its data may come without content. */
export const mergeDev = {
  accounts: {
    list: json('GET /api/merge-dev/accounts'),
    discover: via(
      json('GET /api/merge-dev/accounts/discover', 'query'),
      (send) =>
        <Value = unknown>(category: string) =>
          send<Value>({ category }),
    ),
    delete: reply('DELETE /api/merge-dev/accounts/{id}'),
    confirmConnection: json('POST /api/merge-dev/accounts/{id}/confirm-connection', 'body'),
    update: json('PATCH /api/merge-dev/accounts/{id}', 'body'),
    updateFieldMapping: json('PATCH /api/merge-dev/accounts/{id}/field-mapping', 'body'),
    updateFeatures: json('PATCH /api/merge-dev/accounts/{id}/features', 'body'),
    reLink: json('GET /api/merge-dev/accounts/{id}/re-link'),
    syncStatus: json('GET /api/merge-dev/accounts/{id}/sync-status'),
    resyncAccount: json('GET /api/merge-dev/accounts/{id}/resync'),
  },
  integrations: {
    list: json('GET /api/merge-dev/integrations'),
    create: json('POST /api/merge-dev/integrations/{id}', 'body'),
  },
  payslip: {
    list: optionalJson('GET /api/merge-dev/{accountId}/payslips', 'query', PERSONAL),
    get: optionalJson('GET /api/merge-dev/{accountId}/payslips/{payslipId}', 'none', PERSONAL),
  },
  timeoff: {
    list: optionalJson('GET /api/merge-dev/{accountId}/time-off', 'query', PERSONAL),
    get: optionalJson('GET /api/merge-dev/{accountId}/time-off/{timeOffId}', 'query', PERSONAL),
  },
  timeoffBalance: {
    list: optionalJson('GET /api/merge-dev/{accountId}/time-off-balance', 'query', PERSONAL),
  },
  ticketing: {
    list: optionalJson('GET /api/merge-dev/{accountId}/ticketing', 'query'),
    get: optionalJson('GET /api/merge-dev/{accountId}/ticketing/{ticketId}'),
    metadata: optionalJson('GET /api/merge-dev/{accountId}/ticketing/{ticketId}/metadata'),
    attachments: optionalJson('GET /api/merge-dev/{accountId}/ticketing/{ticketId}/attachments', 'query'),
    update: optionalJson('PATCH /api/merge-dev/{accountId}/ticketing/{ticketId}', 'body'),
    collections: { list: optionalJson('GET /api/merge-dev/{accountId}/ticketing/collections', 'query') },
  },
};
