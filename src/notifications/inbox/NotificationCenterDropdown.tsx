import { App } from '@/core/app';
import { initializeDateLocales } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import { useComponentVisible, useHistoryBackClose } from '@/design/shared/hooks';
import { NotificationBell } from './NotificationBell';

export { renderNotificationBell } from './NotificationBell';

/** Every page has the bell; what is behind it is for those who press it. */
const DropDown = onDemand(async () => {
  const [code] = await Promise.all([import('./DropDown'), initializeDateLocales()]);
  return code.DropDown;
});

/** The bell in the header of the desktop, with the inbox below it. */
export function NotificationCenterDropdown() {
  const { anchor, ref, isComponentVisible, setIsComponentVisible } = useComponentVisible<HTMLAnchorElement>({
    shouldClose: ({ target }) => !(target as Element).classList.contains('tooltip-trigger'),
  });
  useHistoryBackClose(isComponentVisible, () => setIsComponentVisible(false));
  return (
    <div className="notification-center">
      <NotificationBell
        ref={anchor}
        platform={App.platform}
        isMobile={false}
        isActive={isComponentVisible}
        openDropdown={() => setIsComponentVisible(!isComponentVisible)}
      />
      {isComponentVisible && <DropDown {...{ anchor, ref }} onClose={() => setIsComponentVisible(false)} />}
    </div>
  );
}
