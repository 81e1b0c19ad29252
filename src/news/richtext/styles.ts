/*
 * Builds the section in which the markup of editors is shown, and dresses that markup by its tags,
 * classes and data attributes. The blocks for pictures, attachments, videos, galleries and tables
 * are put in at the end of one stylesheet, so their order counts where selectors weigh the same.
 * The first figure of a slideshow that also has the class two gets its 56.25% instead of 60% only
 * because waitingGalleries follows olderGalleries.
 */
import styled, { css, keyframes } from 'styled-components';
import { isKivGlobalReskin } from '@/auth/frameChecks';
import { colors } from '@/design/shared/theme';

/** Feeds and sliders in a text keep their own headlines. */
const FEED_HEADLINES = '.news-feed-post-headline, .news-feed-channel-headline';

/** Everything that stands in a text as a block of its own. */
const BLOCKS = `
  p, h1:not(${FEED_HEADLINES}), h2:not(${FEED_HEADLINES}, .content-widget-title, [data-infobox-title]),
  h3:not([data-infobox-title]), ul, ol, blockquote, a.attachment, .table-wrap,
  .video:not(.grid-gallery-item), .picture-gallery, .picture-gallery-wrapper, iframe, [data-widget-src],
  .content-widget-wrapper:not(.hide-widget)
`;

/**
 * Turns each entry into a rule nested in the attachment, such as &:is(.doc, .docx) with its
 * colour. The added class makes the rule weigh more than the default colour set on the same
 * element, so a type that is not listed keeps the default. The keys are selectors: another ending
 * needs its dot and a comma.
 */
const FILE_COLOURS = Object.entries({
  '.pdf': colors.fileTypes.pdf,
  '.doc, .docx': colors.fileTypes.doc,
  '.xls, .xlsx': colors.fileTypes.xls,
  '.ppt, .pptx': colors.fileTypes.ppt,
  '.png, .jpg, .gif, .tiff, .webp': colors.fileTypes.img,
}).map(([types, colour]) => `&:is(${types}) { --file-colour: ${colour}; }`);

/**
 * The two squares are taken out of the flow, so the padding of .inner has to keep the text clear
 * of them: 62px is the 50px of .type plus 12px, and 72px is the 60px of .size plus 12px. Both hang
 * on the bottom edge and thus stay beside the text when a preview of 200px stands above it.
 */
const attachments = css`
  :is(a, div).attachment {
    --file-colour: ${colors.fileTypes.default};

    position: relative;
    box-sizing: border-box;
    max-width: 400px;
    overflow: hidden;
    border: 1px solid ${colors.hairline};
    border-radius: 6px;
    background: ${colors.backgroundSecondary};
    color: inherit;
    line-height: 20px;
    text-decoration: none;
    ${FILE_COLOURS.join('\n')}

    &:hover {
      background: ${colors.backgroundTertiary};
    }

    .preview {
      display: block;
      height: 200px;
      background: ${colors.backgroundBase} center / cover no-repeat;

      &.hidePreviewImage {
        display: none;
      }
    }

    .inner {
      display: flex;
      flex-flow: column wrap;
      justify-content: center;
      box-sizing: border-box;
      height: 50px;
      padding-inline: 62px 12px;
    }

    &.with-size .inner {
      padding-inline-end: 72px;
    }

    .title,
    small {
      max-width: 100%;
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }

    small {
      color: ${colors.textSecondary};
      font-size: 12px;
      line-height: 16px;
    }

    .type,
    .size {
      position: absolute;
      bottom: 0;
      width: 50px;
      height: 50px;
      overflow: hidden;
      font-size: 12px;
      line-height: 50px;
      text-align: center;
    }

    .type {
      inset-inline-start: 0;
      background: var(--file-colour);
      color: #fff;
      font-weight: 600;
    }

    .size {
      inset-inline-end: 0;
      width: 60px;
      color: ${colors.textSecondary};
    }
  }
`;

/**
 * The height comes from .blocker and its ratio, at the full 520px about 292px, since an iframe or
 * video lies absolutely over the box and adds none. The !important lets this win over a height in
 * the style attribute of the markup.
 */
