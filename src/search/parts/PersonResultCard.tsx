/*
 * Shows a person as an avatar, a linked name and an optional description. The record passed in is
 * enough to draw the card; the user fetched by its id only replaces the avatar once it is there.
 */
import type { MouseEvent } from 'react';
import { useUser } from '@/api/query/users';
import { App } from '@/core/app';
import { namesIn } from '@/core/ui/people';
import { UserAvatar, UserRecordAvatar } from '@/design/shared/avatars';
import { cx } from '@/design/system';
import { openHit } from '../openHit';
import type { PersonRecord } from '../records';

/** Each with the width of its avatar. */
const PERSON_CARD_SIZES = { default: 64, compact: 60, mobile: 60 };

interface PersonResultCardProps {
  person: PersonRecord;
  /**
   * Sets the avatar's width and a class name. How a click is handled depends on App.isMobile
   * instead.
   */
  size?: keyof typeof PERSON_CARD_SIZES;
  className?: string;
  onClick?: (event: MouseEvent) => void;
}

/** The whole card is the link of the name. */
export function PersonResultCard({ person, size = 'default', className, onClick }: PersonResultCardProps) {
  const { id, name, description } = person;
  const { data: user } = useUser(id);
  const url = `/profile/${id}`;
  const avatarSize = PERSON_CARD_SIZES[size];
  // On phones openHit cancels the browser's own navigation and stops the event from bubbling.
  // Elsewhere the link is left to the browser, and onClick runs after either.
  const follow = (event: MouseEvent) => {
    if (App.isMobile) openHit(url, event);
    onClick?.(event);
  };
  return (
    <article className={cx('search-person-card', size, className)}>
      {user ? (
        <UserRecordAvatar user={user} size={avatarSize} />
      ) : (
        <UserAvatar id={id} {...namesIn(name)} size={avatarSize} />
      )}
      <div className="text">
        <a href={url} className="name" dir="auto" onClick={follow}>
          {name}
        </a>
        {description && (
          <span className="description" dir="auto">
            {description}
          </span>
        )}
      </div>
    </article>
  );
}
