/*
 * Shows posts in a carousel, or leaves that to a news-slider-block element if the session has the
 * flag for it. Without the flag, the frame is handed out at once and #load fills it later: it
 * fetches the owner of the posts, then the posts, and #show turns them into slides. refresh runs
 * the same path again on the same frame. Whether a carousel stands decides what a failed load
 * does, and the disposed flag keeps an answer that comes late from being drawn.
 */
import type { Swiper } from 'swiper';
import { api } from '@/api/legacy/operations';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { MenuNode } from '@/auth/session/types';
import { UnreadsMgr } from '@/auth/unreads';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { register } from '@/core/registry';
import { getArticleImageSize } from '@/core/ui/content-images';
import { background } from '@/core/ui/picture-elements';
import { DomUtil } from '@/core/util/dom';
import { sanitize } from '@/core/util/html';
import { Loader } from '@/design/legacy/Loader';
import { getPostAddress } from '@/news/model/PostModel';
import {
  ChannelContentType,
  type ChannelRecord,
  type FeedEntry,
  type PagedList,
  type PostLocalization,
  type PostRecord,
} from '@/news/model/records';
import { blockAttributes } from '../blocks/definitions';
import { type CarouselFrame, clickable, createCarouselFrame, startCarousel } from './carousel';
import { NewsWidget } from './NewsWidget';
import { option, pickOptions, readOptions } from './options';
import type { WidgetConfig } from './widget';

const NAME = 'corvantel.content.widgets.NewsStage';
const TEXTS = 'startpage.widget.NewsStage';
const { id, text, number, oneOf, onlyIfTrue, unlessFalse, asWritten } = option;

/**
 * The keys are spelled as attributes, while the code reads the values in camel case: newspage-id
 * here is newspageId in this.options.
 */
const OPTIONS = {
  'newspage-id': id,
  'channel-id': id,
  'feed-type': oneOf(['dashboard', 'posts'], 'posts'),
  limit: number(5),
  offset: number(0),
  autoplay: unlessFalse,
  speed: number(5000),
  loop: unlessFalse,
  'show-channel-names': onlyIfTrue,
  'show-dots': unlessFalse,
  'show-arrows': unlessFalse,
  'title-all-link': onlyIfTrue,
  blankslate: text,
  'error-string': text,
  'hide-if-empty': onlyIfTrue,
  'render-static-for-single-entry': unlessFalse,
  design: asWritten,
  // The rest means something to the newer slider only.
  layout: oneOf(['gradient', 'overlay'], 'gradient'),
  effect: oneOf(['fade', 'slide', 'coverflow'], 'slide'),
  'show-kicker': onlyIfTrue,
  'show-teaser': onlyIfTrue,
  'show-social-actions': onlyIfTrue,
};

/** What the configuration dialog decides. */
const WRITTEN = [
  'design',
  'layout',
  'effect',
  'limit',
  'show-arrows',
  'show-dots',
  'show-channel-names',
  'show-kicker',
  'show-teaser',
  'show-social-actions',
  'autoplay',
  'newspage-id',
  'channel-id',
  'render-static-for-single-entry',
  'hide-if-empty',
];

const KIND = {
  path: NAME,
  name: 'news-stage',
  written: WRITTEN,
  loadDialog: async () => (await import('./newsDialogs')).openStageDialog,
};

/** The attributes of the newer slider that are named like the options. */
const SLIDER_ATTRIBUTES = Object.keys(blockAttributes['news-slider-block']).filter((name) => name in OPTIONS);

/** The latest posts of a channel or a news page as a carousel of large pictures. */
export class NewsStage extends NewsWidget<ReturnType<typeof readOptions<typeof OPTIONS>>> {
  /**
   * Readers get either this or #frame, never both, and in an editor neither is set. refresh relies
   * on that and simply addresses whichever is there.
   */
  #slider?: HTMLElement;
  #frame?: CarouselFrame;
  /**
   * Set only while slides are shown. The catch in #load takes it as the sign that there is
   * something worth keeping.
   */
  #carousel?: Swiper;
  /**
   * Keeps loads from overlapping. A refresh that comes during a load is dropped, not put off.
   */
  #isLoading = false;
  /**
   * Is not reset: a disposed stage does not draw again.
   */
  #isDisposed = false;

  constructor(config: WidgetConfig = {}) {
    super(config, readOptions(OPTIONS, config), KIND);
  }

  protected buildForReaders(): HTMLElement {
    if (hasNewSlider()) {
      this.#slider = this.#createSlider();
      return this.#slider;
    }
    this.#frame = this.#createFrame();
    // Not awaited, because the widget has to be returned at once. Failed requests are caught
    // inside #load.
    void this.#load(this.#frame);
    return this.#frame.widget;
  }

