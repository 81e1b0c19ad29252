/*
 * Lays out the media of a post in rows of tiles and lets a long gallery open where it stands. The
 * data is prepared into items, layoutGalleryRows arranges them for the current state, and Tile
 * picks a component by the type of the tile. The collapsed state lives in GridGallery; tiles
 * change it through toggle and open the viewer through showPreview. The viewer's list comes from
 * the items and not from the rows, so it also holds pictures that the short form hides.
 */
import { type MouseEvent, useMemo, useState } from 'react';
import { flushSync } from 'react-dom';
import styled, { css } from 'styled-components';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { MediaRenderEnvironment } from '@/core/tracking';
import { cssUrl } from '@/core/ui/picture-elements';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme';
import { cx } from '@/design/system';
import { PostLink } from '../feed/PostLink';
import { PostMediaLayout } from '../model/records';
import { getPreviewImages, getTileSource, prepareItems } from './galleryItems';
import {
  type GalleryItem,
  type GalleryRow,
  type GalleryTile,
  getFullRowRatio,
  layoutGalleryRows,
} from './galleryRows';
import { ImagePreviewGallery } from './ImagePreviewGallery';
import { PostVideo } from './PostVideo';

interface GridGalleryProps {
  data?: GalleryItem[];
  /** A long gallery ends after two rows and can be opened in its place. */
  collapsible?: boolean;
  /** Starts short, which is what it does by itself. */
  collapsed?: boolean;
  /** Once opened, it stays open. */
  preventCollapse?: boolean;
  full?: boolean;
  /** Where the rest of a gallery is shown that does not open by itself. */
  moreURL?: string;
  onPlayVideo?: () => void;
}

/** Pictures, films and files in rows of even height. */
export function GridGallery(props: GridGalleryProps) {
  const { data, collapsible, collapsed, preventCollapse, full, moreURL, onPlayVideo } = props;
  // A missing collapsed counts as true here, so a collapsible gallery starts open only when it is
  // explicitly false.
  const startsCollapsed = collapsible === true && collapsed !== false;
  const [isCollapsed, setIsCollapsed] = useState(startsCollapsed);
  // Remembers the start value the props last gave. When they give another, the state is set during
  // rendering and React renders again before anything outdated is shown. A press on the toggle
  // leaves this value alone, so an ordinary render does not undo it.
  const [inputs, setInputs] = useState(startsCollapsed);
  if (inputs !== startsCollapsed) {
    setInputs(startsCollapsed);
    setIsCollapsed(startsCollapsed);
  }

  const maxRowAspectRatio = getFullRowRatio();
  // Prepared again when the array is a new one, even with equal content, so callers should keep
  // its identity between renders.
  const items = useMemo(() => prepareItems(data ?? [], maxRowAspectRatio), [data, maxRowAspectRatio]);
  const layout = { maxRowAspectRatio, collapsible, preventCollapse, isCollapsed, full, moreURL };
  const rows = layoutGalleryRows(items, layout);
  // Has to stay below the hooks, which must run in the same order on every render.
  if (rows.length === 0) return null;

  // The index counts within the preview images, not within the tiles. The viewer looks the picture
  // up by its source; an index without a picture passes undefined, and the list then opens at its
  // start.
  const showPreview = (index = 0) => {
    const images = getPreviewImages(items);
    void new ImagePreviewGallery(images).show(images[index]?.src);
  };
  const toggle = (event: MouseEvent<HTMLElement>) => {
    event.preventDefault();
    const button = event.currentTarget;
    const gallery = button.closest('.grid-gallery') as HTMLElement;
    // Focus and place have to be read before the state changes, because afterwards this button may
    // no longer be in the document.
    const usesKeyboard = button.matches(':focus-visible');
    const place = pressableIn(gallery).indexOf(button);
    // Without flushSync React could render later, and the query below would still find the old
    // buttons.
    flushSync(() => setIsCollapsed(!isCollapsed));
    // The button is gone. Whoever uses the keyboard goes on with what stands in its place.
    const pressable = pressableIn(gallery);
    // A toggle at index 3 hands the focus to whatever is at index 3 now. When closing has made the
    // list shorter than that, the last link or button gets it. After a mouse press the focus is
    // not moved.
    if (usesKeyboard) (pressable[place] ?? pressable.at(-1))?.focus();
  };
  return (
    <GridContainer className="grid-gallery">
      {rows.map((row, rowIndex) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a row is nothing but its place
        <GridRow key={rowIndex} className="grid-gallery-row">
          {row.items.map((tile, index) => (
            <Tile
              // biome-ignore lint/suspicious/noArrayIndexKey: pictures may come twice
              key={index}
              tile={tile}
              source={getTileSource(tile, row.items.length, rowIndex === 0)}
              style={tileStyle(tile, row)}
              {...{ isCollapsed, toggle, showPreview, onPlayVideo }}
            />
          ))}
        </GridRow>
      ))}
    </GridContainer>
  );
}

/**
 * The list is in document order and a snapshot, so it has to be taken anew after each change of
 * the rows.
 */
