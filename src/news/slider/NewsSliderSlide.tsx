/*
 * Draws one post as a slide: its picture or film, and over the lower part of that a header with an
 * optional teaser and social buttons. NewsSliderSlide settles which record is shown and puts the
 * referrer around it, and the inner component lays out the parts. Whether a film plays is state of
 * the slide; together with the layout it reaches the styles through props, which choose the look
 * and move the text off a running film.
 */
import { type Ref, useState } from 'react';
import styled, { css } from 'styled-components';
import { PostReferrerSource } from '@/core/referrer';
import { MediaRenderEnvironment } from '@/core/tracking';
import { LaterSocialFooter } from '@/interactions/footer/LaterSocialFooter';
import { usePostChannel } from '../data/installations';
import { useShownPost } from '../data/posts';
import { ChannelLink } from '../feed/ChannelLink';
import { PostMedia } from '../feed/PostMedia';
import { PostTeaser } from '../feed/PostTeaser';
import { PostHeadline, PostKicker, useChannelOf } from '../feed/postParts';
import type { PostVideoHandle } from '../media/PostVideo';
import { FeedPostModel } from '../model/FeedPostModel';
import { ChannelContentType, PostMediaLayout, type PostRecord } from '../model/records';
import { TrackingContext } from '../TrackingContext';
import type { NewsSliderProps } from './NewsSlider';

interface SlideContentProps {
  /**
   * Undefined until the slider has measured its place.
   */
  width?: number;
  /** What the slider shows of its posts. */
  display: NewsSliderProps;
  /** The slider stops a film when its slide leaves. */
  videoRef: Ref<PostVideoHandle>;
  onPlayVideo: () => void;
}

interface NewsSliderSlideProps extends SlideContentProps {
  data: PostRecord;
  /** The number that the addresses of the slide carry. */
  idx: number;
}

export function NewsSliderSlide({ data, idx, ...props }: NewsSliderSlideProps) {
  // From here on this record counts and no longer data, both for the check below and for the
  // model.
  const record = useShownPost(data.id, data);
  usePostChannel(record);
  const post = new FeedPostModel(record);
  // Stands below the hooks, which have to run at each rendering. The slide element of the carousel
  // around it remains, without content.
  if (record.deleted || post.contentType === ChannelContentType.Updates) return null;
  // The first slide gives slide_0, and a slider limited to one post slide_-1.
  const origin = { utm_medium: PostReferrerSource.STAGE_WIDGET, utm_campaign: `slide_${idx}` };
  return (
    <TrackingContext value={origin}>
      <NewsSliderSlideContent post={post} {...props} />
    </TrackingContext>
  );
}

function NewsSliderSlideContent(props: SlideContentProps & { post: FeedPostModel }) {
  const { post, width, display, videoRef, onPlayVideo } = props;
  const [isPlaying, setIsPlaying] = useState(false);
  const channel = useChannelOf(post, display.showChannelNames);
  // Holds the channel itself or something falsy, as hasKicker does with its text. The dash thus
  // appears only between two parts that are both there, and an empty kicker draws nothing.
  const hasChannel = display.showChannelNames && channel;
  const hasKicker = display.showKicker && post.kicker;
  return (
    <Slide
      className={`slide-post slide-post-type-${post.contentType}`}
      data-post-id={post.id}
      data-channel-id={post.channelId}
      tabIndex={0}
      $isPlaying={isPlaying}
      $isOverlay={display.layout === 'overlay'}
    >
      <div className="news-slider-media-wrapper">
        <PostMedia
          post={post}
          width={width}
          layout={PostMediaLayout.LARGE}
          renderEnvironment={MediaRenderEnvironment.SLIDE}
          fills
          videoRef={videoRef}
          onPlayVideo={() => {
            // The slider hears of the start as well, for its autoplay. The end of a film changes
            // only this slide.
            onPlayVideo();
            setIsPlaying(true);
          }}
          onStopVideo={() => setIsPlaying(false)}
        />
      </div>
      <div className="news-slider-content-wrapper">
        <div className="news-slider-inner-content-wrapper">
          <header className="news-slider-header-wrapper">
            {hasChannel && <ChannelLink channel={channel} attachClickHandler />}
            {hasChannel && hasKicker && ' - '}
            {hasKicker && <PostKicker post={post} />}
            {post.contentType === ChannelContentType.Articles && <PostHeadline post={post} />}
          </header>
          {(display.showTeaser || display.showSocialActions) && (
            <div className="news-slider-body-wrapper">
              {display.showTeaser && <PostTeaser post={post} clickable />}
              {display.showSocialActions && <LaterSocialFooter post={post} showLabel={false} />}
            </div>
          )}
        </div>
      </div>
    </Slide>
  );
}