  refresh(): void {
    // A change of this attribute makes the slider load again.
    this.#slider?.setAttribute('updated', String(Date.now()));
    this.#frame?.widget.classList.remove('no-data');
    if (this.#frame) void this.#load(this.#frame);
  }

  override dispose(): void {
    super.dispose();
    this.#isDisposed = true;
    this.#carousel?.destroy();
    this.#carousel = undefined;
  }

  #createSlider(): HTMLElement {
    const { channelId, newspageId, blankslate, errorString } = this.options;
    // The slider loads its posts itself and needs only their source. If both ids are configured,
    // the news page is the one it gets.
    return DomUtil.createEl('news-slider-block', null, null, {
      'source-id': newspageId || channelId,
      'source-type': newspageId ? 'newspage' : 'channel',
      ...pickOptions(this.options, SLIDER_ATTRIBUTES),
      'blank-slate-text': blankslate,
      'error-text': errorString,
    });
  }

  #createFrame(): CarouselFrame {
    const { showDots, showChannelNames, design } = this.options;
    const frame = createCarouselFrame('news-stage-widget', TEXTS, showDots);
    if (showChannelNames) frame.widget.classList.add('with-channel-name');
    if (design === '2') frame.widget.classList.add('design-2');
    return frame;
  }

  async #load(frame: CarouselFrame): Promise<void> {
    const { newspageId, channelId, feedType, limit, offset, errorString } = this.options;
    if (this.#isLoading) return;
    // Without a source no request is made. This check comes before #isLoading is set, since
    // returning here skips the finally that would reset it.
    if (!newspageId && !channelId) {
      this.#showBlankSlate(frame, errorString || i18n.get(`${TEXTS}.config-error`));
      return;
    }
    this.#isLoading = true;
    const spinner = new Loader({ parent: frame.widget });
    // A dashboard comes as a list of channels that hold their posts, the other feeds as a plain
    // list of posts. That is why it has a parameter of its own for the limit and takes no offset.
    const isDashboard = !channelId && feedType === 'dashboard';
    const range = isDashboard ? { postLimit: limit } : { limit, offset };
    try {
      // The owner is needed for its unread marker, and for a channel also to complete the posts.
      // If this request fails, the posts are not asked for.
      const owner = await (newspageId
        ? api.getMenuItem<MenuNode>(newspageId)
        : api.getInstallation<ChannelRecord>(channelId));
      const { data } = (await (channelId
        ? api.getChannelArticles(channelId, range)
        : api.getMenuItemNewsfeed(newspageId, feedType, range))) as PagedList<FeedEntry>;
      // The stage may have been disposed while the requests ran. Nothing is drawn or marked as
      // read then, but the finally below still clears up.
      if (this.#isDisposed) return;
      const channel = channelId ? (owner as ChannelRecord) : undefined;
      this.#show(frame, isDashboard ? postsOfChannels(data as ChannelRecord[]) : postsOf(data, channel));
      const { unreadMarker } = owner;
      // Only a feed shown from its start counts as read: with an offset of 5 the reader has not
      // seen the first five posts here.
      if (!isDashboard && offset === 0 && unreadMarker?.label && unreadMarker.ref) {
        UnreadsMgr.markAsRead(unreadMarker);
      }
    } catch {
      // Slides that cannot be loaded again stay.
      if (!this.#isDisposed && !this.#carousel) {
        this.#showBlankSlate(frame, i18n.get(`${TEXTS}.load-error`));
      }
    } finally {
      // Runs after success, failure and disposal alike. If #isLoading stayed true, every later
      // refresh would return without loading.
      spinner.hide();
      frame.widget.classList.remove('loading');
      this.#isLoading = false;
    }
  }

  #show(frame: CarouselFrame, posts: StagePost[]): void {
    const { autoplay, speed, showArrows, showChannelNames } = this.options;
    // createSlide answers null for a post that cannot be shown, and the empty array drops it.
    // There can be fewer slides than posts, which matters for the message below.
    const slides = posts.flatMap((entry) => createSlide(entry, showChannelNames) ?? []);
    // The old carousel has to go before its slides are replaced. Clearing the field also lets a
    // later failure show its message if no slides follow now.
    this.#carousel?.destroy();
    this.#carousel = undefined;
    if (slides.length === 0) {
      // The configured text is for a feed with no posts at all. Three posts that all belong to
      // channels of updates give no slides either, but message is false then and the general text
      // is shown.
      const message = posts.length === 0 && this.options.blankslate;
      this.#showBlankSlate(frame, message || i18n.get(`${TEXTS}.posts-error`));
      return;
    }
    frame.track.replaceChildren(...slides);
    // An earlier blank slate may have hidden the dots. The arrows are left to startCarousel, which
    // is told whether to show them.
    frame.dots?.classList.remove('hide');
    // The carousel measures its place, which it has only once it is shown.
    if (this.options.hideIfEmpty) this.config.onShow?.(frame.widget);
    const delay = autoplay ? speed : undefined;
    this.#carousel = startCarousel(frame, { texts: TEXTS, showArrows, delay });
  }

  #showBlankSlate({ widget, track, dots, previous, next }: CarouselFrame, message: string): void {
    widget.classList.remove('loading');
    widget.classList.add('no-data');
    // The dots may be missing, if they are switched off in the options.
    for (const control of [dots, previous, next]) control?.classList.add('hide');
    const slate = DomUtil.createEl('div', 'blank-slate');
    // Set as text, so markup in a configured message is shown as characters.
    slate.textContent = message;
    track.replaceChildren(slate);
    // The counterpart of onShow in #show: a later refresh that finds posts brings the widget back.
    if (this.options.hideIfEmpty) this.config.onHide?.(widget);
  }
}

