import { i18n } from '@/core/i18n';
import { actInPlace } from '@/core/ui/keepPlace';
import { showGrowl } from '@/design/legacy/Growl';

/** A film that cannot be played gives way to its picture, from where it can be started again. */
export function leaveFailedFilm(showPicture: () => void): void {
  actInPlace(showPicture);
  showGrowl(i18n.get('audio-player.error'), { type: 'error' });
}
