/*
 * Sends widget markup through the editor and through the display and checks the result, mostly on
 * parsed elements instead of strings. The stored markup goes through its editing form,
 * renderIslands and storeIslands and has to come back the same; for the display, a fresh
 * WidgetManager renders each piece of markup. The last tests call writeLinks and readCrop
 * directly, with no widget around them. Flags and widgets are loaded once, before the first test.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { FlagMgr } from '@/core/flags';
import { parseInert } from '@/core/util/dom';
import { toEditingForm } from '@/editor/richtext/content';
import { loadWidgets, renderIslands, storeIslands } from '@/editor/richtext/plugins/widgets/islands';
import '@/pages/blocks/registry';
import { readCrop } from './croppedImage';
import { writeLinks } from './quickLinksMarkup';
import { WidgetManager } from './WidgetManager';

// The flags are set before the loading, so that whatever loadWidgets asks of them is already
// answered.
beforeAll(async () => {
  FlagMgr.setDeployedFlags([
    'intranet_content_widgets',
    'navigation_widget',
    'create_post_widget',
    'merge_dev_integration',
    'merge_dev_integration_experiments',
    'service_now_widget',
    'shorts_widget',
  ]);
  await loadWidgets();
});

const widget = (name: string, attributes = '', content = '', tag = 'div') =>
  `<${tag} data-widget-src="internal://corvantel.content.widgets.${name}" data-widget-type="${name}" ${attributes}>${content}</${tag}>`;

const panel = (image: string, link: string) =>
  `<div data-panel="" data-panel-image="${image}"${link}><div data-panel-title=""><b>A</b></div><div data-panel-description=""><p>a</p></div></div>`;

/**
 * Line breaks are dropped on both sides, so they cannot count as a difference. Blanks between
 * attributes, such as the one that `widget` leaves when it gets no attributes, vanish in the
 * parsing.
 */
const tree = (html: string) => parseInert(html.replaceAll('\n', ''));

test.each([
  widget(
    'Accordion',
    'data-widget-conf-auto-collapse="true"',
    '<div data-panel=""><div data-title="">A</div><div data-content=""><p>a</p></div></div>',
  ),
  widget(
    'Button',
    'style="text-align: center;" data-widget-conf-href="/{{user.id}}" data-widget-other="x"',
    'Go, {{user.profile.firstName}}',
  ),
  widget('CreatePost', 'data-widget-conf-channel-id="a-1" data-widget-conf-type="fab"'),
  widget(
    'FileList',
    '',
    '<ul><li class="own" data-type="pdf"><a href="https://a.example/a.pdf">a</a></li></ul>',
  ),
  widget(
    'HeroImage',
    'data-widget-conf-background-overlay-opacity="0.4" data-widget-conf-crop-width="5"',
    '<div data-heading=""><p>A</p></div><div data-description=""></div>',
  ),
  widget('Infobox', 'data-widget-title="T" data-widget-conf-type="danger"', '<h1>A</h1><p>a<br>b</p>'),
  widget('Navigation', 'data-widget-conf-root-id="a" data-widget-on-card="false"'),
  widget('Plugin', 'data-widget-conf-installation-id="a"'),
  widget('Portfolio', '', panel('', '') + panel('https://a.example/a.png', ' data-panel-link="/pages/a"')),
  widget(
    'QuickLinks',
    'data-widget-conf-design="2" data-widget-conf-direction="horizontal"',
    '<ul><li style="color: red;"><span class="icon we-icon">a</span><a href="/a">&lt;b&gt;</a></li></ul>',
  ),
  widget('ServiceNow', 'data-widget-title="T"', '', 'service-now-block'),
  widget('ShortVideos', 'data-widget-conf-shorts-source="{}"'),
  widget('StaticContent', 'class="wide"', `<p>a</p>${widget('Button', '', 'b')}<p>c</p>`),
  widget(
    'StaticContent',
    'data-widget-conf-design="2"',
    `<p>{{branch.name}}</p>${widget('Infobox', '', '<p>b</p>')}`,
  ),
  widget('UserAbsence', 'data-widget-conf-render-time-off="false"'),
  widget('UserPayslips', 'data-widget-visible-unless-groups="a"'),
  widget('UserProfile', 'data-widget-conf-user-id="a"'),
  widget('UserTasks', 'data-widget-conf-tasks-data-source="{}"'),
])('what is stored is stored again after an editor has shown it: %s', async (html) => {
  const shown = await renderIslands(toEditingForm(html));
  // Proves that the widget was really turned into its shown form. Without this, markup that passed
  // through untouched would also satisfy the comparison below.
  expect(parseInert(shown).querySelector('[data-widget-src]')).toBeNull();
  expect(tree(storeIslands(shown))).toEqual(tree(html));
});

test('a button keeps the side to which it was moved in the editor', async () => {
  const shown = await renderIslands(widget('Button', 'style="text-align: center;"', 'a'));
  // If the shown markup did not carry the alignment in just this spelling, the replacement would
  // change nothing and the test would fail.
  const stored = parseInert(storeIslands(shown.replace('text-align: center', 'text-align: right')));
  expect(stored.querySelector('div')?.style.textAlign).toBe('right');
});

