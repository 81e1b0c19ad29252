/**
 * The scope sent with the tracking events for publishing short films.
 */
export const SHORTS_TRACKING_SCOPE = 'Short Videos';
