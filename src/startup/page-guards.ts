import { AuthMgr } from '@/auth/session/AuthMgr';
import { returnFocusToButtons } from '@/core/ui/busy-buttons';
import { catchMissedDrops } from '@/core/ui/missed-drops';
import { drawMissingPeople } from '@/core/ui/missing-people';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { fetchLostFonts } from './lost-fonts';
import { watchForNewVersion } from './new-version';
// Tenants' own markup borrows the classes of components that the first page can do without.
import '@/design/system/moreStyles';

/** What watches over the whole page. As long as nothing was written there, nothing is lost: it may come late. */
export function guardPage(): void {
  fetchLostFonts();
  watchForNewVersion();
  catchMissedDrops();
  drawMissingPeople();
  returnFocusToButtons();
  askBeforeUnload();
}

/** A reload, or a way out of the client, takes along what is not saved. Without its session nobody could save it. */
function askBeforeUnload(): void {
  const user = AuthMgr.getUser()?.id;
  window.addEventListener('beforeunload', (event) => {
    if (AuthMgr.getUser()?.id === user && NavigationMgr.findChanged()) event.preventDefault();
  });
}
