/*
 * Checks the feed widget from outside, in three steps of its life: raw configuration read into
 * options, values edited in the dialog written back to markup, and a feed that first fails to load
 * and then recovers. The last test attaches a real widget to the page and answers its requests in
 * order.
 */
import { expect, test, vi } from 'vitest';
import { answerWith, json, session } from '@/api/test-surroundings';
import { decodeBase64Json } from '@/core/util/base64-json';
import { parseInert } from '@/core/util/dom';
import type { WidgetValues } from '@/pages/legacy-widgets/options';
import { NewsFeed } from './NewsFeed';

// Runs once, before the tests, because the session object is shared; web addresses then point to
// the origin of the test page.
Object.assign(session, { getWebURL: () => location.origin });

// Unusable values fall back and do not fail: a limit of 0 becomes 5 and an unknown feed type
// becomes posts. An id loses the characters that do not belong in one, so 12/../x becomes 12x. An
// older highlighting name is translated to a layout, and the link text loses its tags but keeps
// the ampersand.
test.each<[Record<string, string>, object]>([
  [{}, { limit: 5, offset: 0, feedType: 'posts', primaryMediaLayout: undefined, showAllLink: '' }],
  [
    { limit: '0', offset: 'x', 'feed-type': 'archive' },
    { limit: 5, offset: 0, feedType: 'posts' },
  ],
  [{ 'channel-id': '12/../x' }, { channelId: '12x' }],
  [{ 'primary-media-layout': 'huge' }, { primaryMediaLayout: 'small' }],
  [{ 'post-highlighting': 'first' }, { primaryMediaLayout: 'big-first' }],
  [{ 'show-read-more': 'true', 'read-more-string': '<b>More</b> & more' }, { showAllLink: 'More & more' }],
])('%o is read as %o', (config, options) => {
  expect(new NewsFeed(config).options).toMatchObject(options);
});

// The older name of the link text must go along with the new one. If it stayed, reading the markup
// again could bring the cleared link back through the fallback.
test('what the dialog clears leaves the markup; what the widget does not know stays', () => {
  const attributes = {
    'data-widget-conf-channel-id': 'c',
    'data-widget-conf-show-all-link': 'All',
    'data-widget-conf-read-more-string': 'Older name',
    'data-widget-conf-later-option': 'x',
  };
  const config = { 'channel-id': 'c', 'show-all-link': 'All', limit: '3', isEditor: true, attributes };
  const options = { config, title: 'News', visibility: {} };
  const written = new NewsFeed(config).getWrapperAttributes(options)['data-react-values'];
  const values = decodeBase64Json<WidgetValues>(written ?? '');
  expect(values).toMatchObject({ widgetTitle: 'News', channelId: 'c', showAllLink: 'All', limit: 3 });

  // An undefined value stands for a field that was cleared, and its attribute must disappear.
  const changes = { channelId: undefined, newspageId: 'n', showAllLink: undefined };
  const element = parseInert(new NewsFeed().getCode({ ...values, ...changes })).firstElementChild;
  const names = element?.getAttributeNames() ?? [];
  expect(names).toContain('data-widget-conf-later-option');
  expect(names.filter((name) => /channel-id|show-all-link|read-more/.test(name))).toEqual([]);
  expect(element?.getAttribute('data-widget-conf-newspage-id')).toBe('n');
});

test('a feed that cannot be loaded says so, and comes when it is refreshed', async () => {
  const post = {
    id: 'p',
    entityType: 'post',
    contentType: 'articles',
    contents: { en_US: { title: 'Post' } },
  };
  // The first answer is an error and the second brings one post, so the refresh finds what the
  // first load did not.
  answerWith(json({ type: 'InternalServerErrorException' }, 500), json({ data: [post], total: 1 }));
  const onShow = vi.fn();
  const onHide = vi.fn();
  const feed = new NewsFeed({ 'channel-id': 'c', 'hide-if-empty': 'true', onShow, onHide });
  const widget = feed.getWidget();
  document.body.append(widget);
  await vi.waitFor(() => expect(widget.textContent).toBe('startpage.widget.NewsFeed.load-error'));
  expect(onHide).toHaveBeenLastCalledWith(widget);
  await feed.refresh();
  await vi.waitFor(() => expect(widget.textContent).toContain('Post'));
  expect(onShow).toHaveBeenLastCalledWith(widget);
  // Compares the whole class name, which proves that both loading and refresh have been taken off
  // again.
  expect(widget.className).toBe('news-feed-widget');
  feed.dispose();
});