const hasNewSlider = (): boolean => AuthMgr.hasFlag('legendary_news_slider');

interface StagePost {
  post: PostRecord;
  channel?: ChannelRecord | null;
}

/**
 * The channel that was loaded as the owner wins over the one in the post. On a news page there is
 * none, and each post keeps its own.
 */
const postsOf = (posts: PostRecord[] = [], channel?: ChannelRecord): StagePost[] =>
  posts.map((post) => ({ post, channel: channel ?? post.channel }));

/**
 * Keeps the order of the channels: one with two posts followed by one with a single post gives
 * three entries. A channel without articles adds nothing.
 */
const postsOfChannels = (channels: ChannelRecord[] = []): StagePost[] =>
  channels
    .filter(({ contentType }) => contentType !== ChannelContentType.Updates)
    .flatMap((channel) => (channel.articles?.data ?? []).map((post) => ({ post, channel })));

function createSlide({ post, channel }: StagePost, showChannelNames: boolean): HTMLElement | null {
  // The address of a post depends on the content type of its channel, so a post without a channel
  // has nowhere to lead. Updates are checked again because postsOf lets them through.
  if (!channel || channel.contentType === ChannelContentType.Updates) return null;
  const href = getPostAddress(post.id, channel.contentType);
  const contents = i18n.getContent<PostLocalization>(post.contents);
  const image = pictureOf(contents);
  // The slide is a link that holds further links. That works only because they are put together as
  // elements; a parser reading the same markup would end the outer link where the inner one
  // begins.
  const slide = createLink(`swiper-slide ${clickable()}`, href);
  // The title in it leads there, too, and has a name.
  slide.tabIndex = -1;
  DomUtil.createEl('figure', image && 'with-image', null, { style: image && background(image) }, slide);
  const bar = DomUtil.createEl('div', 'bottom-bar', null, null, slide);
  if (showChannelNames) {
    const address = `/content/news/channel/${channel.id}/${channel.contentType || 'posts'}/0`;
    const name = createLink(`channel internal-link channel-${channel.id} ${clickable()}`, address);
    name.innerHTML = sanitize(i18n.getContent(channel.config?.localization)?.title, 'flat');
    bar.append(name);
  }
  const title = createLink('title internal-link', href);
  // A post without a title is named by its teaser.
  title.innerHTML = sanitize(contents?.title || contents?.teaser, 'flat');
  bar.append(title);
  return slide;
}

const createLink = (className: string, href: string) => DomUtil.createEl('a', className, null, { href });

function pictureOf(contents?: PostLocalization | null): string | undefined {
  const image = contents?.feedImage ?? contents?.image;
  // A crop comes first, then the rendition for the screen, then the original. A post with none of
  // them gets a figure without a picture.
  const picture = image?.crop ?? image?.[App.isCompact ? 'compact_first' : 'wide_first'] ?? image?.original;
  if (!picture) return undefined;
  const box = getArticleImageSize('articles', true);
  // Outside sources do not always tell the size.
  const { url, width = box.width, height = box.height } = picture;
  return ImageUtils.resizeImage(url, {
    ...ImageUtils.getPreviewSizeDimensions({ width, height }, box),
    cMode: 'limit',
    adjustToRetina: true,
  });
}

register('corvantel.content.widgets.NewsStage', NewsStage);
