/*
 * Fills one list row from a post: first the picture, then the title as a link, then a shortened
 * preview. Updates go their own way, as picture and title both come from the author or the source.
 * Only `renderPostContent` touches the row; the helpers answer an element or a string for it. It
 * also leaves the post's id and kind on the row as data attributes, and the bookmarks page finds a
 * row again by that id.
 */
import { App } from '@/core/app';
import { we } from '@/core/device';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { limitStringLength, stripTags } from '@/core/text/html-text';
import { getUserPic, name, type Person } from '@/core/ui/people';
import { cssUrl } from '@/core/ui/picture-elements';
import { DomUtil } from '@/core/util/dom';
import { sanitize } from '@/core/util/html';
import { getPostAddress, PostModel } from '../model/PostModel';
import {
  ChannelContentType,
  type PostLocalization,
  type PostRecord,
  type PostSource,
} from '../model/records';

/** A post in a list. Its author's record comes along in older answers. */
type ListedPost = PostRecord & { author?: Person | null };

const THUMBNAIL = { width: 48, height: 48, cMode: 'limit', adjustToRetina: true } as const;
const GLYPHS: Record<string, string> = { [ChannelContentType.Pictures]: 'I' };

/** Fills the row of a post: a small picture, the title as a link, and the beginning of the text. */
export function renderPostContent(row: HTMLElement, post: ListedPost): void {
  // A post without a channel counts as an article.
  const kind = post.channel?.contentType ?? ChannelContentType.Articles;
  const isUpdate = kind === ChannelContentType.Updates;
  row.classList.add(`post-type-${kind}`);
  row.dataset.postId = post.id;
  row.dataset.postType = kind;
  const texts: PostLocalization = i18n.getContent(post.contents) ?? {};

  // `postPicture` always answers a figure, with an icon if need be, so only an update can end up
  // with "no-image".
  const image = isUpdate ? authorPicture(post) : postPicture(texts, kind);
  image?.classList.add('post-image');
  if (image) row.append(image);
  else row.classList.add('no-image');

  const content = DomUtil.createEl('div', 'post-content', null, null, row);
  // `feedTitle` goes before `title`, and an empty one falls through. Both branches give markup,
  // which the title's span takes as its content.
  const title = isUpdate ? authorOf(post) : sanitize(texts.feedTitle || texts.title, 'flat');
  // Without a title the row gets no link at all, so code that looks for its `a` must expect none.
  if (title) {
    const href = getPostAddress(post.id, post.channel?.contentType);
    const link = DomUtil.createEl('a', 'internal-link', null, { href }, content);
    link.classList.toggle('clickable', we.touch);
    DomUtil.createEl('span', 'post-title', title, { dir: 'auto' }, link);
  }

  const preview = previewOf(texts, kind);
  row.classList.toggle('without-content', !preview);
  if (!preview) return;
  // Inside its line, as the title: both begin beside the picture, whatever they are written in.
  const line = DomUtil.createEl('div', 'post-content-preview', null, null, content);
  DomUtil.createEl('span', null, preview, { dir: 'auto' }, line);
}

function authorPicture({ author, source }: ListedPost): HTMLElement | null {
  // A named source is enough for a picture, drawn then for a person without data. A deleted author
  // without such a source gets none.
  if (!author && !source?.name) return null;
  return getUserPic(author ?? {}, App.isMobile ? 36 : 42);
}

function postPicture({ feedImage, image }: PostLocalization, kind: string): HTMLElement {
  const picture = feedImage ?? image;
  // `crop` is preferred to `compact`; with neither, the figure shows the icon of the kind.
  const url = (picture?.crop ?? picture?.compact)?.url;
  const figure = DomUtil.createEl('figure', url ? 'with-image' : 'with-icon');
  if (url) {
    figure.style.backgroundImage = cssUrl(ImageUtils.resizeImage(url, THUMBNAIL));
    return figure;
  }
  const glyph = GLYPHS[kind] ?? 'N';
  // The glyph is a plain letter, hidden from screen readers so that they do not read it out.
  DomUtil.createEl('span', `we-icon we-icon-${glyph} post`, glyph, { 'aria-hidden': true }, figure);
  return figure;
}

/** Updates have no title but the name of who wrote them. */
function authorOf({ author, authorID, source }: ListedPost): string {
  const shownName = author ? name(author) : sourceName(authorID, source);
  // Handed on as a string, because the caller uses it in the same place as a sanitized title.
  return DomUtil.createEl('span', 'post-author', shownName, { 'data-author-id': author?.id }).outerHTML;
}

function sourceName(authorId?: string, source?: PostSource): string {
  // The order decides: an author's id without a record means a deleted account, even when a source
  // is given too. Then come the demo source, the source's name or a general text for it, and last
  // the app's title.
  if (authorId) return i18n.get('user.deleted');
  if (source?.type === 'demo') return i18n.get('user.demo');
  if (source) return sanitize(source.name, 'flat') || i18n.get('rendering.source.external');
  return i18n.get('app.title');
}

function previewOf(texts: PostLocalization, kind: string): string {
  const { content, title, feedTeaser, teaser } = texts;
  // Empty strings fall through as well: an article with an empty `feedTeaser` shows its `teaser`,
  // and without that its `content`.
  const text = kind === ChannelContentType.Updates ? content || title : feedTeaser || teaser || content;
  // Pictures get 100 characters on any screen; other kinds get 200 in the compact layout and 300
  // otherwise.
  const length = kind === ChannelContentType.Pictures ? 100 : App.isCompact ? 200 : 300;
  const readable = PostModel._removeContentMedia(text ?? '');
  // Tags go before the text is cut, so the limit counts readable characters and no tag is cut in
  // half.
  return limitStringLength(stripTags(readable, { cleanWhitespace: true }), length);
}
