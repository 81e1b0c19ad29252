import { json } from '../resource';

/** A row of the tree that stands apart, so that whoever shows a person does not load all the others. */
export const getProfile = json('GET /api/profiles/{id}', 'none', { headers: { 'Accept-Version': '2.0' } });
