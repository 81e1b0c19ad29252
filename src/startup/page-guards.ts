import { AuthMgr } from '@/auth/session/AuthMgr';
import { returnFocusToButtons } from '@/core/ui/busy-buttons';
import { catchMissedDrops } from '@/core/ui/missed-drops';
import { drawMissingPeople } from '@/core/ui/missing-people';
import { NavigationMgr } from '@/navigation/NavigationMgr';

/** What watches over the whole page. As long as nothing was written there, nothing is lost: it may come late. */
export function guardPage(): void {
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