/**
 * The dollar sign keeps styled-components from passing these on to the article element.
 */
interface Look {
  $isPlaying: boolean;
  $isOverlay: boolean;
}

/** The text rises over the lower part of the picture, but never over a film that plays. */
const RISE = '15cqw';
/**
 * On a picture 400px high the lowest 2px are black, and from 260px upwards nothing is darkened.
 */
const SHADE = 'linear-gradient(to top, #000 0.5%, transparent 65%)';

/**
 * The shade lies over the whole picture, so it lets clicks through, and the button of a video is
 * lifted above it.
 */
const gradient = css`
  background: #000;

  .news-slider-media-wrapper::after {
    position: absolute;
    inset: 0;
    background: ${SHADE};
    content: '';
    pointer-events: none;
  }

  .video-thumbnail button {
    z-index: 1;
  }

  .news-slider-inner-content-wrapper {
    margin-bottom: 2cqw;
    padding: 10px 35px;
    color: #fff;
    text-shadow: 0 1px 2px rgb(0 0 0 / 40%);

    .compact & {
      margin-bottom: 0;
      padding-inline: 15px;
    }

    /* On the white card of the other layout it could not be seen. */
    :focus-visible {
      outline-color: #fff;
    }
  }

  .feed-post-channel-link,
  .news-feed-post-kicker,
  .news-slider-body-wrapper .news-feed-post-link,
  .news-slider-body-wrapper .social-button {
    /* The colours of reactions are too dark here. */
    color: inherit !important;
    opacity: 0.8;
  }
`;

/**
 * The footer reaches into the padding of the card: of the 35px below it 15px remain, and in the
 * compact form 10px of 15px.
 */
const overlay = css`
  .news-slider-media-wrapper figure {
    border-radius: 3px;
  }

  #iframely-video::after {
    background: ${SHADE};
  }

  .news-slider-inner-content-wrapper {
    margin: 0 15px 10px;
    padding: 35px;
    border-radius: 3px;
    background: #fff;
    box-shadow: 0 0 5px rgb(0 0 0 / 12%);

    .compact & {
      margin-inline: 10px;
      padding: 15px;
    }
  }

  .news-feed-post-social-footer {
    margin-bottom: -20px;

    .compact & {
      margin-bottom: -5px;
    }
  }
`;

/**
 * Without the negative margin the text stands below the film instead of on it. These rules weigh
 * the same as those they replace, so they have to come last in Slide.
 */
const playing = css`
  .news-slider-media-wrapper {
    margin-bottom: 0;

    &::after {
      display: none;
    }
  }
`;

/**
 * The slide is the container for the cqw units inside it. At a width of 1000px the picture gives
 * up 150px at its lower edge, and the text takes at least those 150px, aligned to the bottom.
 * Short text therefore ends with the picture, and longer text makes the slide grow downwards. The
 * doubled && outweighs rules of a single class for the row of buttons.
 */
const Slide = styled.article<Look>`
  --news-card-padding: 0px;

  container-type: inline-size;
  height: 100%;

  .news-slider-media-wrapper {
    position: relative;
    margin-bottom: calc(-1 * ${RISE});

    figure {
      margin: 0;
    }
  }

  .news-slider-content-wrapper {
    position: relative;
    z-index: 1;
    display: flex;
    align-items: flex-end;
    min-height: ${RISE};
  }

  .news-slider-inner-content-wrapper {
    flex: 1;
    min-width: 0;
  }

  .feed-post-channel-link,
  .news-feed-post-kicker {
    display: inline;
    font-size: 14px;
  }

  .news-feed-post-headline {
    margin-top: 5px;
  }

  /* Of the footer a slide shows the buttons, in one row. */
  .news-feed-post-social-footer > :not(.news-feed-post-social-actions) {
    display: none;
  }

  && .news-feed-post-social-footer > .news-feed-post-social-actions {
    justify-content: start;
    margin-inline-start: -10px;
  }

  .compact & .news-slider-body-wrapper .news-feed-post-social-actions .social-button.light {
    flex: none;
    max-width: none;
    padding-inline: 14px;
  }

  ${({ $isOverlay }) => ($isOverlay ? overlay : gradient)}
  ${({ $isPlaying }) => $isPlaying && playing}
`;
