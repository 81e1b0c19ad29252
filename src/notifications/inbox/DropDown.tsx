import { type RefObject, useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { useLatest } from '@/design/shared/hooks';
import { trackInboxViewed } from '../trackNotifications';
import { NotificationInbox } from './NotificationInbox';

interface DropDownProps {
  /** The bell, which gets the focus back. */
  anchor: RefObject<HTMLElement | null>;
  ref: RefObject<HTMLDivElement | null>;
  onClose: () => void;
}

/** The inbox below the bell, for as long as it is open. */
export function DropDown({ anchor, ref, onClose }: DropDownProps) {
  const texts = useTexts();
  const close = useLatest(onClose);
  useEffect(() => {
    void trackInboxViewed('Desktop Notification Center');
    // Who has opened it by key is still on the bell.
    const place = ref.current?.parentElement;
    const closeByKey = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' && event.key !== 'Esc') return;
      event.preventDefault();
      event.stopPropagation();
      close.current();
      anchor.current?.focus();
    };
    place?.addEventListener('keydown', closeByKey);
    return () => place?.removeEventListener('keydown', closeByKey);
  }, [anchor, ref, close]);
  return (
    <section
      ref={ref}
      className="menu-list notification-dropdown open"
      aria-label={texts.get('notifications.title')}
    >
      <NotificationInbox onNotificationClick={onClose} />
    </section>
  );
}