async function show(html: string): Promise<HTMLElement> {
  const root = parseInert(html);
  await new WidgetManager().render(root);
  return root;
}

test('links show as tiles that fill their rows, and none of them runs a script', async () => {
  const link = '<li><a href="javascript:alert(1)">a</a></li>';
  const own = '<li style="background-color: red;"><a href="https://a.example/">a</a></li>';
  // One link with its own colour and six without make seven entries, hence the 7 in both class
  // names.
  const shown = await show(
    widget('QuickLinks', 'data-widget-conf-tile-bg-color="blue"', `<ul>${own}${link.repeat(6)}</ul>`),
  );
  expect(shown.querySelector('.tile-layout-7.items-7')).not.toBeNull();
  const [first, second] = shown.querySelectorAll('li');
  // The colour of an entry wins over the one configured for all tiles, which only fills in where
  // an entry has none.
  expect([first?.style.backgroundColor, second?.style.backgroundColor]).toEqual(['red', 'blue']);
  expect(second?.querySelector('a')?.getAttribute('href')).toBe('#');
});

// In the first row only the first `%s` is filled and the second stays as it is, with blanks
// written as `%20`. The second row has no placeholder, so the text is added as `q`, with blanks
// written as `+`.
test.each([
  [
    'data-widget-conf-url="https://a.example/%s?b=%s" data-widget-conf-param-placeholder="%s"',
    'https://a.example/a%20%26%20%24%26?b=%s',
  ],
  ['data-widget-conf-url="https://a.example/find?in=b"', 'https://a.example/find?in=b&q=a+%26+%24%26'],
])('a search elsewhere with %s gets what was typed', async (options, address) => {
  // The spy on window.open may still hold the call of the former row, so its calls are cleared.
  // Returning null keeps a real window from opening.
  const opened = vi.spyOn(window, 'open').mockClear().mockReturnValue(null);
  const bar = await show(widget('ExternalSearchBar', options));
  // A form outside the document does not submit, so the bar has to be attached before
  // requestSubmit.
  document.body.append(bar);
  const field = bar.querySelector('input') as HTMLInputElement;
  // A lone blank must open nothing, and the blanks around the second text are trimmed. `$&` would
  // stand for the matched text if it reached String.replace as a plain replacement.
  for (const typed of [' ', ' a & $& ']) {
    field.value = typed;
    field.form?.requestSubmit();
  }
  expect(opened.mock.calls).toEqual([[address, '_blank', 'noopener']]);
});

const GLYPH = '<span class="icon we-icon" aria-hidden="true">a</span>';
/**
 * Has no `aria-hidden`, unlike a picture that createIcon makes, so a kept picture can be told from
 * a new one.
 */
const PICTURE = '<img class="custom-icon-image" src="https://a.example/a.png">';

// A glyph goes when the icon is empty, but a picture stays, because readLinks reports an empty
// icon for it. Only an undefined icon removes a picture.
test.each<[string, string | undefined, string]>([
  [GLYPH, 'b', GLYPH.replace('>a<', '>b<')],
  [GLYPH, '', ''],
  [
    GLYPH,
    'https://a.example/b.png',
    '<img class="custom-icon-image" aria-hidden="true" src="https://a.example/b.png">',
  ],
  [PICTURE, '', PICTURE],
  [PICTURE, 'https://a.example/a.png', PICTURE],
  [PICTURE, undefined, ''],
  [PICTURE, 'b', GLYPH.replace('>a<', '>b<')],
  ['', 'b', GLYPH.replace('>a<', '>b<')],
])('the sign "%s" of a link becomes %s', (sign, icon, expected) => {
  const originalLinkCode = `<li class="own">${sign}<a>A</a></li>`;
  const stored = writeLinks([{ title: '<b>B</b><a>&amp;</a>', icon, link: '/b', originalLinkCode }]);
  const [entry] = parseInert(stored).querySelectorAll('li.own');
  // With the anchor gone, only the sign is left in the entry to compare. The title is therefore
  // checked on a second parse below.
  entry?.querySelector('a')?.remove();
  expect(entry?.innerHTML).toBe(expected);
  expect(parseInert(stored).querySelector('a')?.innerHTML).toBe('<b>B</b>&amp;');
});

// Zero is a known number, while a missing or an empty value is not, although Number('') would give
// 0.
test.each([
  [['0', '1.5', '10', '5'], { x: 0, y: 1.5, width: 10, height: 5 }],
  [[null, '1', '10', '5'], undefined],
  [['0', '0', '', '5'], undefined],
])('a picture is cut only where all four numbers are known', (stored, crop) => {
  // The order matches that of the values in each row, since the position of a name picks its
  // value.
  const names = ['crop-origin-x', 'crop-origin-y', 'crop-width', 'crop-height'];
  expect(readCrop((name) => stored[names.indexOf(name)])).toEqual(crop);
});
