/*
 * Opens the real forms of the widgets in a browser and compares the code they submit with the code
 * they were given. `openForm` goes the way of an editor: it renders the stored html, reads the
 * values from the island, opens the dialog with them and catches what is submitted. One set of
 * cases changes the title and expects nothing else to move, another confirms untouched forms, and
 * the last test types text into an info box. The widgets must be loaded before the first case,
 * since `widgetOf` looks them up.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { FlagMgr } from '@/core/flags';
import { parseInert } from '@/core/util/dom';
import { loadWidgets, readValues, renderIslands, widgetOf } from '@/editor/richtext/plugins/widgets/islands';

beforeAll(async () => {
  FlagMgr.setDeployedFlags(['intranet_content_widgets', 'service_now_widget']);
  await loadWidgets();
});

// Takes the spy off `fetch` again, which `openForm` sets anew for each case.
afterEach(() => vi.restoreAllMocks());

const widget = (name: string, attributes: string, content: string) =>
  `<div data-widget-src="internal://corvantel.content.widgets.${name}" data-widget-type="${name}" ${attributes}>${content}</div>`;

/**
 * Escaped markup that has to stay text. If reading or writing lost one level of escaping, an `img`
 * element would appear and the comparison would fail.
 */
const WRITTEN = '&lt;img src="x" onerror="a()"&gt; &amp; more';

/** Opens the form of a widget as it stands in an editor. */
async function openForm(html: string) {
  // Requests through `fetch` are answered with an error, so the forms have to open and submit
  // without data from a server.
  vi.spyOn(window, 'fetch').mockImplementation(async () => Response.json({}, { status: 500 }));
  const island = parseInert(await renderIslands(html)).querySelector('[data-react-src]') as Element;
  const kind = widgetOf(island.getAttribute('data-react-src'));
  const onSubmit = vi.fn<(code: string) => void>();
  const context = { isEdit: true, widgetWrapperHTML: island.outerHTML };
  const values = readValues(island);
  await kind?.renderDialog?.(onSubmit, () => {}, values, context);
  const dialog = page.getByRole('dialog');
  // The code for unchanged values is worked out before anything is pressed, so a test can compare
  // it with what the form submits later.
  return {
    dialog,
    /** The editor leaves a widget with this code where it stands. */
    sameCode: parseInert(kind?.getCode(values, island.outerHTML) ?? ''),
    // Waits until the dialog has left the document, so that the next case does not find two. If
    // nothing was submitted, an empty string is parsed and the comparison with a widget fails.
    async confirm() {
      await dialog.getByRole('button', { name: 'ok-button' }).click();
      await vi.waitFor(() => expect(document.getElementById('widget-config-modal')).toBeNull());
      return parseInert(onSubmit.mock.lastCall?.[0] ?? '');
    },
  };
}

// The cases mix escaped text, nested markup and attributes that the forms might drop or reorder: a
// style, a card that is switched off, classes, a `tabindex`.
test.each([
  widget(
    'Accordion',
    'data-widget-title="T & T" data-widget-conf-auto-collapse="true"',
    `<div data-panel=""><div data-title="">${WRITTEN}</div><div data-content=""><p>a</p></div></div>`,
  ),
  widget(
    'Button',
    'style="text-align: center;" data-widget-conf-device-visibility="mobile" data-widget-conf-href="mailto:a@a.example" data-widget-conf-open-in-mobile-browser="false"',
    WRITTEN,
  ),
  widget(
    'FileList',
    'data-widget-on-card="false"',
    '<ul><li data-type="pdf" data-update-time="2026-11-03"><a href="https://a.example/a.pdf">a</a></li></ul>',
  ),
  widget(
    'HeroImage',
    'data-widget-conf-background-image-url="https://a.example/a.png" data-widget-conf-mobile-zone="left"',
    '<div data-heading=""><p>A</p></div><div data-description=""></div>',
  ),
  widget('Infobox', 'data-widget-conf-type="idea" data-widget-on-card="true"', `<h1>A</h1><p>${WRITTEN}</p>`),
  widget(
    'Portfolio',
    '',
    `<div data-panel="" data-panel-image="" data-panel-link="https://a.example/"><div data-panel-title="">${WRITTEN}</div><div data-panel-description=""><p>a</p></div></div>`,
  ),
  widget(
    'QuickLinks',
    'data-widget-conf-design="2" data-widget-conf-type="tiles"',
    '<ul><li class="own"><img class="custom-icon-image" src="https://a.example/a.png"><a href="https://a.example/" data-title="A" tabindex="0">A</a></li></ul>',
  ),
  widget(
    'StaticContent',
    'data-widget-conf-design="2" data-widget-on-card="false" data-widget-conf-background-color="#eeeeee"',
    '<p>a</p>',
  ),
])('whoever changes the title of a widget changes nothing else: %s', async (html) => {
  const { dialog, confirm } = await openForm(html);
  // Relies on the title being the first text field in the form of each widget listed above.
  await dialog.getByRole('textbox').first().fill('New');
  // The expectation is the input itself with one attribute set, which also adds a title to the
  // cases written without one. Both sides are parsed, so differences in how the html is spelled do
  // not count.
  const expected = parseInert(html);
  expected.firstElementChild?.setAttribute('data-widget-title', 'New');
  expect(await confirm()).toEqual(expected);
});

// Here the yardstick is `getCode` for the values as they were read, not the html above, since that
// is the code with which the editor leaves the widget alone.
test.each([
  widget(
    'QuickLinks',
    'data-widget-conf-design="2" data-widget-conf-type="list"',
    '<ul><li><a href="a.example">A</a></li></ul>',
  ),
  widget('NewsFeed', 'data-widget-conf-design="2" data-widget-conf-newspage-id="n"', ''),
  // A changed one would become one of the second design.
  widget('StaticContent', '', '<p>a</p>'),
  '<service-now-block data-widget-src="internal://corvantel.content.widgets.ServiceNow" data-widget-type="ServiceNow"></service-now-block>',
])('a form that is confirmed as it was leaves a widget as it was written: %s', async (html) => {
  const { confirm, sameCode } = await openForm(html);
  expect(await confirm()).toEqual(sameCode);
});

test('the lines of an info box are paragraphs, and what was typed runs no script', async () => {
  const { dialog, confirm } = await openForm(widget('Infobox', '', '<h1>A</h1><p>a</p>'));
  // The last text field holds the lines below the heading. Of the three lines typed, the blank one
  // yields no paragraph, so two remain: `one`, and the line where `&` is written as an entity and
  // the picture has lost its `onerror`. The heading `A` is kept from the widget as it was.
  await dialog.getByRole('textbox').last().fill('one\n\ntwo & <img src="x" onerror="a()">');
  const code = await confirm();
  expect(code.querySelector('div')?.innerHTML).toBe('<h1>A</h1><p>one</p><p>two &amp; <img src="x"></p>');
});
