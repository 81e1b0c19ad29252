/*
 * Tests how widget markup is replaced, filled with the reader's data, dropped or ended, and how
 * visibility is decided. A small Box class is put into the registry, box writes markup that asks
 * for it, and show runs a full pass over a root in the document. Tests about ending skip show
 * where they need to step in before the pass is over. Page, session and call counts are cleared
 * after each test, since all of them are shared.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { we } from '@/core/device';
import { zudu } from '@/core/registry';
import { legacyWidgets } from '@/startup/legacy-widgets';
import { isWidgetVisible } from './visibility';
import { WidgetManager } from './WidgetManager';
import type { LegacyWidget, WidgetConfig } from './widget';

/**
 * All boxes share this one spy, so its count is the sum over every box in a test.
 */
const dispose = vi.fn();

/** Shows its inner markup, in which further widgets may stand. */
class Box implements LegacyWidget {
  /**
   * The case of a later major version asks for 2.0 against this number.
   */
  static version = '1.0.0';
  wrapperClassName = 'box-wrapper';
  dispose = dispose;
  constructor(readonly config: WidgetConfig) {}

  getWidget(): HTMLElement {
    const element = document.createElement('div');
    // The label goes in as markup, not as text, so tags left in a filled value would become
    // elements and show up in the checks.
    element.innerHTML = `${this.config.label ?? ''}${this.config.innerHTML}`;
    return element;
  }
}
zudu.setModule('corvantel.content.widgets.Box', Box);
// The same class under a second path shows that a widget can be refused for its path alone.
zudu.setModule('we.ui.widget.Box', Box);
// The class is already set above, so this entry has nothing to fetch.
legacyWidgets['corvantel.content.widgets.Box'] = async () => {};

const box = (attributes = '', content = '') =>
  `<div data-widget-src="internal://corvantel.content.widgets.Box" ${attributes}>${content}</div>`;

async function show(html: string) {
  const root = document.createElement('div');
  root.innerHTML = html;
  document.body.append(root);
  const manager = new WidgetManager();
  await manager.render(root);
  return { root, manager };
}

afterEach(() => {
  document.body.replaceChildren();
  AuthMgr.setSessionInfo(null);
  vi.clearAllMocks();
});

test('widgets inside widgets are shown, and what the reader is told about themselves is filled in', async () => {
  AuthMgr.setSessionInfo({ user: { id: 'u', profile: { firstName: 'Ada <b>"L"</b>' } } });
  // This box stands inside the outer one and is found only in a later round, once the outer one is
  // in place.
  const inner = box('data-widget-title="Inner" data-widget-title-link="javascript:alert(1)"');
  // Only the first placeholder has a value to show. The inherited constructor and the unknown
  // field must both come out empty, so the label is just the name without its tags.
  const label = 'data-widget-conf-label="{{user.profile.firstName}}{{user.constructor.name}}{{user.gone}}"';
  // Here the name lands inside a quoted attribute, where its own quotes must not end the value.
  const content = `<i title="{{user.profile.firstName}}"></i>${inner}`;
  const { root } = await show(box(`class="wide" data-widget-on-card="true" ${label}`, content));
  const [outer, nested] = root.querySelectorAll('.content-widget-wrapper');
  // The order comes from the steps: the wrapper's own classes, then the card's, then those written
  // on the markup.
  expect(outer?.className).toBe('content-widget-wrapper box-wrapper widget-on-card wide');
  // "Inner" is the title of the nested widget, whose text counts as part of the outer one.
  expect(outer?.textContent).toBe('Ada "L"Inner');
  expect(outer?.querySelector('i')?.title).toBe('Ada "L"');
  // A script address does not survive as a link; the title leads to "#" instead.
  expect(nested?.querySelector('h2 a')?.getAttribute('href')).toBe('#');
});

test('an address gets the value of its placeholder as it is, also in a record', async () => {
  // The ampersand and both kinds of quotes would be changed if the value were escaped for markup
  // or broke out of its record.
  const address = 'https://a.example/x?y=1&z="O\'B"';
  AuthMgr.setSessionInfo({ user: { id: 'u', profile: { firstName: address } } });
  const site = '{{user.profile.firstName}}';
  const { root } = await show(
    `<div data-widget-src="internal://corvantel.content.widgets.ExternalSearchBar" data-widget-title="a" data-widget-title-link="${site}" data-widget-conf-url="${site}"></div>${box(`data-widget-conf-label='[{"url":"${site}"}]'`)}`,
  );
  expect(root.querySelector('h2 a')?.getAttribute('href')).toBe(address);
  expect(root.querySelector('form')?.getAttribute('action')).toBe(address);
  // The record is parsed before its strings are filled and written out again afterwards, so the
  // quotes in the address are escaped and the result is still valid JSON.
  expect(JSON.parse(root.querySelector('.box-wrapper')?.textContent ?? '')).toEqual([{ url: address }]);
});

