/*
 * Shows one person as a row with avatar, name and a short summary. The outer component settles the
 * cases in which nobody may or need be looked up; otherwise the inner one asks for the user and
 * turns each outcome, be it waiting, deleted, failed or found, into the same row with other
 * contents. The row itself decides whether it is a link.
 */
import type { ReactNode } from 'react';
import { isOutage } from '@/api/errors';
import { AppQueryProvider } from '@/api/query/client';
import { useUser } from '@/api/query/users';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { User } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { name } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import { UserAvatar, UserRecordAvatar } from '@/design/shared/avatars';
import { IconFontButton } from '@/design/shared/controls/IconFontButton';
import { LoadingSpinner } from '@/design/system/indicators';
import { parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';

/**
 * Shared by the avatars here, so the row keeps its measure when an unknown person or an error
 * gives way to the real one.
 */
const SIZE = 48;

/** One colleague, and the way to their profile. Visitors are not told who it is. */
export function UserProfile({ block, isInEditor }: ViewProps) {
  const { userId } = parseAttributes(block, blockAttributes['user-profile-block']);
  // Nor is anybody looked up for a copy that the editor is about to drop.
  const isCopy = isInEditor && block.closest('[data-mce-bogus]');
  // Settled before the inner component mounts, because its hook would send the request as soon as
  // it rendered. The search for the mark above includes the block itself, not just its ancestors.
  if (App.isPublic || isCopy || !userId) return <Row isInEditor={isInEditor} avatar={<UnknownPerson />} />;
  return (
    <AppQueryProvider>
      <Person userId={userId} isInEditor={isInEditor} />
    </AppQueryProvider>
  );
}

function Person({ userId, isInEditor }: { userId: string; isInEditor: boolean }) {
  const texts = useTexts();
  const { data: user, error, isPending, refetch } = useUser<User | null>(userId);
  if (isPending) return <Row isInEditor={isInEditor} avatar={<LoadingSpinner />} />;
  // An outage says nothing about whether the person exists, so it must not be shown as a deletion.
  // Editors skip this branch, too, and get the message with the reload button below.
  if (!user && !isOutage(error) && !isInEditor) {
    return (
      <Row isInEditor={false} avatar={<UnknownPerson />}>
        <span className="user-profile-texts">
          <span className="user-profile-name">{texts.get('user.deleted')}</span>
        </span>
      </Row>
    );
  }
  // Readers come here in an outage alone, editors with whatever left them without a user. Hence
  // the two texts: one for the outage, one for a person who was not found.
  if (!user) {
    return (
      <Row isInEditor={isInEditor} avatar={<UserAvatar fallbackName="!" size={SIZE} />}>
        <span className="user-profile-error">
          {texts.get(isOutage(error) ? 'feed.error' : 'error.NotFoundException')}
        </span>
        <IconFontButton
          char="reload"
          label={texts.get('widgets.user-profile.reload')}
          onClick={() => void refetch()}
        />
      </Row>
    );
  }
  // The profile is spread last, so its values win over those of the same name on the user; a
  // missing profile adds nothing. Empty parts drop out before joining: position "Nurse" and
  // location "Bern" without a department give "Nurse - Bern", with no stray dash.
  const { position, department, location } = { ...user, ...user.profile } as Record<string, unknown>;
  return (
    <Row
      isInEditor={isInEditor}
      address={`/profile/${encodeURIComponent(userId)}`}
      avatar={<UserRecordAvatar user={user} size={SIZE} />}
    >
      <span className="user-profile-texts">
        <span className="user-profile-name" data-testid="user-profile-name">
          {decodeHTML(name(user, '', { skipExternalID: true }))}
        </span>
        <span className="user-profile-summary" {...profileData(user)}>
          <span className="user-profile-summary-defaults">
            {decodeHTML([position, department, location].filter(Boolean).join(' - '))}
          </span>
        </span>
      </span>
    </Row>
  );
}

interface RowProps {
  isInEditor: boolean;
  avatar: ReactNode;
  address?: string;
  /** Bars stand for the texts while there are none. */
  children?: ReactNode;
}

/**
 * Without children the bars appear, so callers leave them out while there is nothing to tell.
 */
function Row({ isInEditor, avatar, address, children }: RowProps) {
  const content = (
    <>
      <span className="user-profile-avatar">{avatar}</span>
      {children ?? <span className="user-profile-bars" />}
    </>
  );
  // The editor never stores what is shown of a person.
  const marks = isInEditor && { 'data-mce-bogus': 'all' };
  // In the editor the row is no link even if it has an address, so a click there does not lead
  // away from the text being written.
  if (isInEditor || !address) {
    return (
      <div className="user-profile-row" {...marks}>
        {content}
      </div>
    );
  }
  return (
    <a className="user-profile-row" href={address} target="_blank" rel="noopener noreferrer">
      {content}
    </a>
  );
}

const UnknownPerson = () => <UserAvatar size={SIZE} />;

/** The person's visible profile, for the style sheets of tenants that show more of it. */
function profileData(user: User): Record<string, string> {
  const fields = Object.values(AuthMgr.getBranchProfileFields() ?? {});
  // First and last name are left out, since the row shows the name anyway. Fields the branch does
  // not mark as visible must stay out: what passes here ends up in the markup.
  const shown = fields.filter(
    ({ type, slug, visible }) => type === 'string' && visible && slug !== 'firstName' && slug !== 'lastName',
  );
  const profile = (user.profile ?? {}) as Record<string, unknown>;
  // Slug "Phone" with a value of "12", a line break and "34" becomes data-field-phone with "12
  // 34". Slugs that differ in case alone share one attribute, and the later one with a value wins.
  const entries = shown.map(({ slug = '' }) => [
    `data-field-${slug.toLowerCase()}`,
    String(profile[slug] ?? '').replace(/[\r\n]+/g, ' '),
  ]);
  // Values are text by now, so a number 0 stays as "0" while missing and empty ones are dropped.
  return Object.fromEntries(entries.filter(([, value]) => value));
}
