/*
 * Recommends an app update in a confirm dialog, but only when a download link is set and the
 * notification for this version has not been seen yet.
 */
import { AuthMgr } from '@/auth/session/AuthMgr';
import {
  getCustomDownloadLink,
  getUpdateVersion,
  hasSeenUpdateNotification,
  markUpdateNotificationSeen,
} from '@/auth/session/appLinks';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { openLink } from '@/core/ui/open-link';
import { Dialog } from '@/design/legacy/Dialog';

export async function recommendUpdate(): Promise<void> {
  const link = getCustomDownloadLink();
  // An empty version becomes undefined, so the check and the mark below get the same value.
  const version = getUpdateVersion() || undefined;
  if (!link || hasSeenUpdateNotification(version)) return;
  const target = App.isIOS ? (AuthMgr.getRedirectURL(link) ?? link) : link;
  const dialog = new Dialog(
    {
      type: 'confirm',
      headline: i18n.get('update.recommended.title'),
      content: i18n.get('update.recommended.content', [i18n.get('app.title')]),
      okButtonText: i18n.get('update.recommended.install'),
      okButtonLink: link,
      cancelButtonText: i18n.get('update.recommended.cancel'),
      cssClass: 'update-notification',
      autoHide: false,
    },
    (event?: Event) => {
      // The button carries `link` itself; without this the browser could follow it besides opening
      // `target`, which may differ on iOS.
      event?.preventDefault();
      openLink({ useDefault: true }, target);
    },
    () => dialog.hide(),
  );
  // Marked once the dialog is created, whatever the answer.
  markUpdateNotificationSeen(version);
}
