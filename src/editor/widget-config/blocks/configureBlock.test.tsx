/*
 * Drives the configuration dialog in a browser and checks the markup that it hands to `onSubmit`.
 * Each test goes through `open`, which replaces the signed-in user, the network and the list of
 * plugins, opens the form for a piece of markup and waits for its OK button. The test then fills
 * in fields, presses buttons and polls until the expected result is there. Some tests that submit
 * nothing close their form through `end`, and tests that register a definition delete it again,
 * because that registry is shared.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { api } from '@/api/legacy/operations';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { toBase64JsonDataUrl } from '@/core/util/base64-json';
import { parseInert } from '@/core/util/dom';
import { addDefinition, definitions } from '@/pages/blocks/elements';
import { configureBlock } from './configureBlock';

const NAMED = { config: { localization: { en_US: { title: 'A' } } } };
/**
 * Replies by path. For other paths `open` answers with an error: 404 where the path ends in
 * `/gone`, 500 otherwise.
 */
const REPLIES: Record<string, object> = {
  '/api/menu/n': { id: 'n', ...NAMED },
  '/api/groups/g': { id: 'g', ...NAMED },
  '/api/users/u': { id: 'u', firstName: 'Ada' },
  '/api/installations/i': { id: 'i', pluginID: 'p', ...NAMED },
};

// The spies sit on shared objects, `AuthMgr`, `window` and `api`, and would otherwise outlast
// their test.
afterEach(() => vi.restoreAllMocks());

async function open(markup: string, role = 'editor') {
  vi.spyOn(AuthMgr, 'getUser').mockReturnValue({ id: 'e', role: { type: role } });
  vi.spyOn(window, 'fetch').mockImplementation(async (request) => {
    // `fetch` takes a request, a URL or a text. Relative addresses are resolved against the page,
    // and only the path counts, so a query makes no difference.
    const { pathname } = new URL(request instanceof Request ? request.url : String(request), location.href);
    const reply = REPLIES[pathname];
    if (reply) return Response.json(reply);
    // The two failures must be told apart: a record that is gone may be dropped from a block,
    // while one that merely failed to load has to stay. The ids `gone` and `lost` in the markup
    // below stand for these cases.
    const isGone = pathname.endsWith('/gone');
    const type = isGone ? 'NotFoundException' : 'InternalServerError';
    return Response.json({ type }, { status: isGone ? 404 : 500 });
  });
  // The id matches the `pluginID` of installation `i` above, which ties the two replies together.
  const plugins = { data: [{ id: 'p', ...NAMED, installations: { total: 1 } }] };
  vi.spyOn(api, 'getManagablePluginTypes').mockResolvedValue(plugins);
  const onSubmit = vi.fn<(block: Element) => void>();
  const end = await configureBlock({ block: parseInert(markup).firstElementChild as Element, onSubmit });
  const ok = page.getByRole('button', { name: 'ok-button' });
  await expect.element(ok).toBeVisible();
  // `written` looks at the calls when it is asked. Before the first submission it gives undefined,
  // so `waitFor` can repeat the check until the block arrives.
  return { onSubmit, end, ok, written: () => onSubmit.mock.lastCall?.[0].outerHTML };
}

// The pieces hold what a round trip through a form easily changes: escaped characters, a height of
// zero, a time with an offset, a record whose request fails. Confirming without a change must give
// back the same text to the letter.
test.each([
  '<accordion-block on-card="false"><div data-panel=""><div data-title="">R&amp;D <b>x</b> &lt;img&gt;</div><div data-content=""><p>a</p></div></div></accordion-block>',
  '<button-block link="/old" group-visibility-onlyif="lost, g">&lt;img src=x&gt; &amp; more</button-block>',
  '<create-post-block newspage-id="n" type="fab"></create-post-block>',
  '<embedded-block url="mailto:a" height="0" device-visibility="desktop" enable-interaction="false"></embedded-block>',
  '<file-list-block><ul><li data-type="pdf" data-update-time="2027-01-02T23:30:00+05:00"><a href="/a?b=1">a</a></li></ul></file-list-block>',
  '<group-subscription-block group-id="g"></group-subscription-block>',
  '<infobox-block widget-title="a"><h1>old</h1></infobox-block>',
  '<navigation-block show-icons="false"></navigation-block>',
  '<plugin-block installation-id="i" disable-interaction="true"></plugin-block>',
  '<static-content-block background-color="red"><p>a</p></static-content-block>',
  '<user-absence-block title-link="/a"></user-absence-block>',
  '<user-profile-block user-id="u"></user-profile-block>',
  '<user-profile-block user-id="kept back by a failure"></user-profile-block>',
])('what nobody has changed stays as it was written: %s', async (markup) => {
  const { ok, written } = await open(markup);
  await ok.click();
  await vi.waitFor(() => expect(written()).toBe(markup));
});

