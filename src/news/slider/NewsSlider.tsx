/*
 * Loads the posts of a channel or a news page and shows them in a Swiper carousel, or else a
 * loader, a message or nothing. NewsSlider chooses between these, and Slides is mounted only when
 * there are posts. There the Swiper instance, the slideshow and the handles of the videos live in
 * refs, because they are used from event handlers and need no new rendering. The measured width
 * and the callbacks for videos go down to the slides, whose films report back when they start.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import type { Swiper as Carousel } from 'swiper';
import { A11y, EffectCoverflow, EffectFade, Keyboard, Navigation, Pagination } from 'swiper/modules';
import { Swiper, SwiperSlide } from 'swiper/react';
import { App } from '@/core/app';
import { PREVENT_CLICKS_CLASS } from '@/core/focus';
import { i18n } from '@/core/i18n';
import LoaderComponent from '@/design/legacy/LoaderComponent';
import { ChevronLeftIcon, ChevronRightIcon } from '@/design/system';
import { carouselTexts } from '@/pages/legacy-widgets/carouselTexts';
import { startSlideshow } from '@/pages/legacy-widgets/slideshow';
import { useChannelPosts, useNewsPageRecent } from '../data/posts';
import { useChannelUnreadMarker, useNewsPageUnreadMarker } from '../feed/readMarks';
import type { PostVideoHandle } from '../media/PostVideo';
import { ChannelContentType } from '../model/records';
import { NewsSliderSlide } from './NewsSliderSlide';
import { Blankslate, Container, Loading } from './styles';
import { useAutoplay } from './useAutoplay';
import 'swiper/css';
import 'swiper/css/effect-coverflow';
import 'swiper/css/effect-fade';
import 'swiper/css/pagination';

export interface NewsSliderProps {
  sourceID: string;
  sourceType: 'channel' | 'newspage';
  /** Whether the text of a slide lies on its picture, or on a card of its own over it. */
  layout: 'gradient' | 'overlay';
  effect: 'slide' | 'fade' | 'coverflow';
  /**
   * With 1 the slide gets the number -1 instead of its index, which its referrer then carries.
   */
  limit: number;
  offset: number;
  autoplay: boolean;
  /** Milliseconds until the next slide. */
  speed: number;
  /**
   * Has an effect only with more than one post.
   */
  loop: boolean;
  showChannelNames: boolean;
  showKicker: boolean;
  showTeaser: boolean;
  showSocialActions: boolean;
  showDots: boolean;
  showArrows: boolean;
  blankslateText: string;
  errorText: string;
  hideIfEmpty: boolean;
  /** A single post is no carousel. */
  renderStaticForSingleEntry: boolean;
  /** Each change loads the posts again. */
  updated: number;
  /** The element of the text in which the slider stands. */
  block?: HTMLElement;
}

const TEXTS = 'startpage.widget.NewsStage';
const USUAL_SPEED = 5000;
/** Updates have no picture that could fill a slide. */
const SHOWN_TYPES = [ChannelContentType.Articles, ChannelContentType.Pictures];
/**
 * While one of these has the focus, a drag on it belongs to it and does not move the carousel.
 */
const OWN_TOUCHES =
  'input, select, option, textarea, button, video, label, .mi-volume-bar-wrapper, .mi-volume-step';
/**
 * The Autoplay module of Swiper is not among them: startSlideshow moves the slides.
 */
const MODULES = [A11y, EffectCoverflow, EffectFade, Keyboard, Navigation, Pagination];

/** How far a pointer moves until it swipes and no longer presses. */
export const getMinimumSwipeDistance = (): number => (App.isTouchDevice ? 15 : 5);

