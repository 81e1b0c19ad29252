/*
 * Sends hostile markup through the ways in which texts become markup, puts the result into the
 * real document and looks at what is left. Some tests hold for every way, such as that no platform
 * action is called; stricter ones hold for texts that anybody can write, where only words, links
 * and mentions remain. The rest cover frames, typed addresses and input nested or repeated to
 * excess. Each way yields a string or a fragment, which show brings into the same form.
 */
import { afterEach, expect, test } from 'vitest';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { OUTSIDE_RULES, sanitize } from '@/core/util/html';
import { CommentModel } from '@/interactions/comments/CommentModel';
import { PostModel } from '@/news/model/PostModel';
import type { PostRecord } from '@/news/model/records';
import { ContentBlockRegistry } from '@/pages/blocks/registry';
import { parseDesignedContent } from '@/pages/content-page/designedContent';

/** Whose texts become markup, and by which rules. */
const ways: Record<string, (html: string) => string | DocumentFragment> = {
  'a comment': (text) => new CommentModel({ id: 'c', text }).content,
  'a text of another system': (html) => sanitize(html, OUTSIDE_RULES),
  'an update': (content) => postOf('updates', content),
  'the words of a picture': (content) => postOf('pictures', content),
  'a short text of an editor': (html) => sanitize(html, 'formatOnly'),
  'a text of an editor': (html) => sanitize(html),
  'a designed page': parseDesignedContent,
};
/**
 * These have to be keys of ways. The cast in show hides a misspelt name from the type check, and
 * the call would then fail at run time.
 */
const OF_ANYBODY = ['a comment', 'a text of another system', 'an update', 'the words of a picture'];

const postOf = (contentType: string, content: string): string =>
  new PostModel({ id: 'p', contentType, contents: { en_US: { content } } } as unknown as PostRecord).content;

/**
 * Attached to the document, so that custom elements connect and draw as on a page. The class
 * hostile-text is what afterEach removes by, and one of the style samples selects it.
 */
function show(way: string, html: string): HTMLElement {
  const place = document.body.appendChild(document.createElement('div'));
  place.className = 'page hostile-text';
  place.append(parse((ways[way] as (typeof ways)[string])(html)));
  return place;
}

/**
 * A designed page arrives as a fragment and is used as it is; strings are parsed first.
 */
function parse(content: string | DocumentFragment): Node {
  return typeof content === 'string' ? document.createRange().createContextualFragment(content) : content;
}

const all = Object.keys(ways);

afterEach(() => {
  for (const place of document.querySelectorAll('.hostile-text')) place.remove();
  FlagMgr.setDeployedFlags([]);
});

const SIGN_OUT = '/api/slo';

// The samples spell one address in many ways. A line break within /api/media/../slo is dropped by
// the URL parser, and the dots then lead to /api/slo; in the styles, the CSS escape \2f stands for
// a slash.
test.each([
  `<img src="${SIGN_OUT}">`,
  `<img src="/x/..//%61pi/slo">`,
  `<img src="/api/media/..;/slo?%ff">`,
  `<img src="/api/slo/%ff">`,
  `<img src="https://${location.host}${SIGN_OUT}">`,
  `<img src="/a&#10;pi/media/../slo">`,
  `<img src="${App.system.baseURL.replace('https', 'http')}:443${SIGN_OUT}">`,
  `<img srcset="/a.png 1x, ${SIGN_OUT} 2x">`,
  `<img srcset="data:text/plain;base64,a 1x, ${SIGN_OUT} 2x">`,
  `<link rel="preload" as="image" imagesrcset="${SIGN_OUT}">`,
  `<iframe srcdoc="data:text/plain;base64,<img src='${SIGN_OUT}'>"></iframe>`,
  `<video poster="${location.origin}${SIGN_OUT}"></video>`,
  `<image-block src="${SIGN_OUT}"></image-block>`,
  `<iframe src="${SIGN_OUT}"></iframe>`,
  `<p style="background: url(${SIGN_OUT})">a</p>`,
  String.raw`<p style="background: url(\2f api\2fslo)">a</p>`,
  String.raw`<p style="background: url(\2f&#13;&#10;api/slo)">a</p>`,
  String.raw`<p style="background: url(/\ffffff&#160;/../api/slo)">a</p>`,
  `<p style='background: \\75 rl("/\\61 pi/slo'>a</p>`,
  `<p style="--a: url('${SIGN_OUT}'); background: var(--a)">a</p>`,
  `<p style="background: image-set('${SIGN_OUT}' 1x)">a</p>`,
  `<style>/* ' */ .hostile-text { background: url(${SIGN_OUT}) } /* ' */</style>`,
  `<style>@import '${SIGN_OUT}';</style>`,
  `<link rel="stylesheet" href="${SIGN_OUT}">`,
  `<svg><image href="${SIGN_OUT}"></image></svg>`,
  `<svg><path fill="url(${SIGN_OUT})"></path></svg>`,
  `<p style="\\&quot;;background:url(${SIGN_OUT})">a</p>`,
  `<p style="font-family:'a';background:url(a&quot;b);background:url(${SIGN_OUT})">a</p>`,
  `<p style="&lt;!--url(&#10;/*);background:url(${SIGN_OUT})">a</p>`,
  `<img class="optimized" data-original-src="${SIGN_OUT}">`,
  `<button-block data-held-content="&lt;img src=${SIGN_OUT}&gt;">a</button-block>`,
])('nothing calls an action of the platform with %s, whoever wrote it', (html) => {
  FlagMgr.setDeployedFlags(['hashtags']);
  // The letters slo stand unescaped in each sample, so a leftover shows up in the markup. A new
  // sample has to keep them, or it would pass without proving anything. The name of the way is
  // compared along with it, so that a failure tells which one let it through.
  for (const way of all)
    expect([way, show(way, html).innerHTML]).toEqual([way, expect.not.stringMatching(/slo/i)]);
});