const pressableIn = (gallery: HTMLElement): HTMLElement[] => [
  ...gallery.querySelectorAll<HTMLElement>('a, button'),
];

/** All tiles of a row get one height, and widths in proportion to their pictures. */
const tileStyle = ({ aspectRatio }: GalleryTile, row: GalleryRow) => ({
  flex: `${aspectRatio / row.aspectRatio} 1 0%`,
  aspectRatio,
});

/**
 * The tile components share one set of props, so Tile can pass everything on without knowing the
 * kind.
 */
interface TileProps {
  tile: GalleryTile;
  source: string;
  style: ReturnType<typeof tileStyle>;
  isCollapsed: boolean;
  toggle: (event: MouseEvent<HTMLElement>) => void;
  showPreview: (index?: number) => void;
  onPlayVideo?: () => void;
}

const TILES = {
  image: GalleryImageTile,
  attachment: GalleryAttachmentTile,
  video: GalleryVideoTile,
  more: GalleryMoreTile,
  collapse: GalleryCollapseTile,
};

function Tile(props: TileProps) {
  // A tile without a type renders nothing.
  const Content = props.tile.type && TILES[props.tile.type];
  return Content ? <Content {...props} /> : null;
}

function GalleryImageTile({ tile, source, style, showPreview }: TileProps) {
  const open = (event: MouseEvent) => {
    // The card and the preview wrapper around the gallery would act, too.
    event.stopPropagation();
    showPreview(tile.previewIndex);
  };
  // The picture is all the button contains, so its alt text names the button: the alt itself, else
  // the title, else a general word. An empty title becomes undefined, which leaves the attribute
  // out.
  return (
    <GridFigure className="grid-gallery-item type-image" style={style}>
      <button type="button" onClick={open}>
        <img
          className="grid-gallery-item-image"
          src={source}
          alt={tile.alt || tile.title || i18n.get('media.image')}
          title={tile.title || undefined}
          decoding="async"
          loading="lazy"
        />
      </button>
    </GridFigure>
  );
}

function GalleryAttachmentTile({ tile, source, style }: TileProps) {
  if (!tile.el) return null;
  // These classes also steer GridItem: a file extension such as pdf colours the label, and no-bg
  // brings the sheet of paper. An inline background would override that sheet, so none is set
  // then.
  const classes = tile.classExtensions ?? [];
  // Without a preview the source is the file itself.
  const hasPreview = source && !classes.includes('no-bg');
  return (
    <GridItem
      className={cx('grid-gallery-item type-attachment', ...classes)}
      style={{ ...style, backgroundImage: hasPreview ? cssUrl(source) : undefined }}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: the markup of an element built by the client
      dangerouslySetInnerHTML={{ __html: tile.el.outerHTML }}
    />
  );
}

function GalleryVideoTile({ tile, style, onPlayVideo }: TileProps) {
  // The address and the poster of a film are read from the data attributes of its element; without
  // an address there is no tile.
  const { url = '', preview } = tile.el?.dataset ?? {};
  if (!tile.el || !url) return null;
  // No pageUrl is handed over, so PostVideo does not swap a Microsoft 365 film for the preview
  // that leads to its post.
  return (
    <GridItem className={cx('grid-gallery-item type-video', ...(tile.classExtensions ?? []))} style={style}>
      <PostVideo
        video={{ url, title: tile.title, ...(preview && { thumbnail: { url: preview } }) }}
        styling={PostMediaLayout.NAKED}
        renderEnvironment={MediaRenderEnvironment.NEWS_FEED_ITEM}
        videoInsightsMetaData={{
          contentId: tile.postId,
          locale: i18n.getLanguage().locale,
          mediumUrl: url,
        }}
        onPlayVideo={onPlayVideo}
      />
    </GridItem>
  );
}

/** Leads to the page that shows the whole gallery. */
function GalleryMoreTile({ tile: { moreURL, count, filename }, style }: TileProps) {
  if (!moreURL) return null;
  // PostLink gets an object with getLink alone, since a tile carries an address and no post
  // record.
  return (
    <GridFigure className="grid-gallery-item type-more" style={{ ...style, ...dimmedGround(filename) }}>
      <PostLink post={{ getLink: () => moreURL }} title={i18n.get('feed.more-media-items.label', count)}>
        <span aria-hidden="true">{i18n.get('feed.more-media-items.title', count)}</span>
      </PostLink>
    </GridFigure>
  );
}

/**
 * The label key ends in the present state: true while the gallery is short, false once it is open.
 * A count of 0 or none shows the arrow instead of "+ 0", and the arrow is turned round when the
 * gallery is open.
 */
function GalleryCollapseTile({ tile: { count, filename }, style, isCollapsed, toggle }: TileProps) {
  return (
    <GridFigure className="grid-gallery-item type-collapse" style={{ ...style, ...dimmedGround(filename) }}>
      <button
        type="button"
        aria-label={i18n.get(`feed.collapse-media-items.${isCollapsed}`)}
        onClick={toggle}
      >
        {isCollapsed && count ? (
          `+ ${count}`
        ) : (
          <IconGlyph char="J" style={isCollapsed ? undefined : { transform: 'rotate(180deg)' }} />
        )}
      </button>
    </GridFigure>
  );
}

