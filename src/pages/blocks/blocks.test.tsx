/*
 * Draws blocks in a browser page and checks what readers, editors and tenants' scripts get from
 * them. The helper show writes markup into a page and waits until its blocks stand; defineWidget
 * hands over a widget as a script would. A custom element's name cannot be released again within a
 * window, so each test that brings widgets uses names of its own. The signed-in user is set before
 * every test and taken away after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { handleLocalAnchorLink } from '@/core/ui/links';
import { HELD_CONTENT, sanitize } from '@/core/util/html';
import { browserHistory } from '@/navigation/history';
import { RichText } from '@/news/richtext';
import { blocksStand } from './drawings';
import { unmarkBlocks } from './editing';
import { ContentBlockRegistry } from './registry';
import type { BlockRegistration } from './TenantBlock';

// The visibility tests count on membership in group a alone, and the placeholder tests on the name
// Ada.
beforeEach(() =>
  AuthMgr.setSessionInfo({ user: { id: 'u', groupIDs: ['a'], profile: { firstName: 'Ada' } } }),
);
afterEach(() => {
  document.body.replaceChildren();
  AuthMgr.setSessionInfo(null);
});

async function show(html: string, place = '<div class="page"></div>'): Promise<HTMLElement> {
  document.body.innerHTML = place;
  // Without a .page in the given place, its first element takes the markup; so a test can put a
  // block outside all pages.
  const page = (document.querySelector('.page') ?? document.body.firstElementChild) as HTMLElement;
  page.innerHTML = html;
  // Callers look at the drawn blocks right away, so the wait belongs in here.
  await blocksStand(page);
  return page;
}

const text = (page: Element) => page.textContent?.trim();

test('a text that comes from an editor, a placeholder or outside never runs a script', async () => {
  // The placeholder splits the name of the scheme, so a check made before the placeholders are
  // filled would not recognise it.
  const link = 'java{{x}}script:alert(1)';
  // Escaped, so that the parser yields the text of a tag and no element. A picture appears only if
  // a block inserts that text as markup.
  const picture = '&lt;img src=x onerror=window.hacked=1&gt;';
  const page = await show(`
    <static-content-block widget-title="${picture}" title-link="${link}"><a href="${link}">a</a></static-content-block>
    <button-block link="${link}">b</button-block>
    <accordion-block><div data-panel><div data-title><a href="${link}">c</a></div></div></accordion-block>
    <infobox-block title="${picture}" text="&lt;a href='${link}'&gt;d&lt;/a&gt;"></infobox-block>
    <infobox-block><h1>${picture}</h1></infobox-block>`);
  const addresses = [...page.querySelectorAll('a')].map((element) => element.getAttribute('href'));
  // In document order these are the title's link, the link in the content, the button, the
  // accordion's title and the infobox text. Addresses from a link attribute become '#', while
  // written links lose their href.
  expect(addresses).toEqual(['#', null, '#', null, null]);
  expect(page.querySelector('[onerror]')).toBeNull();
});

// The spaces in " b , a " must not matter, and one matching group is enough. Where both conditions
// match, as in the fourth row, "unless" wins over "onlyif".
test.each([
  ['', true],
  ['group-visibility-onlyif=" b , a "', true],
  ['group-visibility-onlyif="b"', false],
  ['group-visibility-onlyif="a" group-visibility-unless="a"', false],
  ['device-visibility="mobile"', false],
  ['device-visibility="none"', false],
  ['device-visibility="all"', true],
])('a block with %s shows to a member of group a at a computer: %s', async (attributes, isShown) => {
  const page = await show(`<static-content-block ${attributes}><p>x</p></static-content-block>`);
  expect(text(page)).toBe(isShown ? 'x' : '');
});

test('a block keeps its parts while it moves or changes, and has its stored content back when it goes', async () => {
  const stored = '<p>Hello {{user.profile.firstName}}</p>';
  const page = await show(`<static-content-block>${stored}</static-content-block><p></p>`);
  const block = page.firstElementChild as HTMLElement;
  const paragraph = block.querySelector('p');
  expect(text(block)).toBe('Hello Ada');
  // Appending an element that is already in the page takes it out and puts it in again, so the
  // block is disconnected and connected in one step.
  page.append(block);
  block.setAttribute('background-color', 'rgb(1, 2, 3)');
  await vi.waitFor(() =>
    expect(block.querySelector<HTMLElement>('.widget-card')?.style.backgroundColor).toBe('rgb(1, 2, 3)'),
  );
  // The comparison is by identity: a block that drew its content anew would have an equal
  // paragraph, but not this one.
  expect(block.querySelector('p')).toBe(paragraph);
  block.remove();
  // The placeholder itself has to come back, not the name that was filled in for this reader. It
  // does not come at once, hence the wait.
  await vi.waitFor(() => expect(block.innerHTML).toBe(stored));
  expect(block.hasAttribute('class')).toBe(false);
  // Put back, the block must draw again from the content that it has just restored.
  page.append(block);
  await blocksStand(page);
  expect(text(block)).toBe('Hello Ada');
});

test.each([
  ['outside all pages', '<div id="elsewhere"></div>'],
  ['in the markup of an older widget', '<div class="page" data-widget-src="internal://x"></div>'],
])('%s a block stays as it is written', async (_, place) => {
  const html = '<button-block link="/a">A</button-block>';
  // Equal markup shows that the block has added neither attributes nor children.
  expect((await show(html, place)).innerHTML).toBe(html);
});

// The line break in the second one is an editor's filler, so a panel title with nothing else in it
// counts as empty.
test.each([
  '<infobox-block></infobox-block>',
  '<accordion-block><div data-panel><div data-title><br data-mce-bogus="1"></div></div></accordion-block>',
])('%s has nothing to show, not even its frame', async (html) => {
  expect((await show(html)).firstElementChild?.checkVisibility()).toBe(false);
});

test('opening a panel closes the other where the accordion says so, also for who comes back', async () => {
  const panel = (name: string) =>
    `<div data-panel><div data-title>${name}</div><div data-content>x</div></div>`;
  const attributes = 'expand-first-by-default="true" auto-collapse="true"';
  // Each call builds the elements anew, as for somebody who returns, so an open panel can come
  // only from the default or from what was remembered.
  const open = () => show(`<accordion-block ${attributes}>${panel('a')}${panel('b')}</accordion-block>`);
  const titles = (page: Element) => [...page.querySelectorAll<HTMLElement>('[data-title]')];
  const expanded = (page: Element) => titles(page).map((title) => title.getAttribute('aria-expanded'));
  const page = await open();
  expect(expanded(page)).toEqual(['true', 'false']);
  // Enter has to work like a click; the event bubbles so that listeners above the title hear it
  // too.
  const press = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true });
  titles(page)[1]?.dispatchEvent(press);
  await vi.waitFor(() => expect(expanded(page)).toEqual(['false', 'true']));
  expect(expanded(await open())).toEqual(['false', 'true']);
  // A new history entry, even for the same address, starts without the remembered panels, so the
  // first one is open by default again.
  browserHistory.push(location.pathname);
  expect(expanded(await open())).toEqual(['true', 'false']);

  // Another one with the same titles stays as it is.
  const twins = `<accordion-block>${panel('a')}</accordion-block>`.repeat(2);
  // The second of two equal accordions is opened and must be the open one after the rebuild, so
  // titles alone cannot tell them apart.
  titles(await show(twins))[1]?.dispatchEvent(press);
  await vi.waitFor(async () => expect(expanded(await show(twins))).toEqual(['false', 'true']));
});

test('a link leads to a place deep inside a closed panel', async () => {
  // The lines on both sides make the panel higher than the window, so the place comes into view
  // only by scrolling.
  const lines = '<p>line</p>'.repeat(200);
  const content = `${lines}<p id="deep">x</p>${lines}`;
  const page = await show(
    `<accordion-block><div data-panel><div data-title>a</div><div data-content>${content}</div></div></accordion-block>`,
  );
  handleLocalAnchorLink('#deep');
  const isInView = () => {
    // A missing element gives no top and counts as out of view.
    const { top } = page.querySelector('#deep')?.getBoundingClientRect() ?? {};
    return top !== undefined && top >= 0 && top < innerHeight;
  };
  // Opening and scrolling take time, so the position is asked for repeatedly, for three seconds at
  // most.
  await expect.poll(isInView, { timeout: 3000 }).toBe(true);
});

test('an editor gets back what was written in a block', async () => {
  const frame = document.body.appendChild(document.createElement('iframe'));
  const win = frame.contentWindow as Window & typeof globalThis;
  // The editor gives its body this class; here it stands in for a running editor.
  win.document.body.className = 'mce-content-body';
  // A frame has its own registry of custom elements, so the blocks have to be defined for its
  // window too.
  ContentBlockRegistry.defineBlocks(win);
  win.document.body.innerHTML =
    '<static-content-block widget-title="T"><p>Hello {{user.profile.firstName}}</p></static-content-block>';
  const block = win.document.body.firstElementChild as HTMLElement & { unmount(): void };
  // The block as a whole is closed to typing and only a part inside it is open. The value also
  // tells that the block has been drawn.
  await vi.waitFor(() => expect(block.contentEditable).toBe('false'));
  const paragraph = block.querySelector('[contenteditable="true"] > p') as HTMLElement;
  // Were the placeholder filled in here, saving would store one person's name for everybody.
  expect(paragraph.textContent).toBe('Hello {{user.profile.firstName}}');
  paragraph.textContent = 'Changed';
  block.unmount();
  await vi.waitFor(() => expect(block.innerHTML).toBe('<p>Changed</p>'));
});

test('a block that an editor has drawn is stored without the notes of the editor', () => {
  const list = (notes: string) => `<ul><li><a href="/a.pdf"${notes}>a.pdf</a></li></ul>`;
  const text = document.createElement('div');
  const block = text.appendChild(document.createElement('file-list-block'));
  // The attribute holds the stored content while the children are only a drawing. unmarkBlocks
  // must put the content in their place and drop the editor's data-mce-href.
  block.setAttribute(HELD_CONTENT, list(' data-mce-href="/a.pdf"'));
  block.innerHTML = '<div>drawn</div>';
  unmarkBlocks(text);
  expect(text.innerHTML).toBe(`<file-list-block>${list('')}</file-list-block>`);
});

/** A widget as a tenant's script brings it. */
function defineWidget(name: string): void {
  const blockDefinition: BlockRegistration['blockDefinition'] = {
    name,
    attributes: ['places'],
    factory: (Base) =>
      class extends Base {
        override renderBlock(host: HTMLElement) {
          host.textContent = JSON.stringify(this.parseAttributes());
        }
      },
  };
  window.defineBlock?.({ blockDefinition });
}