// The same missing group has two outcomes. When an editor confirms, the group is dropped and the
// attribute with it; when an employee does, the attribute stays as it was.
test.each([
  ['editor', '<service-now-block></service-now-block>'],
  ['employee', '<service-now-block group-visibility-onlyif="gone"></service-now-block>'],
])('of a group that is gone an %s leaves %s', async (role, expected) => {
  const block = '<service-now-block group-visibility-onlyif="gone"></service-now-block>';
  const { ok, written } = await open(block, role);
  await ok.click();
  await vi.waitFor(() => expect(written()).toBe(expected));
});

// An untouched block gains no attributes, but one change writes the shown defaults too. In the
// first case 300 also held for phones; once 900 is typed, `height-mobile="300"` must be written,
// or phones would follow the new height. Switching off and on again counts as a change although
// the value ends where it began.
test.each([
  [
    'the height on phones, which followed the other one',
    '<plugin-block installation-id="i" height="300"></plugin-block>',
    () => userEvent.fill(page.getByRole('spinbutton', { name: 'plugin.height.label' }), '900'),
    'height="900" height-mobile="300"',
  ],
  [
    'a switch that could not be on',
    '<embedded-block url="a" enable-interaction="false"></embedded-block>',
    () => page.getByRole('switch', { name: 'enable-interaction.label' }).click(),
    'enable-interaction="true" height="600" height-mobile="400" enable-scrolling="false"',
  ],
  [
    'a preset that was switched off and on again',
    '<navigation-block></navigation-block>',
    () => page.getByRole('switch', { name: 'show-icons' }).dblClick(),
    'show-icons="true"',
  ],
])('the first change writes all that the form shows: %s', async (_, markup, change, expected) => {
  const { ok, written } = await open(markup);
  await change();
  await ok.click();
  await vi.waitFor(() => expect(written()).toContain(expected));
});

// The person is answered with 404, so the field counts as empty and the required rule stops the
// form. After a 500, as in the first table, the id would be kept.
test('a profile of somebody who is gone needs another person', async () => {
  const { ok, onSubmit } = await open('<user-profile-block user-id="gone"></user-profile-block>');
  await ok.click();
  await expect.element(page.getByText('forms.errors.mixed.required')).toBeVisible();
  expect(onSubmit).not.toHaveBeenCalled();
});

test('a new block says all that it is, once', async () => {
  const { ok, onSubmit, written } = await open('<embedded-block></embedded-block>');
  await ok.click();
  const address = page.getByTestId('embedded-config-url-field');
  await expect.element(address).toHaveFocus();
  await userEvent.fill(address, 'example.com');
  await userEvent.clear(page.getByRole('spinbutton', { name: 'height.label' }));
  await page.getByRole('switch', { name: 'enable-interaction.label' }).click();
  // The second press comes while the first submission may still be under way, and it must not
  // submit again.
  await ok.dblClick();
  await vi.waitFor(() =>
    expect(written()).toBe(
      '<embedded-block url="https://example.com" height="600" height-mobile="400" enable-interaction="false" enable-scrolling="false" allow-fullscreen="false"></embedded-block>',
    ),
  );
  expect(onSubmit).toHaveBeenCalledOnce();
});

test('one press counts, also when the field that it leaves complains', async () => {
  const { ok } = await open('<button-block link="https://a.b">a</button-block>');
  const label = page.getByRole('textbox', { name: 'label.label' });
  await userEvent.clear(label);
  // The press is held for 200 ms near the button's edge. Meanwhile the emptied label loses the
  // focus and shows its error, which can move the button from under the pointer. That the focus
  // returns to the label shows that the press has counted.
  await ok.click({ position: { x: 9, y: 3 }, delay: 200 });
  await expect.element(label).toHaveFocus();
});

