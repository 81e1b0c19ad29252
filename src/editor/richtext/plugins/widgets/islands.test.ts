/*
 * Checks the way of widgets from their stored form to islands and back, using the real widget
 * classes. Small helpers build the stored markup, which is rendered, stored again and compared as
 * parsed nodes. Two further tests cover a section that loses a column and the cleaning of values
 * read from a foreign island.
 */
import { beforeAll, expect, test } from 'vitest';
import { FlagMgr } from '@/core/flags';
import { encodeBase64Json } from '@/core/util/base64-json';
import { parseInert } from '@/core/util/dom';
import { loadWidgets, readValues, renderIslands, storeIslands, widgetOf } from './islands';

// `widgetOf` finds only what `loadWidgets` has registered. Without this step, nothing would be
// rendered and the counts of islands below would fail.
beforeAll(async () => {
  FlagMgr.setDeployedFlags(['content_widgets_basic_set']);
  await loadWidgets();
});

/**
 * The type is the second part of the path: `video.VideoBlock` gives `VideoBlock`.
 */
const widget = (path: string, attributes: string, content = '') =>
  `<div data-widget-src="internal://corvantel.content.${path}" data-widget-type="${path.split('.')[1]}"${attributes}>${content}</div>`;

const film = widget('video.VideoBlock', ' data-widget-conf-url="https://x.example/a.mp4"');
const feed = widget(
  'widgets.NewsFeed',
  ' data-widget-title="For {{user.profile.firstName}}" data-widget-conf-design="2" data-widget-conf-newspage-id="a1"',
);
const section = (columns: string[], grid: string) =>
  widget(
    'widgets.Section',
    ` class="wide" data-widget-on-card="true" data-widget-conf-grid-type="${grid}"`,
    columns.map((column) => `<div>${column}</div>`).join('\n'),
  );

/**
 * Line breaks are dropped on both sides, so that those between columns do not count as a
 * difference.
 */
const bodyOf = (html: string) => parseInert(html.replaceAll('\n', ''));

// The number is that of the islands expected: the section counts along with the two widgets in its
// columns, which makes three. The unknown widget stays in its stored form and gives none.
test.each([
  ['a film', `<p>a</p>${film}<p>b</p>`, 1],
  ['widgets inside columns', section([`<p>one</p>${feed}`, film], '33-66'), 3],
  ['a widget that no editor can show', widget('widgets.Gone', ' data-widget-title="A"', '<b>x</b>'), 0],
])('what is stored is stored again after it was shown: %s', async (_, html, count) => {
  const shown = await renderIslands(html);
  expect(parseInert(shown).querySelectorAll('.mceNonEditable[data-react-widget-id]')).toHaveLength(count);
  expect(bodyOf(storeIslands(shown)).isEqualNode(bodyOf(html))).toBe(true);
});

test('where a section gets fewer columns, the last one takes what the others held', async () => {
  const shown = await renderIslands(section(['<p>A</p>', '<p>B</p>', '<p>C</p>'], '33-33-33'));
  const code = widgetOf('corvantel.content.widgets.Section')?.getCode({ columnGridType: '50-50' }, shown);
  expect(parseInert(code ?? '').firstElementChild?.innerHTML).toBe(
    '<div><p>A</p></div>\n<div><p>B</p><p>C</p></div>',
  );
});

// `onclick` is dropped because its name is not among the kept attributes, `onerror` because the
// content is sanitized. The `&` in `href` has to come through unescaped.
test('an island from another page brings no scripts', () => {
  const values = encodeBase64Json({
    href: '/a?b=1&c=2',
    content: '<img src="x" onerror="a()">',
    attributes: { onclick: 'a()', 'data-widget-title': 'T' },
  });
  const body = parseInert(`<div data-react-src="x" data-react-values="${values}"></div>`);
  expect(readValues(body.firstElementChild as Element)).toEqual({
    href: '/a?b=1&c=2',
    content: '<img src="x">',
    attributes: { 'data-widget-title': 'T' },
  });
});
