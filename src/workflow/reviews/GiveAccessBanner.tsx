import { useEffect, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { Banner, GhostButton } from '@/design/system';
import { ReviewInviteModal } from './ReviewInviteModal';
import type { Draft } from './useDraft';

/** A text names people who cannot see the post: offers to invite them. */
export function GiveAccessBanner({ draft }: { draft: Draft }) {
  const texts = useTexts();
  const { postId, mentions, withoutAccess, resume } = draft;
  const [asked, setAsked] = useState<string[]>([]);
  const [isOpen, setOpen] = useState(false);
  const gotAccess =
    withoutAccess !== undefined &&
    mentions.some(
      ({ externalId }) => asked.includes(externalId ?? '') && !withoutAccess.includes(externalId ?? ''),
    );

  // Names in the text ask only once who may see the post: when the field begins anew they ask again.
  useEffect(() => {
    if (isOpen || !gotAccess) return;
    setAsked([]);
    resume();
  });
  const invite = () => {
    setAsked(withoutAccess ?? []);
    setOpen(true);
  };
  return (
    <>
      {Boolean(withoutAccess?.length) && (
        <Banner variant="warning" className="review-access-banner">
          <div>
            {texts.get('content-reviews.give-access-banner.content')}{' '}
            <GhostButton type="button" variant="secondary" onClick={invite}>
              {texts.get('content-reviews.give-access-banner.button')}
            </GhostButton>
          </div>
        </Banner>
      )}
      {isOpen && (
        <ReviewInviteModal
          postId={postId}
          preselectedUserIds={asked}
          title={texts.get('content-reviews.share-modal.give-access-title')}
          onAfterClose={() => setOpen(false)}
        />
      )}
    </>
  );
}
