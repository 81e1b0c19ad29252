/*
 * Draws the row of badges above a post's texts: highlighted, to be acknowledged or done, and
 * reposted, with a translation button at the other end where one is offered. `PostBadges` decides
 * whether the row exists at all; the small components below it decide for themselves whether they
 * show. The coloured badges share `PostBadge`, which takes colour, glyph and class from its
 * caller.
 */
import styled from 'styled-components';
import { i18n } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme';
import { cx, Pill } from '@/design/system';
import type { PostModel } from '../model/PostModel';
import type { PostRecord } from '../model/records';
import { canTranslate, isTranslationOnTop } from './canTranslate';

/** Feeds do not translate their posts. */
const TranslationToggle = onDemand(
  async () => (await import('./ContentTranslationToggle')).ContentTranslationToggle<PostRecord>,
);

interface PostBadgesProps {
  post: PostModel;
  /** Offers the translation of the post, and gets the translated record. */
  onRefresh?: (record: PostRecord) => void;
  containsRepostPreview?: boolean;
}

/** What stands out about a post, above its texts. */
export function PostBadges({ post, onRefresh, containsRepostPreview }: PostBadgesProps) {
  // `onRefresh` is both the switch and the receiver: a caller that leaves it out gets no button.
  // The button also needs the flag that places it on top and an action offered by the record's
  // links.
  const isTranslatable = onRefresh && isTranslationOnTop() && canTranslate(post.data);
  // Returning nothing matters for the layout, since an empty bar would still add its 32 pixels of
  // margin. A post that is only translatable keeps the bar, with an empty badge group on the left
  // that holds the button at the far side.
  if (!post.hasBadges && !isTranslatable && !containsRepostPreview) return null;
  return (
    <StyledBadgeBar>
      <div className="news-feed-post-badges">
        <HighlightBadge post={post} />
        <AcknowledgeBadge post={post} />
        {containsRepostPreview && <Pill variant="blue">{i18n.get('post.repost.badge')}</Pill>}
      </div>
      {isTranslatable && <TranslationToggle data={post.data} onRefresh={onRefresh} />}
    </StyledBadgeBar>
  );
}

function HighlightBadge({ post: { isHighlighted } }: { post: PostModel }) {
  if (!isHighlighted) return null;
  return <PostBadge type="highlighted" color={colors.red} text={i18n.get('post.highlighted.badge')} />;
}

/**
 * `canAcknowledge` decides first; without it even an acknowledged post shows no badge.
 */
function AcknowledgeBadge({ post: { canAcknowledge, isAcknowledged } }: { post: PostModel }) {
  if (!canAcknowledge) return null;
  const look = isAcknowledged
    ? { color: colors.green, glyph: 'o', className: 'acknowledge-badge--success' }
    : { color: colors.orangeDark, glyph: 'z', className: 'acknowledge-badge--pending' };
  // The same state picks text and look: an acknowledged post reads `post.acknowledge.badge.done`
  // on green, a pending one `post.acknowledge.badge` on orange.
  const text = i18n.get(`post.acknowledge.badge${isAcknowledged ? '.done' : ''}`);
  return <PostBadge type="acknowledged" text={text} {...look} />;
}

interface PostBadgeProps {
  type: string;
  text: string;
  color: string;
  glyph?: string;
  className?: string;
}

/**
 * The background comes in as an inline style because it depends on the badge; the text colour is
 * fixed in `StyledBadge`.
 */
function PostBadge({ type, text, color, glyph, className }: PostBadgeProps) {
  return (
    <StyledBadge
      className={cx('news-feed-post-badge', `type-${type}`, className)}
      style={{ background: color }}
    >
      {glyph && <IconGlyph char={glyph} />}
      {text}
    </StyledBadge>
  );
}

const StyledBadgeBar = styled.div`
  display: flex;
  flex-wrap: wrap;
  align-items: center;
  justify-content: space-between;
  margin-bottom: 32px;

  .compact & {
    flex-direction: column;
    gap: 16px;
  }

  .compact & .news-feed-post-badges {
    align-self: flex-start;
  }
`;

/**
 * A badge that directly follows another drops its end margin: of two, the first keeps 10 pixels as
 * the space between them and the second ends flush.
 */
const StyledBadge = styled.span.withConfig({ displayName: 'StyledBadge' })`
  display: inline-flex;
  gap: 4px;
  align-items: center;
  margin-inline-end: 10px;
  padding: 2px 9px;
  border-radius: 3px;
  color: ${colors.textLight};
  font-weight: 600;
  font-size: 12px;
  line-height: 22px;

  & + & {
    margin-inline-end: 0;
  }
`;
