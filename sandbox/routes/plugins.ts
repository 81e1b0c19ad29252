/*
 * Describes plugins to the client and also serves the front ends that the client embeds for them.
 * Plugin records come from the fixed `PLUGINS` list, while the menu, the widget scripts and the
 * origin come from the tenant. The records point to the pages served further down, which run in
 * the browser and talk to the client by messages. Widgets are different: they are sent as
 * JavaScript that defines a custom element or hands a block definition to `window.defineBlock`.
 */
import { html } from 'hono/html';
import { elsewhere } from '../policy';
import { refuse, router, type SandboxContext, signedIn } from '../state';
import { elementOf, PLUGINS, type PluginLine, pluginInstallation } from '../tenant/plugins';

/** Applications and widgets that others have made: what the platform knows of them, and their own front ends. */
export const plugins = router();

plugins.get('/api/widgets', (c) => c.json({ data: c.get('visit').tenant.widgetScripts }));

plugins.get('/api/plugins/:id', (c) => {
  const plugin = PLUGINS.find(({ id }) => id === c.req.param('id'));
  if (!plugin) return refuse(c, 404, 'NotFoundException');
  const element = elementOf(plugin, c.get('visit').tenant.origin);
  // A plugin without an element is answered with an explicit `false`, so the client can tell it
  // from an unknown plugin, which gives 404.
  return c.json({ id: plugin.id, ...(element || { webcomponentPlugin: false }) });
});

plugins.get('/api/installations/:id', (c, next) => {
  // The path holds an installation id, not a plugin id, so each plugin's id is converted before
  // the comparison.
  const plugin = PLUGINS.find(({ id }) => pluginInstallation(id) === c.req.param('id'));
  return plugin ? c.json(installation(c, plugin)) : next();
});

plugins.get('/api/installations/:id/menu/managed', (c) => {
  const { nodes } = c.get('visit').tenant.menu;
  // Gathers the top menu nodes and their direct children; nodes further down are not searched.
  const all = [...nodes, ...nodes.flatMap((node) => node.children.data)];
  return c.json({ data: all.filter(({ installationID }) => installationID === c.req.param('id')) });
});

function installation(c: SandboxContext, plugin: PluginLine) {
  const { id, title } = plugin;
  const [english, german] = title;
  const { origin } = c.get('visit').tenant;
  // `kind` is a query string or empty. Both links lead to the same page, and `?edit` tells that
  // page to show itself as an editor.
  const forward = (kind: string) => ({ href: `/sandbox/plugins/${id}${kind}`, method: 'GET' });
  const texts = (entity_singular: string) => ({ entity_singular });
  // `targetURL` exists only for plugins that have a `target`, and it carries the reader's locale,
  // empty when nobody is signed in. The right `CONTENT` depends on the role, not on the person's
  // list of rights as it does for channels and pages.
  return {
    id: pluginInstallation(id),
    pluginID: id,
    config: { localization: { en_US: { title: english }, de_DE: { title: german } } },
    plugin: { config: { localization: { en_US: texts('poll'), de_DE: texts('Umfrage') } } },
    rights: ['editor', 'admin'].includes(signedIn(c)?.role.type ?? '') ? ['CONTENT'] : [],
    ...('target' in plugin && {
      targetURL: elsewhere(`${plugin.target}?locale=${signedIn(c)?.config.locale ?? ''}`, origin),
    }),
    links: { frontend_forward: forward(''), backoffice_forward: forward('?edit') },
  };
}

/**
 * Each row holds the machine in English and German, then its state in English and German. The page
 * below unpacks the rows by position, so a new row must keep this order.
 */
const MACHINES = [
  ['Press 1', 'Presse 1', 'running', 'läuft'],
  ['Press 2', 'Presse 2', 'stands still until 2 pm: new tool', 'steht bis 14 Uhr: neues Werkzeug'],
  ['Coating line', 'Lackierstraße', 'running', 'läuft'],
  ['Test bench', 'Prüfstand', 'running, free from 4 pm on', 'läuft, frei ab 16 Uhr'],
] as const;

/** A page of somebody else that only tells something. */
plugins.get('/sandbox/plugins/machines', (c) => {
  // `de` and `de_DE` both count as German. A missing or different locale gives English.
  const isGerman = c.req.query('locale')?.startsWith('de');
  // Each row is made with `html`, so its tags stay markup when the array is put into the page.
  // Plain strings would be escaped and shown as text.
  const rows = MACHINES.map(([machine, maschine, state, zustand]) =>
    isGerman
      ? html`<tr><th>${maschine}</th><td>${zustand}</td></tr>`
      : html`<tr><th>${machine}</th><td>${state}</td></tr>`,
  );
  return c.html(html`<!doctype html>
    <html lang="${isGerman ? 'de' : 'en'}">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>${isGerman ? 'Maschinen heute' : 'Machines today'}</title>
      <style>
        body { margin: 0; padding: 20px; font: 15px/1.5 system-ui, sans-serif; color: #171719; background: #fff; }
        th, td { padding: 8px 16px 8px 0; border-bottom: 1px solid #e2e2e4; text-align: start; vertical-align: top; }
      </style>
      <table>${rows}</table>
    </html>`);
});