const videos = css`
  .video:not(.grid-gallery-item) {
    position: relative;
    box-sizing: border-box;
    min-width: 250px;
    max-width: 520px;
    height: auto !important;
    overflow: hidden;
    border-radius: 6px;
    background: ${colors.black} center / cover no-repeat;

    &:not(.replaced) {
      cursor: pointer;
    }

    .blocker {
      display: grid;
      place-items: center;
      aspect-ratio: 16 / 9;
    }

    .play {
      display: grid;
      place-items: center;
      width: 64px;
      height: 64px;
      border-radius: 50%;
      background: rgb(0 0 0 / 55%);
      color: #fff;
      font-size: 32px;
      cursor: pointer;
    }

    &:hover .play {
      background: rgb(0 0 0 / 75%);
    }

    iframe,
    video {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      margin: 0;
      border: 0;
    }

    p {
      display: none;
    }
  }
`;

/** Galleries of older posts, which are neither a slideshow nor a grid. */
const olderGalleries = css`
  .picture-gallery {
    display: flex;
    flex-wrap: wrap;
    gap: 8px 2%;
    max-width: 520px;

    figure {
      width: 100%;
      margin: 0;
      padding-top: 60%;
      background: ${colors.backgroundLevel3} center / cover no-repeat;
      cursor: zoom-in;
    }

    &:is(.one, .two) figure {
      width: 49%;
      padding-top: 49%;
    }

    &.three figure {
      width: 32%;
      padding-top: 32%;
    }

    &.multiple figure {
      width: 23.5%;
      padding-top: 23.5%;
    }

    &:is(.two, .three, .multiple) figure:first-child {
      width: 100%;
      padding-top: 60%;
    }
  }
`;

/** Galleries whose code is still on its way keep the room that they will need. */
const waitingGalleries = css`
  .picture-gallery[data-type] {
    gap: 3px 0;
    max-width: none;
  }

  /* One picture, and the dots below it. */
  .picture-gallery[data-type='slideshow'] {
    padding-bottom: 28px;

    figure:first-child {
      width: 100%;
      padding-top: 56.25%;
    }

    figure:not(:first-child) {
      display: none;
    }
  }

  [data-widget-type='PictureGallery']:empty {
    padding-top: calc(56.25% + 28px);
  }
`;

/**
 * Only the start is given; the end is the mask size of the element itself. In a place 300px wide
 * the mask is first 300px wide and fades from 260px on. At the end it is 340px wide, and the faded
 * part lies outside. A table that does not scroll has no running timeline, so it shows no fade.
 */
const fadeAtEnd = keyframes`
  from {
    mask-size: 100%;
  }
`;

const tables = css`
  /* A table that goes on beside the screen fades out there, until it has been scrolled to its end. */
  .table-wrap {
    container-type: inline-size;
    width: 100%;
    overflow-x: auto;
    mask: linear-gradient(to right, #000 calc(100% - 40px), transparent) left / calc(100% + 40px) no-repeat;
    animation: ${fadeAtEnd} linear;
    animation-timeline: scroll(self inline);

    .content-direction-rtl & {
      mask-image: linear-gradient(to left, #000 calc(100% - 40px), transparent);
      mask-position: right;
    }

    /* Elsewhere a shadow lies at that edge. What scrolls along covers it where the table ends. */
    @supports not (animation-timeline: scroll()) {
      background:
        linear-gradient(to left, #fff 20px, transparent) right / 40px 100% no-repeat local,
        linear-gradient(to left, rgb(0 0 0 / 25%), transparent) right / 14px 100% no-repeat;

      .content-direction-rtl & {
        background:
          linear-gradient(to right, #fff 20px, transparent) left / 40px 100% no-repeat local,
          linear-gradient(to right, rgb(0 0 0 / 25%), transparent) left / 14px 100% no-repeat;
      }
    }
  }

  /* Those of the editor's own button have an attribute that would draw them in black. */
  table {
    width: 100%;
    border: 0;
    border-collapse: separate;
    border-spacing: 0;
    table-layout: fixed;
  }

  th,
  td {
    min-width: 50px;
    padding: 8px 12px;
    border: solid ${colors.borderSolid};
    border-width: 0 0 1px;
    overflow-wrap: break-word;
    text-align: start;
    vertical-align: top;

    &:empty::before {
      content: '\\00a0';
    }
  }

  th {
    font-weight: 600;
  }

  /* Where equal columns would be narrower than their words, the table is as wide as it has to be, and scrolls. */
  @container (width < 600px) {
    table {
      table-layout: auto;
    }

    th,
    td {
      max-width: 200px;
    }
  }

  /* The desktop has room for six of them. */
  table:has(tr > :nth-child(7)) {
    table-layout: auto;
  }

  /* Paper does not scroll: there all columns have to fit. */
  @media print {
    .table-wrap {
      overflow: visible;
      mask: none;
    }

    th,
    td {
      min-width: 0;
      padding-inline: 4px;
      overflow-wrap: anywhere;
    }

    table:has(tr > :nth-child(7)) {
      font-size: 10px;
      line-height: 14px;
    }
  }
`;