/** The latest posts as a carousel of large slides. */
export default function NewsSlider(props: NewsSliderProps) {
  const { hideIfEmpty, block, blankslateText, errorText } = props;
  const { data, isLoading, isError } = usePosts(props);
  // Of a channel all of its posts come.
  const posts = (data?.pages[0]?.data ?? []).filter(
    ({ contentType }) => contentType !== ChannelContentType.Updates,
  );
  // Also true during the first load and after a failed one, so it is read together with isLoading
  // and isError.
  const isEmpty = posts.length === 0;

  useEffect(() => {
    // The older widget around it has a title, which goes too.
    const wrapper = block?.closest('.content-widget-wrapper.news-stage-wrapper');
    // Nothing changes while loading, so the title does not flicker. When posts arrive later, the
    // same call takes the class away again.
    if (!isLoading) wrapper?.classList.toggle('hide-widget', isEmpty && hideIfEmpty);
  }, [block, isLoading, isEmpty, hideIfEmpty]);

  // Posts that are there come first, even if a later load fails. With hideIfEmpty neither the
  // loader nor an error is shown.
  if (!isEmpty) return <Slides {...props} posts={posts} />;
  if (hideIfEmpty) return null;
  if (isLoading) {
    return (
      <Loading>
        <LoaderComponent />
      </Loading>
    );
  }
  // An empty text in the settings counts as none and gives way to the translated one.
  const message = isError
    ? errorText || i18n.get(`${TEXTS}.load-error`)
    : blankslateText || i18n.get(`${TEXTS}.posts-error`);
  return <Blankslate>{message}</Blankslate>;
}

/**
 * Hooks may not be called conditionally, so both queries and both markers are called at each
 * rendering, and their last argument tells which one is meant.
 */
function usePosts({ sourceType, sourceID, limit, offset, updated }: NewsSliderProps) {
  const isChannel = sourceType === 'channel';
  const channel = useChannelPosts(sourceID, limit, offset, isChannel);
  const newsPage = useNewsPageRecent(sourceID, limit, offset, SHOWN_TYPES, !isChannel);
  const query = isChannel ? channel : newsPage;
  // With an offset of 3 the first three posts are not in the slider, so nothing may count as read.
  const isRead = query.isSuccess && offset === 0;
  useChannelUnreadMarker(sourceID, isChannel && isRead);
  useNewsPageUnreadMarker(sourceID, !isChannel && isRead);

  const { refetch } = query;
  // Starts at 0, so an untouched counter causes no second load after mounting. Comparing with the
  // last value also keeps a new refetch function alone from loading again.
  const seen = useRef(0);
  useEffect(() => {
    if (updated !== seen.current) void refetch();
    seen.current = updated;
  }, [updated, refetch]);
  return query;
}

type Posts = NonNullable<ReturnType<typeof usePosts>['data']>['pages'][number]['data'];

