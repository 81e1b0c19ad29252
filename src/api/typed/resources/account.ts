/*
 * Names the operations around an account as one table, to be bound to a client. Most rows state
 * just the route, what is sent and how the reply is read. Two differ: `wellknown.update` takes the
 * body before the platform, the reverse of the usual order, and `deactivate` sends its token as a
 * header.
 */
import { json, nothing, type ResourceClient, reply, via } from '../resource';

/** Sessions, ways to sign in, legal texts, and what the native apps register. */
export const account = {
  auth: {
    discover: json('GET /auth/discover'),
    email: json('GET /auth/email'),
    logout: reply('POST /auth/logout'),
    integrations: {
      list: json('GET /auth/external/jwt'),
      get: json('GET /auth/external/jwt/{id}'),
      create: json('POST /auth/external/jwt', 'untyped body'),
      update: json('PUT /auth/external/jwt/{id}', 'untyped body'),
      deleteAll: nothing('DELETE /auth/external/jwt'),
      delete: json('DELETE /auth/external/jwt/{id}'),
    },
    legal: { get: json('GET /auth/legal') },
    passwordPolicy: {
      get: json('GET /auth/passwordpolicy'),
      validate: nothing('POST /auth/passwordpolicy/validation', 'body'),
    },
  },
  sessions: {
    create: json('POST /api/sessions', 'body'),
    validateOtp: nothing('POST /api/sessions/current/otp', 'body'),
  },
  passkeys: {
    list: json('GET /api/passkeys'),
    challenge: json('POST /api/passkeys/challenge'),
    create: nothing('POST /api/passkeys', 'body'),
    delete: nothing('DELETE /api/passkeys/{id}'),
    validate: nothing('POST /api/passkeys/validate', 'body'),
  },
  recoveries: { create: json('POST /api/recoveries', 'body') },
  wellknown: {
    getCurrent: json('GET /api/domain-association/current'),
    update: via(
      nothing('POST /api/domain-association/{platform}', 'body'),
      (send) => (body: object, platform: string, signal?: AbortSignal) => send(platform, body, signal),
    ),
  },
  pushNotifications: {
    register: json('POST /api/push/installation', 'body'),
    // Written out instead of made by `nothing` alone, because the headers of a row are fixed when
    // it is made and the token is known only at the call. `'none'` is there to reach the settings
    // behind it; the operation takes no signal.
    deactivate:
      (client: ResourceClient) =>
      ({ token }: { token: string }) => {
        const headers = { 'corvantel-warbler-token': token };
        return nothing('POST /api/push/installation/deactivate', 'none', { headers })(client)();
      },
  },
};
