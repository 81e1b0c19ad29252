import { json } from '../resource';

// Rows of the tree that stand apart, so that whoever shows people does not load all the others.

export const getUser = json('GET /api/users/{id}', 'none', {
  headers: { Accept: 'application/vnd.corvantel.accessors.user.v2+json' },
});

export const getProfile = json('GET /api/profiles/{id}', 'none', { headers: { 'Accept-Version': '2.0' } });
