/*
 * Checks what a confirmed news form leaves in the widget's code. Each test applies a complete
 * form, lets the widget write its code and compares all its configuration attributes at once, so
 * an option too many fails as surely as a missing one.
 */
import { expect, test } from 'vitest';
import { parseInert } from '@/core/util/dom';
import type { FeedForm } from '@/editor/widget-config/forms/NewsFeedWidgetConfig';
import type { StageForm } from '@/editor/widget-config/forms/NewsStageWidgetConfig';
import { NewsFeed } from '@/news/widgets/NewsFeed';
import { NewsStage } from './NewsStage';
import { applyFeedForm, applyStageForm } from './newsForms';

/**
 * Holds both a channel and a news page, so that sourceType alone decides which of the two ids is
 * written.
 */
const source = {
  sourceType: 'page',
  channelId: { value: 'c', label: 'Channel' },
  newsPageId: { value: 'n', label: 'News page' },
  postCount: 4,
  showChannelNames: false,
} as const;

/**
 * Leaves out attributes without the configuration prefix; the group visibility is one of these and
 * is therefore checked on the code itself.
 */
function optionsOf(code: string) {
  const attributes = [...(parseInert(code).firstElementChild?.attributes ?? [])];
  const own = attributes.filter(({ name }) => name.startsWith('data-widget-conf-'));
  return Object.fromEntries(own.map(({ name, value }) => [name.replace('data-widget-conf-', ''), value]));
}

test('what the form of a feed decides replaces the former value, also when it is off', () => {
  const form: FeedForm = {
    ...source,
    mobileVisibility: true,
    webVisibility: false,
    groupVisibilityType: 'selected',
    groupVisibility: ['a', 'b'].map((id) => ({ id, label: id })),
    scrolling: 'limited',
    feedType: 'posts',
    offset: 0,
    layout: 'standard',
    showAllPosts: false,
    showAllPostsLabel: 'All',
  };
  // The former options are given both as values and as raw attributes. Neither endless-scrolling
  // nor channel-id may come back from there, and the label "All" must vanish because showAllPosts
  // is off.
  const attributes = { 'data-widget-conf-endless-scrolling': 'true', 'data-widget-conf-channel-id': 'c' };
  const former = { endlessScrolling: true, channelId: 'c', showAllLink: 'All', attributes };
  const code = new NewsFeed().getCode(applyFeedForm(form, former));
  expect(code).toContain('data-widget-visible-onlyif-groups="a,b"');
  expect(optionsOf(code)).toEqual({
    design: '2',
    'device-visibility': 'mobile',
    limit: '4',
    'feed-type': 'posts',
    offset: '0',
    'show-channel-names': 'false',
    'primary-media-layout': 'big-first',
    'newspage-id': 'n',
  });
});

test('a new stage hides while it is empty', () => {
  const form: StageForm = {
    ...source,
    sourceType: 'channel',
    mobileVisibility: false,
    webVisibility: false,
    groupVisibilityType: 'all',
    groupVisibility: [],
    layout: '',
    effect: '',
    showKicker: false,
    showTeaser: false,
    showSocialActions: false,
    showArrows: true,
    showDots: false,
    autoplay: true,
  };
  // No former values are passed, which is what brings in hide-if-empty. The empty layout and
  // effect leave no attribute, while switches that are off are written as "false".
  expect(optionsOf(new NewsStage().getCode(applyStageForm(form)))).toEqual({
    design: '2',
    'device-visibility': 'none',
    limit: '4',
    'show-arrows': 'true',
    'show-dots': 'false',
    'show-channel-names': 'false',
    'show-kicker': 'false',
    'show-teaser': 'false',
    'show-social-actions': 'false',
    autoplay: 'true',
    'channel-id': 'c',
    'hide-if-empty': 'true',
  });
});