test('a script can use a widget in its next line, and the first of two stays', async () => {
  defineWidget('x-early');
  // x-early was handed over before this call and is looked for only after it. From here on a
  // definition takes effect at once, as x-next shows in the line after its own.
  await ContentBlockRegistry.takeBlocks();
  expect(customElements.get('x-early')).toBeDefined();
  defineWidget('x-next');
  expect(customElements.get('x-next')).toBeDefined();
  const factory = vi.fn();
  window.defineBlock?.({ blockDefinition: { name: 'x-next', attributes: [], factory } });
  const frame = document.body.appendChild(document.createElement('iframe'));
  ContentBlockRegistry.defineBlocks(frame.contentWindow as Window & typeof globalThis);
  // The second widget named x-next is dropped altogether: its factory runs neither for this window
  // nor for a later one.
  expect(factory).not.toHaveBeenCalled();
});

test('nobody edits a text before the scripts of the tenant have come', async () => {
  vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(false);
  const order: string[] = [];
  // Resolving the promise by hand fixes the moment at which the scripts arrive.
  const script = Promise.withResolvers<void>();
  ContentBlockRegistry.expectScripts(script.promise);
  const editing = ContentBlockRegistry.prepareEditing().then(() => order.push('editor'));
  // This has to finish while the script is still outstanding; if it waited for the script too, the
  // test would hang here.
  await ContentBlockRegistry.loadAhead();
  order.push('script');
  script.resolve();
  await editing;
  expect(order).toEqual(['script', 'editor']);
});