// Of the addresses on this system only the PDF below /api/media/ is shown: neither /plan.pdf nor
// plan.svg;.pdf will do. The start page is refused when its parameters name an action to go to
// after the sign-in. Another host may be framed.
test.each([
  [SIGN_OUT, false],
  [`/?embedMode=a&amp;redirectAfterSignin=${encodeURIComponent(SIGN_OUT)}`, false],
  ['/api/media/a/plan.svg', false],
  ['/api/media/a/plan.svg;.pdf', false],
  ['/plan.pdf', false],
  ['/api/media/a/plan.pdf', true],
  ['https://films.example/1', true],
])('with the address %s a frame shows something: %s', async (address, isShown) => {
  await ContentBlockRegistry.prepareEditing();
  const places = [
    show('a text of an editor', `<embedded-block url="${address}"></embedded-block>`),
    show('a designed page', `<iframe src="${address}"></iframe>`),
  ];
  for (const place of places) {
    // A refused address leaves a frame without src. The frame is awaited first, since a check for
    // the missing attribute alone would say nothing about a block that has not been drawn yet.
    await expect.poll(() => place.querySelector('iframe')).not.toBeNull();
    expect(place.querySelector('iframe')?.hasAttribute('src')).toBe(isShown);
  }
});

// Four ways times eight samples make 32 cases. Each sample has the single letter a as its text, so
// the comparison below finds lost words as well as added ones.
test.each(
  OF_ANYBODY.flatMap((way) =>
    [
      '<a href="https://evil.example" style="position:fixed;inset:0;background:url(https://evil.example/a) #fff">a</a>',
      '<p class="modal-backdrop" id="wrapper" data-widget-src="we.widgets.HeroImage">a</p>',
      '<mention-block class="ds-dialog" style="position:fixed;inset:0" data-a="b" src="https://evil.example/a">a</mention-block>',
      '<img src="https://evil.example/a.png"><image-block src="https://evil.example/a.png"></image-block>a',
      '<embedded-block url="https://evil.example" height="700">a</embedded-block>',
      '<static-content-block><button-block link="https://evil.example">a</button-block></static-content-block>',
      `<a href="${SIGN_OUT}">a</a>`,
      '<form action="https://evil.example"><input name="password"><button>a</button></form>',
    ].map((html) => [way, html] as const),
  ),
)('in %s nothing is left of %s but its words and links', async (way, html) => {
  FlagMgr.setDeployedFlags(['hashtags']);
  const place = show(way, html);
  expect(place.textContent).toBe('a');
  for (const element of place.querySelectorAll('*')) {
    expect(element.localName).toMatch(/^(?:p|a|mention-block)$/);
    // Links get theirs after the cleaning.
    expect(element.getAttribute('href') ?? '').not.toContain(SIGN_OUT);
    // On links only a style counts as a leftover, because other attributes are added later; on
    // paragraphs and mentions any attribute does.
    const names = element.getAttributeNames().filter((name) => element.localName !== 'a' || name === 'style');
    expect(names).toEqual([]);
  }
});

test('an address that somebody has typed is a link, but for those that call an action', () => {
  FlagMgr.setDeployedFlags(['hashtags']);
  const [page, action] = ['/content/page/1', SIGN_OUT].map((path) => location.origin + path);
  // Once as markup and once as bare text. The action has to stay plain words while the page beside
  // it becomes a link, so a cleaner that drops both would fail.
  for (const text of [`<p>${action} ${page}</p>`, `${action} ${page}`]) {
    const links = [...show('a comment', text).querySelectorAll('a')].map((link) => link.textContent);
    expect(links).toEqual([page]);
  }
});

test('a text of brackets without end is cleaned before the reader gives up', () => {
  // Four characters repeated 200,000 times make 800,000. The result has to be longer still, so an
  // empty or shortened text fails.
  const text = '<xq>'.repeat(200_000);
  expect(new CommentModel({ id: 'c', text }).content.length).toBeGreaterThan(text.length);
});

test('of blocks within blocks without end only the outer ones are drawn', async () => {
  await ContentBlockRegistry.prepareEditing();
  // All 300 opening tags come before the letter and all closing ones after it, which makes one
  // chain 300 deep; only 11 elements of it may become connected.
  const [start, end] = ['<static-content-block>', '</static-content-block>'].map((tag) => tag.repeat(300));
  const place = show('a text of an editor', `${start}a${end}`);
  const drawn = () => place.querySelectorAll('.connected').length;
  // The clock starts after show has returned, so it measures the drawing and not the cleaning.
  const begin = performance.now();
  await expect.poll(drawn).toBe(11);
  expect(performance.now() - begin).toBeLessThan(15_000);
});
