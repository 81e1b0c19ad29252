/*
 * Appends reported events to the tenant's list, with the path they came in on, and refuses bodies
 * without a textual event name. Reports of logouts are acknowledged but not kept.
 */
import { readRecord, refuse, router } from '../state';

/** Activities and page views that the client reports. */
export const tracking = router();

for (const path of ['/tracking/event', '/api/tracking/view/:kind/:id']) {
  tracking.post(path, async (c) => {
    const record = await readRecord(c);
    if (typeof record?.event !== 'string') return refuse(c, 400, 'InvalidParameterException', 4003);
    c.get('visit').tenant.events.push({ path: c.req.path, ...record });
    return c.body(null, 204);
  });
}

tracking.post('/api/debug/logouts', (c) => c.body(null, 204));
