import { html } from 'hono/html';
import { router } from '../state';
import { filmAddress } from '../tenant/markup';

/** Services beside the platform, as far as the client shows them in frames. */
export const outside = router();

outside.get('/sandbox/live/hosted/index/view-entry/ks/:access', (c) => {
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
