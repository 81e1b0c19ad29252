/*
 * Picks the picture of a hit in two steps. People, and posts with a known author, get the avatar
 * of that user, which is looked up by id; all else gets a picture from the entry's own image or
 * icon, with a glyph as the last resort. The outer element fixes the size in both cases, so rows
 * keep their shape whatever is found.
 */
import { useUser } from '@/api/query/users';
import { ImageUtils } from '@/core/images';
import { mediaAddress } from '@/core/ui/picture-elements';
import { UserRecordAvatar } from '@/design/shared/avatars';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx } from '@/design/system';
import { FileTypeIcon } from '@/media/icons/FileTypeIcon';
import { plainTitle } from '../../records';
import { type SearchEntry, SearchResultType } from '../../types';

export type EntryLayout = 'flyout' | 'mobile' | 'result-page';

const SMALL = 40;
const LARGE = 56;

/**
 * A person takes 56 pixels on the result page but 40 in the other layouts; other kinds take 40
 * everywhere.
 */
const getThumbnailSize = (type: string, layout: EntryLayout): number =>
  type === 'user' && layout === 'result-page' ? LARGE : SMALL;

/**
 * The part after the last dot counts, so "plan.v2.pdf" gives "pdf". A title without a dot comes
 * back whole.
 */
const getFileExtension = ({ title }: SearchEntry): string => plainTitle(title).split('.').at(-1) ?? '';

/** The picture of a hit: of the person behind it, of itself, or a sign of its kind. The title beside it says more. */
export function EntryThumbnail({ entry, layout }: { entry: SearchEntry; layout: EntryLayout }) {
  const { type, authorId } = entry;
  const size = getThumbnailSize(type, layout);
  const isPerson = type === SearchResultType.user || (type === SearchResultType.post && Boolean(authorId));
  return (
    <span className="search-entry-thumbnail" aria-hidden="true" style={{ width: size, height: size }}>
      {isPerson ? <AuthorPicture id={authorId} size={size} /> : <EntryPicture entry={entry} />}
    </span>
  );
}

function AuthorPicture({ id, size }: { id?: string; size: number }) {
  const { data: user } = useUser(id);
  // The glyph stands in as long as no user has arrived, and stays if none does.
  if (user) return <UserRecordAvatar user={user} size={size} />;
  return <GlyphBox char="person" isRound />;
}

const APP_PICTURE = { width: 50, height: 50, cMode: 'limit', adjustToRetina: true } as const;

function EntryPicture({ entry }: { entry: SearchEntry }) {
  const { type, image, icon } = entry;
  const picture = image?.type === 'image' ? mediaAddress(image.href) : undefined;
  // An app does not fall back to its icon: without an image it gets the glyph for embedded pages.
  if (type === SearchResultType.launchpadApp) {
    if (!picture) return <GlyphBox char="embeddedPage" />;
    return <img className="picture" src={ImageUtils.resizeImage(picture, APP_PICTURE)} alt="" />;
  }
  if (type === SearchResultType.medium) {
    return (
      <span data-testid="search-file-icon">
        <FileTypeIcon type={getFileExtension(entry)} />
      </span>
    );
  }
  // From here on the order decides: the entry's image, then its font character, then its icon as
  // an image, then the icon's character. An empty character also ends in the search glyph.
  if (picture) return <img className="picture" src={picture} alt="" />;
  if (image?.type === 'font' && image.char) return <GlyphBox char={image.char} />;
  if (icon?.type === 'image' && mediaAddress(icon.href))
    return <img className="icon" src={icon.href} alt="" />;
  return <GlyphBox char={icon?.char || 'search'} />;
}

const GlyphBox = ({ char, isRound }: { char: string; isRound?: boolean }) => (
  <IconGlyph char={char} className={cx('glyph-box', isRound && 'round')} />
);
