/*
 * Holds the small pieces from which cards and stages are put together: date and channel, author,
 * badges, and the counts of reactions and comments. Each takes the post and draws only what its
 * fields and the flags allow. The rendering context decides between an inactive form for the
 * designer and links or custom elements for the finished page.
 */
import { createElement } from 'react';
import { Avatar, GhostButton, Pill } from '@/design/system';
import { designerText } from '../../../texts';
import type { NewsItem } from '../items';
import { type NewsFlags, useRenderingContext } from './context';

const TEXTS = 'extensions.news';

interface PostProps {
  item: NewsItem;
}

/** The page that shows a finished document has the texts of the posts in it. */
const postText = (key: string, options?: { count: number }): string =>
  window.corvantel_elements?.i18n?.getTranslation(key, options) ?? designerText(key, options);

/**
 * The dot belongs to the date and appears only when the channel follows. The channel becomes a
 * link outside the designer if its address begins with http:, https:, a slash or #; with any other
 * beginning, such as mailto:, just its name is shown.
 */
export function NewsMetaLine({ item, flags }: PostProps & { flags: NewsFlags }) {
  const { target } = useRenderingContext();
  const { publicationDate, channelName } = flags;
  if (!publicationDate && !channelName) return null;
  return (
    <p className="designer-post__meta">
      {publicationDate && (
        <span className="designer-post__date">
          {item.date}
          {channelName && <span aria-hidden="true"> •</span>}
        </span>
      )}
      {channelName && (
        <span className="designer-post__channel">
          {target !== 'designer' && /^(https?:|\/|#)/i.test(item.channelLink) ? (
            <a href={item.channelLink}>{item.channel}</a>
          ) : (
            item.channel
          )}
        </span>
      )}
    </p>
  );
}

/**
 * Stored initials win, even empty ones; otherwise they are the first character of each word, so
 * "Jane Doe" gives "JD". Spreading the word keeps a character made of two code units whole. Double
 * spaces yield empty words, whose undefined first character join turns into nothing.
 */
export function shownAuthor({ author }: NewsItem): { name: string; initials: string } {
  const name = author.name === 'deleted-user' ? designerText(`${TEXTS}.deleted-user`) : author.name;
  const initials = name.split(' ').map((word) => [...word][0]);
  return { name, initials: author.initials ?? initials.join('') };
}

/**
 * The check comes before shownAuthor, which splits the name and would fail on a missing one.
 */
export function NewsAuthor({ item, hasAvatar }: PostProps & { hasAvatar?: boolean }) {
  if (!item.author.name) return null;
  const { name, initials } = shownAuthor(item);
  return (
    <p className="designer-post__author">
      {hasAvatar && (
        <Avatar src={item.author.avatarUrl} alt={name} size="32">
          {initials}
        </Avatar>
      )}
      {name}
    </p>
  );
}

/**
 * The state acknowledged matters only while acknowledgingEnabled is set: it then turns the yellow
 * badge green and changes its text. By itself it shows no badge.
 */
export function NewsBadges({ item }: PostProps) {
  const { highlighted, acknowledgingEnabled, acknowledged } = item;
  if (!highlighted && !acknowledgingEnabled) return null;
  return (
    <p className="designer-post__badges">
      {highlighted && <Pill variant="red">{postText(`${TEXTS}.important`)}</Pill>}
      {acknowledgingEnabled && (
        <Pill variant={acknowledged ? 'green' : 'yellow'}>
          {postText(`${TEXTS}.acknowledgement.${acknowledged ? 'acknowledged' : 'to-acknowledge'}`)}
        </Pill>
      )}
    </p>
  );
}

/**
 * Adds up all types of reactions: counts of 3 and 2 give 5, and an empty list gives 0.
 */
const sumOfReactions = ({ reactions }: NewsItem): number =>
  reactions.reduce((sum, { count }) => sum + count, 0);

/** Drawn here in the designer, and by an element of the page elsewhere. */
export function NewsInteractionCounters({ item }: PostProps) {
  // The custom element gets the total and the list of types separately, besides the whole post as
  // JSON. Numbers are turned into strings because attributes hold text.
  const { target } = useRenderingContext();
  if (target === 'designer') return <NewsReactionsAndComments item={item} />;
  return createElement('kx-news-reactions-and-comments', {
    'data-testid': `news-reactions-and-comments-${item.id}`,
    'post-id': item.id,
    'reactions-count': String(sumOfReactions(item)),
    'reaction-types': JSON.stringify(item.reactions.map(({ type }) => type)),
    'comments-count': String(item.comments.count),
    item: JSON.stringify(item),
  });
}

/**
 * The designer shows the counts even at zero, so that their place can be seen, while the page
 * shows them only above zero. Reactions and comments must each be both enabled and allowed. The
 * link to the comments also needs a post id, which is encoded so that a slash in it cannot alter
 * the path.
 */
export function NewsReactionsAndComments({ item }: PostProps) {
  const isDesigner = useRenderingContext().target === 'designer';
  const reactionCount = sumOfReactions(item);
  const { count } = item.comments;
  const commentText = postText(`${TEXTS}.comment`, { count });
  const canComment = item.commentingEnabled && item.commentingAllowed;
  return (
    <div className="designer-post__interactions">
      {(reactionCount > 0 || isDesigner) && item.likingAllowed && item.likingEnabled && (
        <span data-testid="news-reactions">
          <span>Reactions to be added</span>{' '}
          <span data-testid={`news-reactions-count-${item.id}`}>{reactionCount}</span>
        </span>
      )}
      {canComment && isDesigner && <span data-testid="news-comments">{commentText}</span>}
      {canComment && !isDesigner && item.id && count > 0 && (
        <a href={`/content/news/posts/${encodeURIComponent(item.id)}/comments`} data-testid="news-comments">
          {commentText}
        </a>
      )}
    </div>
  );
}

/** Shows where the way to all posts will be. */
export const ShowAllPostsButton = () => (
  <GhostButton type="button" tabIndex={-1} className="designer-news__all">
    {designerText(`${TEXTS}.card.show-more`)}
  </GhostButton>
);