test('a widget of the tenant keeps its settings through every cleaning', async () => {
  defineWidget('x-places');
  await customElements.whenDefined('x-places');
  const widget = document.createElement('x-places') as HTMLElement & {
    widgetTitle: string;
    updateBlock(values: object): void;
  };
  const places = [{ name: 'Malmö' }];
  widget.updateBlock({ places, 'widget-title': 'Where --> there', 'device-visibility': 'everywhere' });
  // 'everywhere' is no value that device-visibility knows, so no attribute is written for it.
  expect(widget.getAttributeNames()).toEqual(['places', 'widget-title']);
  // The second cleaning must not damage what the first has let through. The arrow in the title and
  // the letter outside ASCII in the list make losses visible.
  const page = await show(sanitize(sanitize(widget.outerHTML)));
  await vi.waitFor(() => expect(text(page)).toBe(`Where --> there${JSON.stringify({ places })}`));
  // 'none' is not an encoded value, so it is read as plain text, and the change alone must make
  // the widget draw again.
  page.querySelector('x-places')?.setAttribute('places', 'none');
  await vi.waitFor(() => expect(text(page)).toBe('Where --> there{"places":"none"}'));
});

test('a widget that fails does not keep an editor from opening', async () => {
  const reported = vi.spyOn(window, 'reportError').mockImplementation(() => {});
  const factory = () => {
    throw new Error('no such widget');
  };
  window.defineBlock?.({ blockDefinition: { name: 'x-broken', attributes: [], factory } });
  // The failure goes to reportError instead of the script that called defineBlock.
  await vi.waitFor(() => expect(reported).toHaveBeenCalled());
  defineWidget('x-sound');
  await customElements.whenDefined('x-sound');
  const frame = document.body.appendChild(document.createElement('iframe'));
  const win = frame.contentWindow as Window & typeof globalThis;
  // x-sound was handed over after x-broken, so it would be lacking in the frame if one failure
  // ended the whole run.
  ContentBlockRegistry.defineBlocks(win);
  expect(win.customElements.get('x-sound')).toBeDefined();
  reported.mockRestore();
});

