/*
 * Checks how markup is cleaned in each mode, how character references are written and read, and
 * what becomes of widget titles. The tests share the module's rules, and `extendSanitizationRules`
 * only adds to them: a name registered in one test stays allowed in those that run later.
 */
import { expect, test } from 'vitest';
import {
  decodeHTML,
  encodeHTML,
  extendSanitizationRules,
  OUTSIDE_RULES,
  type SanitizeMode,
  type SanitizeOptions,
  sanitize,
  textToMarkup,
} from './html';
import { sanitizeForScripts, sanitizeWidgetTitleAttributes } from './script-html';

// Outside basic mode a bracketed word without values counts as markup only if something closes it
// or the browser knows the element. So `early` and the mail address become text, while `x` is
// closed and `img` is known, and both are removed. The unknown mode `rich` falls back to the basic
// rules.
test.each<[unknown, SanitizeMode | undefined, SanitizeOptions, string]>([
  [7, undefined, {}, ''],
  ['<b>x</b><script>y</script>', 'flat', {}, 'x'],
  ['<b>a</b> < b', 'flat', {}, 'a &lt; b'],
  ['Tariff A<B: 1<2', 'flat', {}, 'Tariff A&lt;B: 1&lt;2'],
  ['A<B -> C, P<Q => R<br >', 'flat', {}, 'A&lt;B -&gt; C, P&lt;Q =&gt; R'],
  ['<b>R&D</b> <early> shift <x>y</x>', 'flat', {}, 'R&amp;D &lt;early&gt; shift y'],
  ['<i>Ann</i> <ann@a.example> <img>', 'formatOnly', {}, '<i>Ann</i> &lt;ann@a.example&gt; '],
  [
    '<p dir="rtl" onclick="a()">a <a href="corvantel://x" target="_self">b</a></p>',
    undefined,
    {},
    '<p dir="rtl">a <a href="corvantel://x" target="_self">b</a></p>',
  ],
  [
    '<a href="java\nscript:alert(1)">a</a><img src="x" onerror="a()">',
    undefined,
    {},
    '<a>a</a><img src="x">',
  ],
  ['<h1>a</h1>', 'rich' as SanitizeMode, {}, '<h1>a</h1>'],
  ['<h1 class="c"><i class="c">a</i></h1>', 'formatOnly', {}, '<i class="c">a</i>'],
  [
    '<iframe src="https://a.example"></iframe>',
    undefined,
    { allowIFrame: true },
    '<iframe src="https://a.example"></iframe>',
  ],
  ['<iframe src="https://a.example"></iframe>', 'formatOnly', { allowIFrame: true }, ''],
  ['<!--a--><p>b</p>', undefined, {}, '<p>b</p>'],
  ['<!--a--><p>b</p>', undefined, { allowComments: true }, '<!--a--><p>b</p>'],
  // A block that nothing has drawn yet.
  [
    '<button-block link="java{{x}}script:a()" onclick="a()">b</button-block>',
    undefined,
    {},
    '<button-block link="java{{x}}script:a()">b</button-block>',
  ],
  ['<div data-widget-title="">a</div>', undefined, {}, '<div data-widget-title="&nbsp;">a</div>'],
])('sanitises %j in mode %s with %j', (text, mode, options, expected) => {
  expect(sanitize(text, mode, options)).toBe(expected);
});

test('for scripts a text is also cut and encoded', () => {
  const text = '<p> </p><p>a</p><p>&nbsp;</p><br>';
  const options = { removeTrailingNewLines: true, encodeHTML: true };
  expect(sanitizeForScripts(text, undefined, options)).toBe(
    '&lt;p&gt; &lt;&#x2F;p&gt;&lt;p&gt;a&lt;&#x2F;p&gt;',
  );
});

test('content blocks widen the rules for what editors write, and no others', () => {
  const card = '<x-card size="2">a</x-card>';
  expect(sanitize(card)).toBe('a');
  extendSanitizationRules({ elements: ['x-card'], attributes: ['size'] });
  expect(sanitize(card)).toBe(card);
  // Modes that allow data attributes take in the extensions; flat and `OUTSIDE_RULES` do not, and
  // keep only the content.
  expect(sanitize(card, 'formatOnly')).toBe(card);
  expect(sanitize(card, 'flat')).toBe('a');
  expect(sanitize(card, OUTSIDE_RULES)).toBe('a');
});

test('settings of blocks stay whatever they say, but no widget lets texts run scripts', () => {
  // Only `x-map`, `places` and `on-card` get in, since element names need a hyphen and the other
  // attributes are refused. `on-card` passes because the pattern for event handlers wants a letter
  // right after "on".
  extendSanitizationRules({
    elements: ['x-map', 'iframe'],
    attributes: ['places', 'on-card', 'onclick', 'srcdoc', 'href'],
  });
  const settings = 'places="data:text/plain;base64,W10=" on-card="true"';
  expect(sanitize(`<x-map ${settings} onclick="a()" href="javascript:a()">a</x-map>`)).toBe(
    `<x-map ${settings}>a</x-map>`,
  );
  // `places` is now an allowed name on every element, but only a block keeps it whatever its
  // value; here the script address is dropped.
  expect(sanitize('<a places="javascript:a()" onclick="a()" srcdoc="b">a</a><iframe></iframe>')).toBe(
    '<a>a</a>',
  );
});

test('character references are written once and read one level at a time', () => {
  // An ampersand that starts a named or decimal reference is left alone. The hexadecimal slash is
  // neither, so its ampersand is encoded again.
  expect(encodeHTML('a & b &amp; c &#x2F; "«/»"')).toBe(
    'a &amp; b &amp; c &amp;#x2F; &quot;&laquo;&#x2F;&raquo;&quot;',
  );
  expect(encodeHTML('')).toBeUndefined();
  const typed = 'R&D <early> AT&amp;T &#39;';
  expect(decodeHTML(textToMarkup(typed))).toBe(typed);
  // Replaced text is not scanned again, so one level is read. Lookups are exact: the lowercase
  // `3c`, the decimal slash and 8222 are not in the table and stay.
  expect(decodeHTML('&amp;lt; &#x22;&#8222;&#8221;&#x3c;&nbsp;&copy; &#x2F;&#47;')).toBe(
    '&lt; "&#8222;”&#x3c;\u00a0&copy; /&#47;',
  );
});

test('attributes of titled widgets become plain text, and links in them survive any number of saves', () => {
  const html = '<div widget-title="&lt;b&gt;News&lt;/b&gt;" link="/a?b=1&amp;c=2">a</div>';
  const saved = '<div widget-title="News" link="/a?b=1&amp;c=2">a</div>';
  expect(sanitizeWidgetTitleAttributes(html)).toBe(saved);
  expect(sanitizeWidgetTitleAttributes(saved)).toBe(saved);
});
