/*
 * Checks the cleaning of designed HTML from both sides: markup that could run a script must lose
 * it, and ordinary markup of the designer must come back unchanged. Both tables go through the
 * same helper, which turns the fragment into a string again.
 */
import { expect, test } from 'vitest';
import { parseDesignedContent } from './designedContent';

/**
 * A fragment has no innerHTML, so a detached div takes its nodes and serializes them.
 */
const clean = (html: string) => {
  const host = document.createElement('div');
  host.append(parseDesignedContent(html));
  return host.innerHTML;
};

test.each([
  '<script>evil()</script>',
  '<p onclick="evil()">',
  '<kx-card onfocus="evil()"></kx-card>',
  '<a href="java\nscript:evil()">',
  '<form><button formaction="javascript:evil()">',
  '<iframe srcdoc="<script>evil()</script>"></iframe>',
  '<svg><a xlink:href="javascript:evil()"><text>x</text></a></svg>',
  '<svg><animate attributeName="href" to="javascript:evil()"></animate></svg>',
  '<template><img src="x" onerror="evil()"></template>',
])('%s runs nothing', (html) => {
  // Each sample calls evil, so one word stands for attributes, elements and template content
  // alike.
  expect(clean(html)).not.toContain('evil');
});

test.each([
  '<style>.a::before { content: url("data:image/svg+xml,<svg/>"); }</style><p class="a">Text</p>',
  '<kx-news-feed-item item="{&quot;id&quot;:1}" show-author="" label="News: today"></kx-news-feed-item>',
  '<tenant-plants plants="data:text/plain;base64,W3siaWQiOjF9XQ=="></tenant-plants>',
  '<section style="background: #123" data-kx="1" itemprop="x"><h2 id="top">Title</h2></section>',
  '<iframe src="https://films.example/1" allow="fullscreen" allowfullscreen=""></iframe>',
])('%s stays as it was drawn', (html) => {
  // The comparison is exact: a new sample must be written as browsers serialize it, with closed
  // tags and empty values such as show-author="".
  expect(clean(html)).toBe(html);
});