/** The colours of the picture that the tile stands for. */
function dimmedGround(filename?: string): { backgroundImage?: string } {
  if (!ImageUtils.imgIsTransformable(filename)) return {};
  // Ten by ten pixels are enough, because the background is stretched over the tile and lies under
  // a dark layer.
  const url = ImageUtils.resizeImage(filename, { cMode: 'fill', width: 10, height: 10, format: 'jpg' });
  return { backgroundImage: cssUrl(url) };
}

const GridContainer = styled.div.withConfig({ displayName: 'GridContainer' })`
  width: 100%;
  margin-top: 1em;
`;

/**
 * Tiles grow by the weights from tileStyle. In a row of ratio 4, tiles of ratio 1 and 2 get 0.25
 * and 0.5; as the sum is below 1, a quarter of the free width stays empty instead of the tiles
 * growing taller. One variable sets the gap between tiles and between rows, so compact changes
 * both.
 */
const GridRow = styled.div.withConfig({ displayName: 'GridRow' })`
  --grid-gap: 5px;

  display: flex;
  gap: var(--grid-gap);

  .compact & {
    --grid-gap: 3px;
  }

  & + & {
    padding-top: var(--grid-gap);
  }
`;

/**
 * By default a flex item does not shrink below its content, which would upset the proportions of
 * the row; min-width 0 allows it. The margin removes what browsers give a figure.
 */
const tileBox = css`
  min-width: 0;
  margin: 0;
  background: center / cover no-repeat;

  &:is(:hover, :focus-within) {
    opacity: 0.8;
  }
`;

/**
 * The link or button fills the tile, and its 60% black dims the picture behind it; image tiles
 * take that layer away again. The focus ring is drawn inwards, so that neighbouring tiles do not
 * cover it.
 */
const GridFigure = styled.figure.withConfig({ displayName: 'GridFigure' })`
  ${tileBox}

  & > :is(a, button) {
    display: flex;
    align-items: center;
    justify-content: center;
    width: 100%;
    height: 100%;
    padding: 0;
    border: 0;
    background: rgb(0 0 0 / 60%);
    color: ${colors.textLight};
    font-size: 22px;
    text-decoration: none;
    cursor: pointer;
  }

  & > :focus-visible {
    outline: 3px solid #002133;
    outline-offset: -3px;
  }

  &.type-image > button {
    background: none;
    cursor: zoom-in;
  }

  & img {
    width: 100%;
    height: 100%;
    object-fit: cover;
  }
`;

const { fileTypes } = colors;
/**
 * Each entry becomes a CSS rule in GridItem that matches the extensions as class names. Files with
 * other extensions keep the default label colour.
 */
const LABEL_COLORS: Array<[extensions: string[], color: string]> = [
  [['ppt', 'pptx'], fileTypes.ppt],
  [['xls', 'xlsx'], fileTypes.xls],
  [['doc', 'docx'], fileTypes.doc],
  [['pdf'], fileTypes.pdf],
  [['png', 'jpg', 'gif', 'tiff', 'webp'], fileTypes.img],
];

/** A sheet of paper, for files without a preview. */
const SHEET = `url("data:image/svg+xml,${encodeURIComponent(
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="#fff" stroke="${colors.textGreyBase}" stroke-width=".75" stroke-linejoin="round"><path d="M6 3h8l4 4v14H6zM14 3v4h4M9 11h6M9 14h6M9 17h4"/></svg>`,
)}")`;

/**
 * The sheet sits 15px above the middle, half the height of the 30px label, and so is centred in
 * the space that the label leaves. The rules from LABEL_COLORS weigh as much as the default label
 * rule and win only by coming later, so they have to stay last.
 */
const GridItem = styled.div.withConfig({ displayName: 'GridItem' })`
  ${tileBox}

  position: relative;
  overflow: hidden;

  & > * {
    position: absolute;
    inset: 0;
    width: 100%;
    height: 100%;
  }

  &.type-attachment {
    background-color: ${colors.backgroundLevel1};
    background-size: contain;
  }

  &.type-attachment.no-bg {
    background-image: ${SHEET};
    background-position: center calc(50% - 15px);
    background-size: 96px;
  }

  &.type-attachment .label {
    position: absolute;
    right: 0;
    bottom: 0;
    left: 0;
    overflow: hidden;
    height: 30px;
    padding: 0 10px;
    background: ${fileTypes.default};
    color: ${colors.textLight};
    font-size: 13px;
    line-height: 30px;
    white-space: nowrap;
    text-overflow: ellipsis;
  }

  ${LABEL_COLORS.map(
    ([extensions, color]) => css`
      &:is(${extensions.map((name) => `.${name}`).join()}) .label {
        background: ${color};
      }
    `,
  )}
`;