test('a text shows the widgets that become known after it was drawn', async () => {
  // The attribute holds a real line break, which must survive the way through the text; the JSON
  // below shows it escaped.
  const content = '<p>a</p><x-late places="one\ntwo"></x-late>';
  const { container } = await render(
    <div className="page">
      <RichText content={content} />
    </div>,
  );
  // As long as nobody has defined the widget, its tag is left out of the drawn text.
  expect(container.querySelector('x-late')).toBeNull();
  defineWidget('x-late');
  await vi.waitFor(() => expect(text(container)).toBe('a{"places":"one\\ntwo"}'));
});

test('a widget whose script does not come stays in the text as it is written', async () => {
  // The texts before may have asked for the widgets.
  appQueryClient.clear();
  vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(true);
  // The list names the element and its attribute, so both are known although the script itself
  // never arrives.
  const script = { url: '/nowhere.mjs', elements: ['x-gone'], attributes: ['note'] };
  vi.spyOn(window, 'fetch').mockResolvedValue(Response.json({ data: [script] }));
  const report = vi.spyOn(window, 'reportError').mockReturnValue();
  const { container } = await render(
    <div className="page">
      <RichText content='<x-gone note="kept">Written</x-gone>' />
    </div>,
  );
  // The markup is looked at only after the failure has been reported; earlier, the test could pass
  // before anything had gone wrong.
  await vi.waitFor(() => expect(report).toHaveBeenCalled());
  expect(container.querySelector('x-gone')?.outerHTML).toBe('<x-gone note="kept">Written</x-gone>');
});
