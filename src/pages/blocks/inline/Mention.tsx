/*
 * Turns a mention into a link to a profile, wrapped in a hover card. A blank id yields a marker
 * for a deleted user without a link. The signed-in user's own mentions take the name from the
 * session instead of the stored label, and clicks go through NavigationMgr rather than the
 * browser.
 */
import type { MouseEvent } from 'react';
import { segment } from '@/api/path';
import { AppQueryProvider } from '@/api/query/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { name } from '@/core/ui/people';
import { plainText } from '@/core/util/html';
import { cx } from '@/design/system/classes';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { ProfileHoverCard } from '@/people/profile/ProfileHoverCard';
import { parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';

/** A colleague's name in a text, which leads to the profile. */
export function Mention({ block }: ViewProps) {
  const texts = useTexts();
  const { userId, label } = parseAttributes(block, blockAttributes['mention-block']);
  const id = userId.trim();
  if (!id) return <span className="user-mention user-mention-deleted">@{texts.get('user.deleted')}</span>;
  const user = AuthMgr.getUser();
  const isSelf = id === user?.id;
  const address = `/profile/${segment(id)}`;
  const press = (event: MouseEvent) => {
    // Both calls come before the check, so inside .prevent-clicks a click neither leaves the page
    // nor reaches React handlers further out.
    event.preventDefault();
    event.stopPropagation();
    if (!block.closest('.prevent-clicks')) NavigationMgr.goTo(address);
  };
  return (
    <AppQueryProvider>
      <ProfileHoverCard userId={id}>
        <a
          href={address}
          className={cx('user-mention clickable internal-link', isSelf && 'user-mention-self')}
          onClick={press}
        >
          {plainText(isSelf ? `@${name(user)}` : label).trim()}
        </a>
      </ProfileHoverCard>
    </AppQueryProvider>
  );
}