test('without files the keyboard is led to the button that adds one', async () => {
  const { ok } = await open('<file-list-block></file-list-block>');
  await ok.click();
  await expect.element(page.getByText('min-items')).toBeVisible();
  // An empty list has no field that could take the focus, so the upload button gets it.
  expect(document.activeElement?.matches('.ds-file-upload button')).toBe(true);
});

test('a press beside the form closes it, unless something was filled in', async () => {
  const markup = '<button-block link="https://a.b">a</button-block>';
  // The area beside the form is found from the button outwards, as the nearest ancestor that has a
  // status but no role. A click 3 pixels from its corner misses the form.
  const pressBeside = () =>
    userEvent.click(ok.element().closest('[data-status]:not([role])') as Element, {
      position: { x: 3, y: 3 },
    });
  const { ok } = await open(markup);
  // The element itself is kept, because a locator would search again and could not tell whether
  // this very button has gone.
  const button = ok.element();
  await pressBeside();
  await vi.waitFor(() => expect(button.isConnected).toBe(false));
  const { written } = await open(markup);
  await userEvent.fill(page.getByRole('textbox', { name: 'label.label' }), 'New');
  await pressBeside();
  // `ok` comes from the first form, but a locator searches afresh and so finds the button of the
  // second. That it is still there shows that the press beside the form did not close it.
  await ok.click();
  await vi.waitFor(() => expect(written()).toContain('New'));
});

test('where short films come from is not said by the kind of the source', async () => {
  const { ok, onSubmit, end } = await open('<short-videos-block></short-videos-block>');
  // The kind alone names no channel, so the source is still missing and the form must refuse.
  await page.getByRole('radio', { name: 'source-type.channel' }).click();
  await ok.click();
  await expect.element(page.getByRole('alert')).toBeVisible();
  expect(onSubmit).not.toHaveBeenCalled();
  // The refused form is still open and would stand in the way of the next test.
  end();
});

// The bare `&` becomes an entity, the bold text stays, and the image with its handler drops out.
// The extra attribute is there because the first change writes out what the form shows.
test('what is typed into a label keeps its formatting and runs nothing', async () => {
  const { ok, written } = await open('<button-block link="/old">a</button-block>');
  await userEvent.fill(
    page.getByRole('textbox', { name: 'label.label' }),
    'R&D <b>x</b><img src=x onerror=a()>',
  );
  await ok.click();
  await vi.waitFor(() =>
    expect(written()).toBe(
      '<button-block link="/old" open-in-mobile-browser="false">R&amp;D <b>x</b></button-block>',
    ),
  );
});

// Each paragraph becomes one line of the text field, with its tags kept and escaped brackets still
// escaped. Clearing the title must leave both paragraphs as they were.
test('an older info box shows its texts, and what is taken out of it is gone', async () => {
  const { ok, written } = await open(
    '<infobox-block><h1>R&amp;D &lt;i&gt;</h1><p>a &amp; <b>b</b></p><p>&lt;img src=x&gt;</p></infobox-block>',
  );
  const text = page.getByRole('textbox', { name: 'infobox.text.label' });
  await expect.element(text).toHaveValue('a & <b>b</b>\n&lt;img src=x&gt;');
  await userEvent.clear(page.getByRole('textbox', { name: 'infobox.title.label' }));
  await ok.click();
  await vi.waitFor(() =>
    expect(written()).toMatch('><p>a &amp; <b>b</b></p><p>&lt;img src=x&gt;</p></infobox-block>'),
  );
});

// The editor's filler line break is all that stands in this title. It must count as empty, or the
// required rule would let it pass.
test('a title that was never written is missing', async () => {
  const empty = '<br data-mce-bogus="1">';
  const { ok, end } = await open(
    `<accordion-block><div data-panel=""><div data-title="">${empty}</div></div></accordion-block>`,
  );
  await ok.click();
  await expect.element(page.getByRole('textbox', { name: 'panel-title.placeholder' })).toHaveValue('');
  await expect.element(page.getByRole('alert')).toHaveTextContent('mixed.required');
  end();
});

