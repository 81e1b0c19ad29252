/*
 * Holds the styled boxes for feed cards and for the media inside them. A card sets its inner
 * spacing as the variable `--news-card-padding`, which its descendants inherit; `BigStyledMedia`
 * uses the negative value to reach the card's edges, and falls back to zero outside a card. The
 * media boxes share the rules of `mediaBox`, and those with a fixed shape add `ratioBox`. Many
 * rules depend on class names that the components or the page around them set, so renaming such a
 * class changes the layout without any type error.
 */
import styled, { css } from 'styled-components';
import { FlagMgr } from '@/core/flags';
import { colors } from '@/design/shared/theme';

/** A feed in a narrow column beside the text of a page. */
export const NARROW_FEED = '.wide :is(.layout-column.secondary, .column-33, .column-25) .news-feed-widget';

/** Sets `--news-card-padding`, the inner spacing of a card, which media in the card reach over. */
const cardPadding = css`
  --news-card-padding: 35px;

  .mobile &,
  ${NARROW_FEED} & {
    --news-card-padding: 15px;
  }
`;

/** Stands around every entry of a feed. */
export const StyledSpacer = styled.div.withConfig({ displayName: 'StyledSpacer' })`
  padding: 5px 1px 15px;
  transform: ${() => (FlagMgr.has('NEWS_SHARING') ? 'none' : 'translate3d(0, 0, 0)')};

  .mobile & {
    padding: 5px 0;
  }

  .compact & {
    padding-top: 0;
  }

  .news-feed-widget & {
    padding-inline: 0;
  }

  .news-feed-widget .news-feed-list > &:first-child,
  .news-feed-widget .news-feed-list > :first-child .news-feed-channel > &:first-child {
    padding-top: 0;
  }

  /* Around a post inside another one. */
  .news-feed-post > & {
    padding: 15px 0 0;
  }
`;

/**
 * `overflow: hidden` cuts media that reach over the padding to the rounded corners. A nested card
 * takes no pointer events, so a click on it lands on the outer card. The rule for `footer` comes
 * after the general padding, because it replaces only the bottom part of it.
 */
export const NewsCardWrapper = styled.article.withConfig({ displayName: 'StyledWrapper' })`
  ${cardPadding}

  display: block;
  overflow: hidden;
  margin: 5px;
  padding: var(--news-card-padding);
  border-radius: 3px;
  background: ${colors.backgroundBase};
  box-shadow: 0 0 5px rgb(0 0 0 / 8%);
  cursor: pointer;

  .compact & {
    margin-inline: 0;
  }

  .compact &:first-of-type,
  .news-feed-widget .news-feed-list > :first-child > &,
  .news-feed-widget .news-feed-list > :first-child .news-feed-channel > :first-child > & {
    margin-top: 0;
  }

  .compact .news-feed:is(:first-child, .ptr + *) .news-feed-list > :first-child > & {
    border-start-start-radius: 0;
    border-start-end-radius: 0;
  }

  /* A card inside a card belongs to the outer one. */
  .news-feed-post & {
    pointer-events: none;
  }

  .feed-post-detail & {
    cursor: default;
  }

  /* The buttons at the end of the card bring their own room. */
  &:has(> footer) {
    padding-bottom: 10px;

    .compact & {
      padding-bottom: 5px;
    }
  }
`;

/**
 * The `$` keeps the property out of the DOM: styled-components passes it to the styles only.
 */
export interface RatioBoxProps {
  /** Height over width. */
  $aspectRatio?: number;
}

/**
 * 9 / 16, as height over width.
 */
const SIXTEEN_TO_NINE = 0.5625;

/**
 * CSS wants width over height, hence the reciprocal: 0.5625 becomes 1 / 0.5625, about 1.78. The
 * default covers a missing ratio only; a ratio of 0 would be passed on as it is.
 */
const ratioBox = css<RatioBoxProps>`
  overflow: hidden;
  aspect-ratio: 1 / ${({ $aspectRatio = SIXTEEN_TO_NINE }) => $aspectRatio};
`;

/**
 * By default a picture or film is laid over the box and centred by `margin: auto`. Feed pictures
 * are put back into the flow by the more specific rules further down. With a blurred ground the
 * picture has to be `relative` again, because a positioned ground would otherwise be painted over
 * it. The ground reaches 60 pixels past the box, as far as its blur radius, so its faded edges
 * fall outside; cutting them off is up to the box, which `ratioBox` does with `overflow: hidden`.
 */