/** Asks the client who it is, and for a page of the client when somebody presses the link. */
plugins.get('/sandbox/plugins/poll', (c) => {
  const isGerman = c.req.query('locale')?.startsWith('de');
  const text = (english: string, german: string) => (isGerman ? german : english);
  // The listener is in place before HELLO is posted, so the reply can't arrive too early. The
  // number in a message pairs request and reply: the page shows the answer to 1 and ignores the
  // one to 2, the request to open a link. A reply other than SUCCESS is shown as it comes.
  // Choosing a cover sets one button to pressed and the others to not pressed; nothing is sent or
  // stored. The heading tests `edit` against undefined because `?edit` arrives as an empty string,
  // which is falsy.
  return c.html(html`<!doctype html>
    <html lang="${text('en', 'de')}">
      <meta charset="utf-8" />
      <title>${text('Poll', 'Umfrage')}</title>
      <style>
        body { margin: 0; padding: 20px; font: 15px/1.5 system-ui, sans-serif; color: #171719; background: #f3f8f6; }
        h1 { margin: 0 0 12px; font-size: 17px; }
        button { display: block; width: 100%; margin-top: 8px; padding: 10px 14px; border: 1px solid #b9d2ca; border-radius: 6px; background: #fff; font: inherit; text-align: start; cursor: pointer; }
        button[aria-pressed="true"] { border-color: #0b5e55; background: #0b5e55; color: #fff; }
        p { margin: 12px 0 0; color: #545459; font-size: 13px; }
      </style>
      <h1>${c.req.query('edit') === undefined ? '' : text('Edit: ', 'Bearbeiten: ')}${text('Which cover shall the yearbook have?', 'Welchen Titel bekommt das Jahrbuch?')}</h1>
      <button aria-pressed="false">${text('The wind park in Malmö', 'Der Windpark in Malmö')}</button>
      <button aria-pressed="false">${text('The night shift in Kassel', 'Die Nachtschicht in Kassel')}</button>
      <button aria-pressed="false">${text('The first heat pump', 'Die erste Wärmepumpe')}</button>
      <p>${c.req.query('link') ?? ''}</p>
      <p><span id="answer"></span> <a href="#" id="news">${text('All posts', 'Alle Beiträge')}</a></p>
      <script>
        const buttons = [...document.querySelectorAll('button')];
        for (const button of buttons) {
          button.onclick = () => buttons.forEach((each) => each.setAttribute('aria-pressed', each === button));
        }
        addEventListener('message', ({ data }) => {
          const [kind, id, result] = data;
          if (id === 1) answer.textContent = kind === 'SUCCESS' ? 'Halvern ' + result.platform.version + ', ' + result.language.userContentLocale : result;
        });
        parent.postMessage(['HELLO', 1, []], '*');
        news.onclick = (event) => {
          event.preventDefault();
          parent.postMessage(['INVOCATION', 2, 'openLink', ['/']], '*');
        };
      </script>
    </html>`);
});

/**
 * Browsers refuse to run a module that comes without a JavaScript content type, so both widgets
 * are sent through here. Their code sits in template literals, where a dollar sign with a brace
 * would be filled in on the server; the energy widget therefore has to join its strings with plus
 * signs. That widget measures its bars against the largest plant, so 50 beside 200 is 25% wide. It
 * shows the list before it asks for the reader's location, and a failed request merely leaves no
 * name in bold.
 */
const script = (c: SandboxContext, code: string) => c.body(code, 200, { 'Content-Type': 'text/javascript' });

// The element reads `data-locale` when it is attached, so a later change of the attribute doesn't
// change the text. It appends to `cssText`, which keeps inline styles that the client has already
// set, such as a size.
plugins.get('/widgets/printshop.mjs', (c) =>
  script(
    c,
    `customElements.define('halvern-printshop', class extends HTMLElement {
  connectedCallback() {
    const isGerman = this.dataset.locale?.startsWith('de');
    this.style.cssText += 'display: flex; flex-direction: column; justify-content: center; padding: 0 20px; background: #fbf6ea;';
    this.innerHTML = isGerman
      ? '<strong>Druckerei</strong><span>Heute ist noch Platz für 40 Plakate. Fertig bis 15 Uhr.</span>'
      : '<strong>Print shop</strong><span>There is room for 40 more posters today. Ready by 3 pm.</span>';
  }
});`,
  ),
);

/** A widget as tenants write them: its settings are a list, and it greets whoever reads. */
plugins.get('/widgets/energy.mjs', (c) =>
  script(
    c,
    `window.defineBlock({
  blockDefinition: {
    name: 'halvern-energy',
    attributes: ['plants', 'unit'],
    label: 'Energy of our plants',
    configurationSchema: {
      type: 'object',
      required: ['plants'],
      properties: {
        plants: {
          type: 'array',
          title: 'Plants',
          minItems: 1,
          items: {
            type: 'object',
            required: ['name', 'energy'],
            properties: {
              name: { type: 'string', title: 'Name' },
              energy: { type: 'number', title: 'Energy' },
            },
          },
        },
        unit: { type: 'string', title: 'Unit', default: 'MWh' },
      },
    },
    factory: (Base, services) => class extends Base {
      async renderBlock(host) {
        const { plants = [], unit = 'MWh' } = this.parseAttributes();
        const most = Math.max(...plants.map(({ energy }) => energy));
        const list = document.createElement('dl');
        list.style.cssText = 'display: grid; grid-template-columns: auto 1fr auto; gap: 8px 12px; align-items: center; margin: 0;';
        for (const { name, energy } of plants) {
          const bar = document.createElement('div');
          bar.style.cssText = 'height: 10px; border-radius: 5px; background: #0b5e55; width: ' + (100 * energy) / most + '%';
          const [title, value] = [document.createElement('dt'), document.createElement('dd')];
          title.textContent = name;
          value.textContent = energy + ' ' + unit;
          value.style.margin = 0;
          list.append(title, bar, value);
        }
        host.replaceChildren(list);
        const { location } = await services.getUserInformation().catch(() => ({}));
        for (const title of list.querySelectorAll('dt')) {
          if (title.textContent === location) title.style.fontWeight = 700;
        }
      }
    },
  },
});`,
  ),
);
