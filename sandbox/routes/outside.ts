/*
 * Answers with two self-contained HTML pages: a film player on a dark ground, and a notice for all
 * addresses of the administration. Neither reads anything from the tenant.
 */
import { html } from 'hono/html';
import { router } from '../state';
import { filmAddress } from '../tenant/markup';

/** What lies beside the client: services that it shows in frames, and the platform's administration. */
export const outside = router();

outside.get('/sandbox/live/hosted/index/view-entry/ks/:access', (c) => {
  // The replacement is a path without a host, so the browser loads the film from the server that
  // delivered this page.
  const film = filmAddress().replace('{media}', '/api/media/halvern');
  return c.html(html`<!doctype html>
    <meta charset="utf-8" />
    <title>Halvern live</title>
    <style>
      body { margin: 0; background: #171719; }
      video { display: block; width: 100%; }
    </style>
    <video src="${film}" controls muted></video>`);
});

// One handler covers both path prefixes, so links into either area end in an explanation.
outside.on('GET', ['/tolvane/*', '/admin/*'], (c) =>
  c.html(html`<!doctype html>
    <html lang="en">
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>Administration</title>
    <style>
      body { display: grid; place-content: center; height: 100vh; margin: 0 24px; font: 17px system-ui, sans-serif; }
    </style>
    <p>The administration and the full editor are parts of the platform, which this sandbox does not have.</p>`),
);
