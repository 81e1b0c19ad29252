/*
 * Holds three tables of pasted markup against the exact strings that should come out.
 * `cleanPasted` has to reduce each source to the few tags of the editor, `losesPictures` to tell
 * whether a picture cannot come along, and `toPlainParagraphs` to keep only the words. `item`
 * builds list paragraphs with the level, marker and list number that `buildLists` reads from the
 * style.
 */
import { expect, test } from 'vitest';
import { cleanPasted, losesPictures } from './cleanPasted';
import { toPlainParagraphs } from './plainParagraphs';

/** An item of a list, as word processors write it. */
const item = (level: number, marker: string, text: string, list = 0) =>
  `<p class=MsoListParagraph style='text-indent:-18pt;mso-list:l${list} level${level} lfo1'><![if !supportLists]><span style='font-family:Symbol'><span style='mso-list:Ignore'>${marker}<span>&nbsp;&nbsp; </span></span></span><![endif]>${text}<o:p></o:p></p>`;

// Each row names a source, then gives its markup and the expected result. In the row of lists that
// follow each other, `d` has the level, kind and list number of `b`, so it continues that list
// after the nested `c`. `e` looks the same but belongs to list 2 instead of 1, and so it begins a
// new `ol`.
test.each([
  [
    'a word processor',
    `<html xmlns:o="x"><head><meta name=Generator><style>p.MsoNormal {margin:0cm}</style></head><body lang=DE><!--StartFragment-->
<p class=MsoNormal style='margin-bottom:8pt'><b><span lang=DE style='font-size:14pt'>Plan</span></b><span style='color:red'> for
May</span><o:p></o:p></p><p class=MsoNormal><o:p>&nbsp;</o:p></p>
${item(1, '·', 'one')}
${item(2, 'a)', 'deeper')}
${item(1, '·', '<i>two</i>')}
<p class=MsoNormal>End</p><!--EndFragment--></body></html>`,
    '<p><strong>Plan</strong> for May</p><ul><li>one<ol><li>deeper</li></ol></li><li><em>two</em></li></ul><p>End</p>',
  ],
  [
    'lists that follow each other',
    [
      ...[item(1, '·', 'a'), item(1, '1.', 'b', 1), item(2, '·', 'c'), item(1, '2.', 'd', 1)],
      item(1, '1.', 'e', 2),
    ].join(''),
    '<ul><li>a</li></ul><ol><li>b<ul><li>c</li></ul></li><li>d</li></ol><ol><li>e</li></ol>',
  ],
  [
    'an office in the browser',
    `<meta charset='utf-8'><b style="font-weight:normal;" id="docs-internal-guid-1"><h2 dir="ltr"><span style="font-weight:400">Plan</span></h2><br><p dir="ltr"><span style="font-weight:400;font-style:italic">for </span><span style="font-weight:700">May</span><span style="font-weight:700">, all</span></p><ul><li dir="ltr" aria-level="1"><p role="presentation"><span style="text-decoration:line-through">old</span></p></li></ul></b>`,
    '<h2>Plan</h2><p><em>for </em><strong>May, all</strong></p><ul><li><p><span style="text-decoration: line-through;">old</span></p></li></ul>',
  ],
  [
    'a web page',
    `<article class="post" onclick="x()"><header><h5 id="a">News</h5></header><div class="body"><div>First <a href="https://a.example/b?c=1" class="btn" target="_self" style="color:red">link</a>, <a href="javascript:x()">none</a></div><section><p>Second</p><img src="https://a.example/c.png" alt="C" class="lazy" srcset="d"><img src="https://a.example/t.gif" width="1"><img src="file:///C:/x.png"></section></div><script>x()</script><button>Share</button><p hidden>secret</p></article>`,
    '<h3>News</h3><p>First <a href="https://a.example/b?c=1">link</a>, none</p><p>Second</p><img src="https://a.example/c.png" alt="C">',
  ],
  [
    'a table',
    '<table border=1 style="width:100%"><thead><tr><th style="font-weight:bold">A</th></tr></thead><tbody><tr><td colspan="1" width=80><div>1</div></td><td></td></tr></tbody></table>',
    '<table><tbody><tr><th>A</th></tr></tbody><tbody><tr><td><p>1</p></td><td></td></tr></tbody></table>',
  ],
  ['program text', '<pre>if (a)\n  b();</pre>', '<p>if (a)<br>&nbsp; b();</p>'],
  [
    'lists beside their items',
    '<ul><li>a</li><ul><li>b</li></ul></ul>',
    '<ul><li>a<ul><li>b</li></ul></li></ul>',
  ],
  ['a chat', '<p>Hi <img alt="😀" src="data:image/png;base64,AA"></p>', '<p>Hi 😀</p>'],
  [
    'a sheet of figures',
    '<p>10<sup>3</sup> m<span style="vertical-align:super">2</span>, CO<sub>2</sub>, 1<sup>st</sup></p>',
    '<p>10³ m², CO₂, 1st</p>',
  ],
  ['closed details', '<details><summary>a</summary>b</details>', '<p>a</p>b'],
  ['plain lines', '<p>a &lt;b&gt;</p><p>c<br>d</p>', '<p>a &lt;b&gt;</p><p>c<br>d</p>'],
])('what comes from %s comes out clean', (_, html, expected) => {
  // `toBe` compares character by character, so the order of attributes and each `&nbsp;` count
  // too.
  expect(cleanPasted(html)).toBe(expected);
});

// Addresses with `file:` or `data:` count as lost. The last row has to stay `false` although two
// of its pictures have no web address: one has an emoji as its `alt`, the other is a single pixel
// wide.
test.each([
  ['<p>a <img src="file:///C:/x.png"></p>', true],
  ['<img src="data:image/png;base64,AA">', true],
  [
    '<img src="https://a.example/c.png"><img alt="😀" src="data:image/png;base64,AA"><img src="x:y" width="1">',
    false,
  ],
])('whoever pastes %s hears of lost pictures: %s', (html, isLost) => {
  // A merely truthy result would fail here: it has to be a real boolean.
  expect(losesPictures(html)).toBe(isLost);
});

// Several lines become paragraphs, while a single one comes back bare. In the table each cell gets
// a space and each row line breaks around it, so `a` and `b` share the line `a b` and `c` gets its
// own.
test.each([
  ['<p>One</p><p>Two<br>Three</p>', '<p>One</p><p>Two</p><p>Three</p>'],
  ['<b>a</b> &lt;b&gt;', 'a &lt;b&gt;'],
  ['<table><tr><td>a</td><td>b</td></tr><tr><td>c</td></tr></table>', '<p>a b</p><p>c</p>'],
])('of %s a comment takes the words', (html, expected) => {
  // The result is HTML, which is why `&lt;b&gt;` has to stay escaped.
  expect(toPlainParagraphs(html)).toBe(expected);
});
