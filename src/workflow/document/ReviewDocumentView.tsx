/*
 * Turns the block map of a review document into paragraphs of plain strings and mention links. The
 * ids in content give the order of the lines, and the children of each paragraph give the order of
 * its parts. A mention with a usable id asks for two things, the public profile and the access to
 * the post, and both decide how its link looks. Any other mention stays plain text.
 */
import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { segment } from '@/api/path';
import { publicProfileQuery } from '@/api/query/profiles';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { fullName } from '@/core/ui/people';
import { cx, NoAccessIcon } from '@/design/system';
import '@/editor/designer/blocks/inline/mention.css';
import { reviewerAccessQuery } from './access';
import type { MentionedUser, ReviewDocument } from './reviewDocument';

interface ReviewDocumentViewProps {
  document: ReviewDocument;
  /** The post. */
  sourceId: string;
}

/** A text with links to the people it names. Empty lines are left out. */
export function ReviewDocumentView({ document: { blocks, content }, sourceId }: ReviewDocumentViewProps) {
  return content.map((id) => {
    // An id without a block, or a block that is no paragraph, yields an empty list, and the line
    // then renders nothing.
    const parts = (blocks[id]?.type === 'paragraph' && blocks[id].children) || [];
    const shown = parts.flatMap((part, position): ReactNode[] => {
      // The defaults let a child id without a block, or a block without config, pass through
      // without throwing. Types other than text and mention are dropped.
      const { type, config = {} } = blocks[part] ?? {};
      if (type === 'text') return [String(config.value ?? '')];
      // One block may stand in several places.
      // biome-ignore lint/suspicious/noArrayIndexKey: the parts of one text keep their places
      return type === 'mention' ? [<MentionLink key={position} user={config} sourceId={sourceId} />] : [];
    });
    return (
      shown.length > 0 && (
        <p key={id} dir="auto">
          {shown}
        </p>
      )
    );
  });
}

function MentionLink({ user, sourceId }: { user: MentionedUser; sourceId: string }) {
  const { externalId, value = '' } = user;
  const link = profileLink(externalId);
  // The queries live in a component of their own because hooks may not follow a conditional
  // return. Thus nothing is asked for an id that is absent or makes no link.
  if (!externalId || !link) return `@${value}`;
  return <KnownMention id={externalId} name={value} link={link} sourceId={sourceId} />;
}

interface KnownMentionProps {
  id: string;
  name: string;
  link: string;
  sourceId: string;
}

function KnownMention({ id, name, link, sourceId }: KnownMentionProps) {
  const profile = useQuery(publicProfileQuery(id));
  const access = useQuery(reviewerAccessQuery(sourceId, id));
  // Only the first load hides the mention. If a query fails, the line below still runs: without a
  // profile the name from the text is shown, and without an access answer the person counts as
  // having none.
  if (profile.isLoading || access.isLoading) return null;
  // The reader is compared first, so their own name is never marked as lacking access, whatever
  // the query says.
  const kind = id === AuthMgr.getUserId() ? 'current-user' : access.data ? 'other-user' : 'no-access-user';
  const hasAccess = kind !== 'no-access-user';
  return (
    <a
      href={link}
      className={cx(
        'review-mention designer-mention',
        `designer-mention--${kind}`,
        hasAccess ? 'reset-visited' : 'reset-visited-no-access',
      )}
    >
      {!hasAccess && <NoAccessIcon />}@{profile.data ? fullName(profile.data) : name}
    </a>
  );
}

/** The id comes out of somebody else's text: what cannot be one segment of an address leads nowhere. */
function profileLink(id?: string | null): string | undefined {
  // A throw while rendering would take the whole text down with it, not just this one name.
  try {
    return id ? `/profile/${segment(id)}` : undefined;
  } catch {
    return undefined;
  }
}
