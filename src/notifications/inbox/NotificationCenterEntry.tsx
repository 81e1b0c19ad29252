/*
 * Draws one row of the inbox and handles what can be done with it. `linkOf` turns the entry's link
 * into an address and, for links into the client, a path; whether there is a path decides how a
 * click is followed and if the inbox is told of it. Read state lives in the store: `useReadState`
 * asks `notificationsMgr` for the change, and the row looks different once a new `entry` comes in.
 * The swipe on phones, the button elsewhere and the space key share one `toggle`, and so one lock.
 */
import { type KeyboardEvent, type MouseEvent, memo, type Ref, useRef, useState } from 'react';
import { isKivDesktopMenu } from '@/auth/frameChecks';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { isInterfaceRtl } from '@/core/i18n';
import { PostReferrerMgr, PostReferrerSource } from '@/core/referrer';
import { asInTexts, followLink } from '@/core/ui/followLink';
import { parseInternalLink, sanitizeURL } from '@/core/ui/links';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { cx, Tooltip } from '@/design/system';
import { firstContentValue } from '../firstContentValue';
import type { NotificationEntry } from '../NotificationsApi';
import { notificationsMgr } from '../notificationsMgr';
import { EntryPicture, FontIcon, ImageIcon } from './EntryPicture';
import { RelativeTime } from './RelativeTime';
import { SwipeToggle } from './SwipeToggle';

interface NotificationCenterEntryProps {
  entry: NotificationEntry;
  index: number;
  /** Where (px) the row begins. */
  start: number;
  /**
   * Has to sit on the element that carries `data-index`: the virtualizer finds out from that
   * attribute which row it has measured.
   */
  measure: Ref<HTMLLIElement>;
  /**
   * Counts the entries that are loaded so far, so it grows with further pages.
   */
  inboxSize: number;
  isVisible: boolean;
  /** The width (px) of the window. */
  width: number;
  /** From this entry to others. */
  moveFocus: (event: KeyboardEvent, index: number) => void;
  /** After a link into the client has been followed. */
  onClick?: () => void;
}

/** So long (ms) a change may take before a loader shows. */
const PATIENCE = 500;
const IMAGE_ICON_SIZE = 16;
/** Some entries lead nowhere; and so does an address that would run a script. */
const NOWHERE = '#';

/** One notification: leads to what it tells of, and can be marked as read. Scrolling draws only new ones. */
export const NotificationCenterEntry = memo((props: NotificationCenterEntryProps) => {
  const { index, start, measure, entry, inboxSize, isVisible, width } = props;
  const { moveFocus, onClick } = props;
  const isUnread = !entry.readAt;
  const { inProgress, toggle } = useReadState(entry);
  const { path, href } = linkOf(entry);

  const follow = (event: MouseEvent) => {
    // Comes before the check below, so that an entry that leads nowhere is marked as read as well.
    void notificationsMgr.markEntryAsRead(entry.id);
    if (href === NOWHERE) {
      event.preventDefault();
      return;
    }
    // The referrer has to be set before `followLink` leaves for the post.
    if (path) PostReferrerMgr.derivePostReferrerFromEvent(event);
    followLink(event, { outside: asInTexts() });
    // A link to the outside leaves the dropdown open, since `DropDown` passes its `onClose` down
    // to here.
    if (path) onClick?.();
  };
  const onLinkKey = (event: KeyboardEvent) => {
    // Space would scroll the list, which `toggle` prevents. Other keys go to `moveFocus`, which
    // leaves alone those it does not know, so Enter still follows the link.
    if (event.key === ' ') toggle(event);
    else moveFocus(event, index);
  };
  const content = <EntryContent entry={entry} />;
  return (
    <li
      ref={measure}
      data-index={index}
      style={{ transform: `translateY(${start}px)` }}
      className={cx(
        'notifications__entry',
        isVisible ? 'is-visible' : 'not-visible',
        isUnread ? 'unread' : 'read',
      )}
      aria-posinset={index + 1}
      aria-setsize={inboxSize}
      data-testid={path ?? entry.content.link}
    >
      <a
        className={cx('notification-center-entry', isInterfaceRtl() && 'interface-direction-rtl')}
        tabIndex={0}
        href={href}
        {...(!path && { target: '_blank', rel: 'noopener noreferrer' })}
        onClick={follow}
        onKeyDown={onLinkKey}
      >
        {App.isMobile ? (
          <SwipeToggle {...{ isUnread, inProgress, width }} onToggle={toggle}>
            {content}
          </SwipeToggle>
        ) : (
          content
        )}
      </a>
      {!App.isMobile && <ReadToggle isUnread={isUnread} onToggle={toggle} />}
      {inProgress && <LoaderComponent className="in-progress-overlay" />}
    </li>
  );
});
NotificationCenterEntry.displayName = 'NotificationCenterEntry';

