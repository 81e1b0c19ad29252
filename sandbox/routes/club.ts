import { html } from 'hono/html';
import { router } from '../state';

/** The site of the sports club, which the company's pages search and whose script they may run. */
export const club = router();

club.get('/sandbox/club/results', (c) =>
  c.html(html`<!doctype html>
    <html lang="en">
      <meta charset="utf-8" />
      <title>Results</title>
      <body style="margin: 40px; font: 16px system-ui, sans-serif">
        <h1>Results for “${c.req.query('q') ?? ''}”</h1>
        <p>Everybody has won.</p>
      </body>
    </html>`),
);

club.get('/sandbox/club/score.js', (c) =>
  c.body(
    `for (const place of document.querySelectorAll('.club-score')) place.textContent = we.util.ui.decodeHTML('Kassel 3, Leeds 3');`,
    200,
    { 'Content-Type': 'text/javascript' },
  ),
);
