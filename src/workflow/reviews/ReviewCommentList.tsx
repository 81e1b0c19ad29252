import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { LongList } from '@/design/shared/LongList';
import './comments.css';
import type { ReviewComment } from './ReviewApi';
import { ReviewCommentCard } from './ReviewCommentCard';

const CLOSED_CARD = '.clickable-card:not(.review-card--open)';

const CARD_HEIGHT = 140;

/** One card at most is open. */
export function ReviewCommentList({ comments }: { comments: ReviewComment[] }) {
  const list = useRef<HTMLDivElement>(null);
  const [openId, setOpenId] = useState<string>();
  const findCard = (id?: string) => list.current?.querySelector<HTMLElement>(`[data-comment="${id}"]`);
  const toggle = (id: string) => {
    const place = findCard(id);
    place?.scrollIntoView({ behavior: 'smooth', block: 'nearest', inline: 'start' });
    const closes = openId === id;
    setOpenId(closes ? undefined : id);
    // What has the focus is about to hide.
    if (closes && place?.contains(document.activeElement)) {
      place.querySelector<HTMLElement>('.review-reply-count')?.focus();
    }
  };

  /** What an open layer, a field or a button has dealt with is no longer meant for the cards. */
  const onKey = useEffectEvent((event: KeyboardEvent) => {
    const { activeElement } = document;
    // The editor prevents what browsers do at Escape, whether it needs the key or not.
    if (event.defaultPrevented && !(activeElement as HTMLElement | null)?.isContentEditable) return;
    if (event.key === 'Escape' && openId) toggle(openId);
    if (event.key !== 'Enter' || activeElement !== document.body) return;
    const card = list.current?.querySelector(`${CLOSED_CARD}:hover`);
    if (!card) return;
    event.preventDefault();
    toggle(card.closest<HTMLElement>('[data-comment]')?.dataset.comment ?? '');
  });
  useEffect(() => {
    // The window hears of a key last: layers keep theirs to themselves.
    const listen = (event: KeyboardEvent) => onKey(event);
    window.addEventListener('keydown', listen);
    return () => window.removeEventListener('keydown', listen);
  }, []);
  return (
    <div ref={list} className="review-list">
      <LongList entries={comments} rowHeight={CARD_HEIGHT} keptId={openId}>
        {(comment) => (
          <div data-comment={comment.id}>
            <ReviewCommentCard
              comment={comment}
              isOpen={comment.id === openId}
              onToggle={() => toggle(comment.id)}
            />
          </div>
        )}
      </LongList>
    </div>
  );
}
