import { returnFocusToButtons } from '@/core/ui/busy-buttons';
import { catchMissedDrops } from '@/core/ui/missed-drops';
import { drawMissingPeople } from '@/core/ui/missing-people';

/** What watches over the whole page. As long as nothing was written there, nothing is lost: it may come late. */
export function guardPage(): void {
  catchMissedDrops();
  drawMissingPeople();
  returnFocusToButtons();
}