/**
 * Places that size their own pictures. The rules below use the list both for ancestors and for
 * direct parents.
 */
const OWN_PICTURES = '.news-feed-post-image, .grid-gallery-item';

/**
 * With height auto a picture of 1200 by 800 shrinks to 600 by 400 in a column of 600px, whatever
 * its height attribute says. Pictures directly in a link get no zoom cursor, as a click there
 * follows the link. For an image-block its own parent and class decide, which is why the first
 * selector leaves out an img inside one.
 */
const pictures = css`
  img:not(:is(${OWN_PICTURES}) img) {
    max-width: 100%;
    height: auto;
  }

  :not(a, image-block, ${OWN_PICTURES}) > img:not(.no-fullscreen-preview),
  :not(a, ${OWN_PICTURES}) > image-block:not(.no-fullscreen-preview) > img {
    cursor: zoom-in;
  }
`;

/** The renewed look gives texts more air. */
const reskin = css`
  font-size: 16px;
  line-height: 1.6;
`;

/**
 * The :where around the blocks adds no weight, so plain rules such as the margins of blockquote
 * win over the common ones. Older widgets waiting to be drawn are only invisible and keep their
 * room, while those for some readers take none. The last entry is a function: it is asked at
 * rendering, not when the module loads, and stands last so that its line height replaces the 1.5
 * above.
 */
export const StyledRichText = styled.section.withConfig({ displayName: 'StyledRichText' })`
  /* Writers bring styles of their own: whatever they lay over the page, its header and menus stay above it. */
  isolation: isolate;
  line-height: 1.5;
  overflow-wrap: break-word;

  .content-direction-rtl & {
    direction: rtl;
  }

  :where(${BLOCKS}) {
    display: block;
    margin: 1em 0 0;

    &:first-child {
      margin-top: 0;
    }
  }

  :is(h1, h2, h3):not(${FEED_HEADLINES}) {
    font-weight: 600;
    line-height: 1.3;
  }

  h1:not(${FEED_HEADLINES}) {
    font-size: 1.4em;
  }

  h2:not(${FEED_HEADLINES}) {
    font-size: 1.3em;
  }

  h3 {
    font-size: 1.2em;
  }

  ul,
  ol {
    padding: 0;
    padding-inline-start: 40px;
    line-height: 150%;
    list-style: disc;
  }

  ol {
    list-style: decimal;
  }

  blockquote {
    margin-inline: 1em;
    padding-inline-start: 1em;
    border-inline-start: 2px solid ${colors.borderSolid};
    font-style: italic;

    .author,
    .sub-info {
      display: block;
      font-size: 0.9em;
      font-style: normal;
    }

    .sub-info {
      color: ${colors.textSecondary};
    }
  }

  .content-widget-title {
    margin: 0 0 12px;

    a {
      color: inherit;
      text-decoration: none;

      &:hover {
        text-decoration: underline;
      }
    }
  }

  hr {
    height: 1px;
    margin: 1.5em 0;
    border: 0;
    background: ${colors.borderSolid};
  }

  .special {
    display: none;
  }

  /* Of older widgets, but for plain texts, nobody wants to see the markup, until they have been drawn in its place. */
  [data-widget-src]:not([data-widget-src$='.Section'], [data-widget-src$='.StaticContent']) {
    visibility: hidden;
  }

  /* A banner mostly stands on top: all that follows would jump when it is drawn, which editors may not do. */
  &:not(.mce-content-body) [data-widget-src$='.HeroImage'] {
    box-sizing: border-box;
    min-height: 300px;
    margin-block-end: 16px;

    @media (max-width: 600px) {
      aspect-ratio: 16 / 9;
      min-height: 200px;
    }
  }

  /* Older widgets that are meant for some readers only, until somebody has looked for whom. */
  [data-widget-src]:is(
      [data-widget-visible-onlyif],
      [data-widget-visible-unless],
      [data-widget-visible-onlyif-groups],
      [data-widget-visible-unless-groups],
      [data-widget-conf-device-visibility]
    ) {
    display: none;
  }

  ${pictures}
  ${attachments}
  ${videos}
  ${olderGalleries}
  ${waitingGalleries}
  ${tables}
  ${() => isKivGlobalReskin() && reskin}
`;
