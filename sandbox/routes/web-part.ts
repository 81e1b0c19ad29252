/*
 * Serves one static page that frames the client and exchanges messages with it in both directions.
 * What the frame posts is parsed as JSON and listed by command and url; for openDialog the url is
 * also loaded into the dialog's own frame. The buttons post their command to the client as a JSON
 * string of the same kind.
 */
import { html } from 'hono/html';
import { router } from '../state';

/** A page of another system that shows the client in a frame, tells what it says and gives it commands. */
export const webPart = router();

// The script reaches client, messages and dialog as globals that the browser makes from the id
// attributes, so renaming an id breaks it. A data-url is resolved against this page's location; a
// button without one sends no url at all, because JSON.stringify drops undefined.
webPart.get('/sandbox/web-part', (c) =>
  c.html(html`<!doctype html>
    <meta charset="utf-8" />
    <title>Team site</title>
    <style>
      body { margin: 24px; font: 15px/1.5 system-ui, sans-serif; }
      iframe { display: block; width: 100%; height: 560px; margin: 12px 0; border: 1px solid #ccc; }
      dialog { width: 80vw; }
    </style>
    <h1>Team site</h1>
    <button data-command="navigate" data-url="/?embedMode=sharepoint&again">Navigate</button>
    <button data-command="kx_logout" data-url="/sandbox/web-part">Sign out</button>
    <button data-command="setScrollbar">Hide the scroll bar</button>
    <iframe id="client" title="Client" src="/?embedMode=sharepoint"></iframe>
    <ol id="messages"></ol>
    <dialog id="dialog"><iframe title="Dialog"></iframe><button onclick="dialog.close()">Close</button></dialog>
    <script>
      addEventListener('message', ({ source, data }) => {
        if (source !== client.contentWindow || typeof data !== 'string') return;
        const { command, url } = JSON.parse(data);
        const line = document.createElement('li');
        line.textContent = command + ' ' + url;
        messages.append(line);
        if (command !== 'openDialog') return;
        dialog.firstElementChild.src = url;
        dialog.showModal();
      });
      for (const button of document.querySelectorAll('[data-command]')) {
        button.onclick = () => {
          const { command, url } = button.dataset;
          const message = { command, url: url && new URL(url, location).href, data: { visible: false } };
          client.contentWindow.postMessage(JSON.stringify(message), '*');
        };
      }
    </script>`),
);