function Slides({ posts, ...props }: NewsSliderProps & { posts: Posts }) {
  const { layout, effect, limit, autoplay, speed, loop, showDots, showArrows } = props;
  // Switches off touch, dots, arrows and autoplay together. A single post without this setting
  // keeps them.
  const isStill = props.renderStaticForSingleEntry && posts.length === 1;
  const { ref, width } = useWidth();
  const videos = useRef(new Set<PostVideoHandle>());
  const touchStart = useRef(0);
  // Filled only when Swiper reports its instance, after useAutoplay has been given movement. That
  // object therefore looks into the ref at each call, does nothing before then, and stays the same
  // across renderings.
  const slideshow = useRef<ReturnType<typeof startSlideshow>>(undefined);
  const movement = useMemo(
    () => ({ start: () => slideshow.current?.start(), stop: () => slideshow.current?.stop() }),
    [],
  );
  const moves = useAutoplay(autoplay && !isStill, movement);
  // Serves as a ref: the function it returns is the cleanup that React calls when the video goes.
  // It has to stay the same function, or each rendering would remove and add the videos again.
  const registerVideo = useCallback((video: PostVideoHandle) => {
    videos.current.add(video);
    return () => void videos.current.delete(video);
  }, []);

  const leaveSlide = (swiper: Carousel) => {
    // All registered videos are paused, once the current event is done. The set is copied first,
    // so a handle that leaves it meanwhile does not disturb the loop.
    if (moves.onSlideChanged()) setTimeout(() => [...videos.current].map((video) => video.pause()));
    updateSlideAccessibility(swiper);
  };
  return (
    <Container
      ref={ref}
      className={`news-slider-container news-slider-layout-${layout}`}
      data-testid="news-slider-container"
      data-snap-ignore="true"
      aria-atomic="false"
      aria-roledescription={i18n.get(`${TEXTS}.carousel`)}
      onPointerEnter={moves.onPointerOver}
      onPointerLeave={moves.onPointerLeave}
      onFocus={moves.onFocus}
    >
      <Swiper
        modules={MODULES}
        onSwiper={(swiper) => {
          // A speed of 0 also means the usual 5000 milliseconds.
          if (autoplay && !isStill) slideshow.current = startSlideshow(swiper, speed || USUAL_SPEED);
          updateSlideAccessibility(swiper);
          // Names of channels and buttons come to the slides later.
          const arrivals = new MutationObserver(() => updateSlideAccessibility(swiper));
          // Attributes are not observed: the update writes some itself and would otherwise call
          // itself without end.
          arrivals.observe(swiper.el, { childList: true, subtree: true });
          swiper.on('destroy', () => arrivals.disconnect());
        }}
        onSlideChangeTransitionEnd={leaveSlide}
        onUpdate={updateSlideAccessibility}
        onTouchStart={(_, event) => {
          touchStart.current = positionOf(event);
        }}
        onTouchMove={(_, event) => {
          // The post under a finger that swipes shall not open.
          const distance = Math.abs(positionOf(event) - touchStart.current);
          // On a touch device a finger that went down at 100 still presses at 112 and swipes from
          // 115 on. The class is removed by a timeout after the touch ends, because the click
          // follows that event and has to find it still there.
          if (distance >= getMinimumSwipeDistance()) ref.current?.classList.add(PREVENT_CLICKS_CLASS);
        }}
        onTouchEnd={() => setTimeout(() => ref.current?.classList.remove(PREVENT_CLICKS_CLASS))}
        a11y={{ ...carouselTexts(TEXTS), itemRoleDescriptionMessage: i18n.get(`${TEXTS}.slide`) }}
        allowTouchMove={!isStill}
        effect={effect}
        fadeEffect={{ crossFade: true }}
        keyboard={{ enabled: true }}
        loop={loop && posts.length > 1}
        threshold={getMinimumSwipeDistance()}
        focusableElements={OWN_TOUCHES}
        pagination={showDots && !isStill ? { el: '.news-slider-pagination', clickable: true } : false}
        navigation={
          showArrows && !isStill
            ? {
                prevEl: '.news-slider-navbutton-prev',
                nextEl: '.news-slider-navbutton-next',
                addIcons: false,
              }
            : false
        }
      >
        {posts.map((post, index) => (
          <SwiperSlide key={post.id} className="news-slider-slide">
            <NewsSliderSlide
              data={post}
              idx={limit === 1 ? -1 : index}
              width={width}
              display={props}
              videoRef={registerVideo}
              onPlayVideo={moves.onVideoStart}
            />
          </SwiperSlide>
        ))}
        <div slot="container-end" className="news-slider-pagination" />
        {showArrows && !isStill && (
          <div slot="container-end" className="news-slider-navigation">
            <button
              type="button"
              className="news-slider-navbutton-prev"
              aria-label={i18n.get(`${TEXTS}.prev`)}
            >
              <ChevronLeftIcon />
            </button>
            <button
              type="button"
              className="news-slider-navbutton-next"
              aria-label={i18n.get(`${TEXTS}.next`)}
            >
              <ChevronRightIcon />
            </button>
          </div>
        )}
      </Swiper>
    </Container>
  );
}

/** Only what stands on the shown slide can be reached. */
export function updateSlideAccessibility({
  slides,
  activeIndex,
}: Pick<Carousel, 'slides' | 'activeIndex'>): void {
  slides.forEach((slide, index) => {
    const isActive = index === activeIndex;
    slide.setAttribute('aria-hidden', String(!isActive));
    slide.tabIndex = isActive ? 0 : -1;
    // The list takes in elements with any tabindex, so those on the active slide get 0 even if
    // they had -1 before. The article of the slide is one of them.
    for (const element of slide.querySelectorAll<HTMLElement>('a, button, iframe, [tabindex]')) {
      element.tabIndex = slide.tabIndex;
    }
  });
}

/**
 * A touch event has its position in the first finger, other events in themselves. When the last
 * finger is lifted the list is empty and this gives 0, so it is of use only for start and move.
 */
const positionOf = (event: MouseEvent | TouchEvent): number =>
  ('touches' in event ? event.touches[0] : event)?.pageX ?? 0;

/** The place may get its width only after the text around it has been laid out. */
function useWidth() {
  const ref = useRef<HTMLDivElement>(null);
  const [width, setWidth] = useState<number>();
  useEffect(() => {
    if (!ref.current) return;
    // The observer also reports once right after it starts, and until then the width is undefined.
    // Rounding turns 640.2 and 640.4 into the same 640, which causes no new rendering.
    const observer = new ResizeObserver(([entry]) => setWidth(Math.round(entry?.contentRect.width ?? 0)));
    observer.observe(ref.current);
    return () => observer.disconnect();
  }, []);
  return { ref, width };
}