/** Switches between read and unread; a press during a change counts for nothing. */
function useReadState({ id, readAt }: NotificationEntry) {
  const [inProgress, setInProgress] = useState(false);
  // The lock is a ref because it must hold at once. `inProgress` turns true only after `PATIENCE`:
  // a second press after 100 ms would still find it false.
  const isChanging = useRef(false);
  const toggle = async (event?: KeyboardEvent | MouseEvent) => {
    // Both calls stand before the check of the lock, so a press that counts for nothing does not
    // follow the link or scroll either.
    event?.preventDefault();
    event?.stopPropagation();
    if (isChanging.current) return;
    isChanging.current = true;
    // A change that takes 200 ms shows no loader, as the timer is cleared in time; one of 800 ms
    // shows it for the last 300.
    const timer = setTimeout(() => setInProgress(true), PATIENCE);
    await (readAt ? notificationsMgr.markEntryAsUnread(id) : notificationsMgr.markEntryAsRead(id));
    clearTimeout(timer);
    isChanging.current = false;
    setInProgress(false);
  };
  return { inProgress, toggle };
}

/** Links into the client tell the page where the reader comes from. */
function linkOf({ content: { link } }: NotificationEntry): { path: string | null; href: string } {
  const path = parseInternalLink(null, link);
  // A missing or empty link becomes `#`, the value that `follow` compares with to stay where it
  // is.
  if (!path) return { path, href: sanitizeURL(link || NOWHERE) };
  // The query is cut off first and whole segments are compared: `/post/1/comments/2?a=b` is a
  // comment, `/post/1?from=comments` is not.
  const isComment = (path.split('?')[0] ?? '').split('/').includes('comments');
  const utm_medium = isComment ? PostReferrerSource.COMMENT_NOTIFICATION : PostReferrerSource.NC;
  return { path, href: PostReferrerMgr.addUTMToInternalURL(path, { utm_medium }) };
}

function EntryContent({ entry }: { entry: NotificationEntry }) {
  const { id, createdAt, content } = entry;
  const texts = useTexts();
  const icon = firstContentValue(content.icon);
  const isReskinned = isKivDesktopMenu();
  // False for other kinds of icon, which React draws as nothing. The desktop menu has this icon
  // before the caption and the time after the source; elsewhere both stand in the last line, ahead
  // of the source.
  const fontIcon = icon?.type === 'font' && <FontIcon className="caption-icon" icon={icon} />;
  const time = <RelativeTime timestamp={createdAt} />;
  const source = firstContentValue(content.source);
  return (
    <span className="entry-content">
      <EntryPicture content={content} />
      <span className={cx('entry-text', isInterfaceRtl() && 'interface-direction-rtl')}>
        <span id={`notification-${id}-label`} className="entry-caption">
          {isReskinned && fontIcon && <>{fontIcon}&nbsp;</>}
          <span className="caption-text" dir="auto">
            {firstContentValue(content.caption) ?? texts.get('notifications.entry.default-caption')}
          </span>
        </span>
        <span id={`notification-${id}-description`} className="entry-description" dir="auto">
          {firstContentValue(content.text)}
        </span>
        <span className="entry-meta">
          {!isReskinned && fontIcon}
          {icon?.type === 'image' && <ImageIcon className="image-icon" icon={icon} size={IMAGE_ICON_SIZE} />}
          {!isReskinned && time}
          {source && <span className="entry-source">{source}</span>}
          {isReskinned && time}
        </span>
      </span>
    </span>
  );
}

interface ReadToggleProps {
  isUnread: boolean;
  onToggle: (event: MouseEvent) => void;
}

/** Its name says what it does: with a state beside it, an unread entry would sound like a read one. */
function ReadToggle({ isUnread, onToggle }: ReadToggleProps) {
  const texts = useTexts();
  const hint = isUnread
    ? texts.get('notifications.entry.mark-as-read.hint.desktop')
    : texts.get('notifications.entry.mark-as-unread.hint.desktop');
  // `NotificationCenterDropdown` looks for the class `tooltip-trigger` to keep the inbox open when
  // this button is pressed, so the name has to be the same in both places.
  return (
    <Tooltip content={hint} delay={300} placement={isInterfaceRtl() ? 'right' : 'left'}>
      <button
        type="button"
        className="tooltip-trigger"
        aria-label={hint}
        onClick={(event) => {
          onToggle(event);
          // `detail` counts the clicks of a pointer and is 0 for a press by key. The mouse thus
          // leaves no focus behind, while the keyboard keeps its place.
          if (event.detail > 0) event.currentTarget.blur();
        }}
      />
    </Tooltip>
  );
}