test('the lists of a tenant’s widget grow and shrink, and are not lost to a press beside the form', async () => {
  const name = { type: 'string', title: 'Name' };
  const items = { type: 'object', required: ['name'], properties: { name } };
  addDefinition({
    name: 'x-list',
    attributes: ['piers'],
    factory: () => HTMLElement,
    configurationSchema: { type: 'object', properties: { piers: { type: 'array', title: 'Piers', items } } },
  });
  // The attribute keeps the list as JSON in a data URL. The steps below lead from A, B to B by
  // removing the first, to B and an empty row by adding, to B, C by typing, and to C, B by moving
  // up.
  const piers = toBase64JsonDataUrl([{ name: 'A' }, { name: 'B' }]);
  const { ok, written } = await open(`<x-list piers="${piers}"></x-list>`);
  await page.getByRole('button', { name: 'list.remove' }).first().click();
  // The pressed button went with its row, so the focus must pass to the one that remains.
  await expect.element(page.getByRole('button', { name: 'list.remove' })).toHaveFocus();
  // The removal counts as a change, so this press leaves the form open; the next step needs it.
  await userEvent.click(ok.element().closest('[data-status]:not([role])') as Element, {
    position: { x: 3, y: 3 },
  });
  await page.getByRole('button', { name: 'list.add' }).click();
  // `nth` counts from zero, so this is the second row, the one just added.
  await expect.element(page.getByRole('textbox', { name: 'Name' }).nth(1)).toHaveFocus();
  await ok.click();
  // Once, at the field.
  await expect.element(page.getByRole('alert')).toBeVisible();
  // Typed without a click first: the refused submission has put the focus into the empty field.
  await userEvent.keyboard('C');
  const up = page.getByRole('button', { name: 'list.up' });
  await up.last().click();
  // The focus moves with the row, from the last button to the first.
  await expect.element(up.first()).toHaveFocus();
  await ok.click();
  const expected = toBase64JsonDataUrl([{ name: 'C' }, { name: 'B' }]);
  await vi.waitFor(() => expect(written()).toBe(`<x-list piers="${expected}"></x-list>`));
  // The registry outlasts the test, so the definition has to be taken out by hand.
  definitions.delete('x-list');
});

test('the widget of a tenant has the fields that its schema declares', async () => {
  addDefinition({
    name: 'x-widget',
    attributes: ['count', 'is-on', 'secret', 'kind'],
    factory: () => HTMLElement,
    label: 'Mine',
    configurationSchema: {
      type: 'object',
      properties: {
        count: { type: 'number', title: 'Count' },
        'is-on': { type: 'boolean', title: 'On' },
        secret: { type: 'string' },
        kind: { type: 'string', default: 'a' },
      },
      required: ['secret'],
    },
    uiSchema: {
      'ui:order': ['is-on'],
      secret: { 'ui:widget': 'hidden' },
      'widget-title': { 'ui:widget': 'hidden' },
      'device-visibility': { 'ui:title': 'Where' },
    },
  });
  const first = await open('<x-widget count="3" is-on="false" secret="s"></x-widget>');
  // Without `exact`, the name would also match switches that merely contain these letters, in
  // either case.
  await expect.element(page.getByRole('switch', { name: 'On', exact: true })).not.toBeChecked();
  // `elements` answers at once with an empty list where nothing matches, so absence can be checked
  // without waiting.
  expect(page.getByRole('textbox', { name: 'common.title' }).elements()).toEqual([]);
  await expect.element(page.getByRole('group', { name: 'Where' })).toBeVisible();
  // An emptied number takes its attribute away. The same change brings in the default `kind="a"`,
  // while the hidden `secret` is carried along unseen.
  await userEvent.clear(page.getByRole('textbox', { name: 'Count' }));
  await first.ok.click();
  await vi.waitFor(() =>
    expect(first.written()).toBe('<x-widget is-on="false" secret="s" kind="a"></x-widget>'),
  );
  first.end();

  // Nobody could see what is wrong at a field that does not show.
  const second = await open('<x-widget count="3"></x-widget>');
  await second.ok.click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('secret');
  expect(second.onSubmit).not.toHaveBeenCalled();
  second.end();
  definitions.delete('x-widget');
});