test.each([
  ['an unknown class', 'data-widget-src="internal://corvantel.content.widgets.None"'],
  ['a class that is no widget of content', 'data-widget-src="internal://we.ui.widget.Box"'],
  ['an unknown loader', 'data-widget-src="other://corvantel.content.widgets.Box"'],
  [
    'a later major version',
    'data-widget-src="internal://corvantel.content.widgets.Box" data-widget-version="2.0"',
  ],
  [
    'another audience',
    'data-widget-src="internal://corvantel.content.widgets.Box" data-widget-visible-onlyif-groups="g"',
  ],
])('a widget with %s leaves, the others stay', async (_, attributes) => {
  // The sound box beside each refused widget shows that a failure stays with its own element.
  const { root } = await show(`<div ${attributes}></div>${box()}`);
  // Both must be gone: the refused one is removed, the sound one is replaced by its wrapper.
  expect(root.querySelectorAll('[data-widget-src]')).toHaveLength(0);
  expect(root.querySelectorAll('.content-widget-wrapper')).toHaveLength(1);
});

test('a news widget without a source says so under a title that leads nowhere, or hides with it', async () => {
  const stage = (title: string, option: string) =>
    `<div data-widget-src="internal://corvantel.content.widgets.NewsStage" data-widget-title="${title}" data-widget-conf-${option}="true"></div>`;
  const { root } = await show(stage('Shown', 'title-all-link') + stage('Hidden', 'hide-if-empty'));
  const [shown, hidden] = root.querySelectorAll<HTMLElement>('.content-widget-wrapper');
  expect(shown?.textContent).toContain('startpage.widget.NewsStage.config-error');
  expect(shown?.querySelector('h2 a')).toBeNull();
  // This asks for the computed result, not for a class name, so it relies on show having put the
  // root into the document.
  expect(hidden?.checkVisibility()).toBe(false);
});

test('a text that is replaced takes its widgets with it', async () => {
  const { root, manager } = await show(box());
  root.innerHTML = box();
  await manager.render(root);
  // The second pass ends the box whose wrapper is no longer in the root. The new box lives on,
  // hence one call and not two.
  expect(dispose).toHaveBeenCalledTimes(1);
});

test('widgets that come after the text has gone end at once', async () => {
  const manager = new WidgetManager();
  const root = document.createElement('div');
  root.innerHTML = box() + box();
  // Not awaited: both boxes have been found but neither is in place yet, so dispose has nothing to
  // end. Each box then sees the flag when it arrives and ends itself, which makes two calls.
  const rendering = manager.render(root);
  manager.dispose();
  await rendering;
  expect(dispose).toHaveBeenCalledTimes(2);
});

test('a widget that fails when it ends does not keep the others from ending', async () => {
  // Keeps the expected error from reaching the real reporter and counts it.
  const report = vi.spyOn(window, 'reportError').mockReturnValue();
  // Only the first box throws; the second call must still come.
  dispose.mockImplementationOnce(() => {
    throw new Error('gone');
  });
  const { manager } = await show(box() + box());
  manager.dispose();
  expect(dispose).toHaveBeenCalledTimes(2);
  expect(report).toHaveBeenCalledTimes(1);
});

// Each row has a name, a question and the expected answer, all asked as on an Android phone app.
// An editor sees even what is for nobody, a matching environment condition outweighs the device,
// and an excluded group outweighs an admitted one.
test.each<[string, Parameters<typeof isWidgetVisible>[0], boolean]>([
  ['for computers, on a phone app', { variables: {}, deviceVisibility: 'desktop' }, false],
  ['for phones', { variables: {}, deviceVisibility: 'mobile' }, true],
  ['for nobody, in the editor', { variables: {}, deviceVisibility: 'none', isEditor: true }, true],
  [
    'with a condition that goes before the device',
    { variables: {}, deviceVisibility: 'desktop', opts: { environment: { onlyif: ' Android ' } } },
    true,
  ],
  [
    'for one of the groups',
    { variables: { user: { groupIDs: ['b'] } }, opts: { groups: { onlyif: 'a,b' } } },
    true,
  ],
  [
    'unless in a group',
    { variables: { user: { groupIDs: ['a', 'b'] } }, opts: { groups: { onlyif: 'a', unless: 'b' } } },
    false,
  ],
])('a widget %s', (_, question, isVisible) => {
  // The device facts are one shared object that is changed in place, so a copy is kept to put the
  // old values back.
  const facts = { ...we };
  Object.assign(we, { platform: 'android', mobile: true, native: 'android' });
  expect(isWidgetVisible(question)).toBe(isVisible);
  Object.assign(we, facts);
});