const mediaBox = css`
  position: relative;
  margin: 0;
  background: ${colors.backgroundLevel3} center / cover no-repeat;

  .blurry {
    position: absolute;
    inset: -60px;
    background: inherit;
    background-position: center;
    background-size: cover;
    filter: blur(60px);
  }

  & img,
  &:is(.news-feed-post-video, .news-detail-post-video) video {
    position: absolute;
    inset: 0;
    max-width: 100%;
    max-height: 100%;
    margin: auto;
  }

  /* Pictures of feeds stay in the flow: each layer costs time while hundreds of them scroll by. */
  &.news-feed-post-image {
    position: static;
  }

  &.news-feed-post-image img {
    position: static;
    display: block;
    width: 100%;
    height: 100%;
    object-fit: contain;
  }

  /* A turned phone has more room than the picture was made for. */
  &.news-detail-post-image img {
    width: 100%;
    height: 100%;
    object-fit: contain;
  }

  &.news-feed-post-image .blurry + img {
    position: relative;
  }

  /* Around the box the ring of its link would be cut off with the card. */
  :focus-visible > & {
    isolation: isolate;
    outline: 3px solid var(--app-ring);
    outline-offset: -3px;
  }

  /* Else a picture out of the flow covers it. */
  :focus-visible > & > * {
    z-index: -1;
  }

  /* Around a floating box, Firefox draws the link's own ring as a dot beside it. */
  :focus-visible:has(> &:only-child) {
    outline: none;
  }
`;

/** Stands at the start of the text, which flows around it. */
export const SmallStyledMedia = styled.figure`
  ${mediaBox}

  float: inline-start;
  margin-block: 15px 5px;
  margin-inline-end: 15px;

  &.news-feed-post-video {
    width: 178px;
    height: 100px;
  }
`;

/**
 * The largest size of a thumbnail, again 16 to 9: 140 * 0.5625 is 78.75, rounded to 79. These are
 * limits, not fixed sizes, so a smaller picture keeps its own size.
 */
const MINIMAL_MEDIA = { width: 140, height: 79 };

/** A ring with a triangle, in the colour of the text. */
const PLAY_GLYPH = `url("data:image/svg+xml,${encodeURIComponent(
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 20" fill="none" stroke="${colors.text}"><circle cx="10" cy="10" r="8.5" stroke-width="1.5"/><path d="M8 6.5v7l5.5-3.5z" fill="${colors.text}" stroke-linejoin="round"/></svg>`,
)}")`;

/** The thumbnail of a row; as a video icon, the mark before a headline. */
export const MinimalStyledMedia = styled(SmallStyledMedia)`
  display: flex;
  flex-shrink: 0;
  align-items: center;
  float: none;
  max-width: ${MINIMAL_MEDIA.width}px;
  max-height: ${MINIMAL_MEDIA.height}px;
  margin-block: 0;
  margin-inline-end: 8px;

  &.news-feed-post-video {
    display: inline-block;
    width: 20px;
    height: 20px;
    background: ${PLAY_GLYPH} center / contain no-repeat;
    vertical-align: middle;
    transform: translateY(-3px);
  }

  & button {
    width: 60px;
    height: 60px;
    font-size: 40px;
  }
`;

/** Reaches over the inner spacing of its card, to the top and both sides. */
export const BigStyledMedia = styled.figure<RatioBoxProps>`
  ${mediaBox}
  ${ratioBox}

  margin: calc(-1 * var(--news-card-padding, 0px));
  margin-bottom: 25px;

  .mobile &,
  ${NARROW_FEED} & {
    margin-bottom: 15px;
  }
`;

/**
 * The zoom cursor appears only inside a wrapper with the class `with-preview`, which `DetailImage`
 * sets.
 */
export const DetailStyledMedia = styled.figure<RatioBoxProps>`
  ${mediaBox}
  ${ratioBox}

  margin-top: 15px;

  .with-preview & {
    cursor: zoom-in;
  }
`;

/** Fills its container; as a post's picture it keeps the picture's own size. */
export const NakedStyledMedia = styled.div`
  ${mediaBox}

  width: 100%;
  height: 100%;

  &.news-feed-post-image {
    height: auto;
    margin-bottom: 8px;
    background: none;
    text-align: center;

    & img {
      height: auto;
    }
  }
`;

/** Around a picture that opens in the full-screen viewer. */
export const PreviewButton = styled.button`
  display: block;
  width: 100%;
  padding: 0;
  border: 0;
  background: transparent;
`;
