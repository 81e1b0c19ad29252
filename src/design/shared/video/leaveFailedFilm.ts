import { getGrowlAdapter } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { actInPlace } from '@/core/ui/keepPlace';

/** A film that cannot be played gives way to its picture, from where it can be started again. */
export function leaveFailedFilm(showPicture: () => void): void {
  actInPlace(showPicture);
  getGrowlAdapter().show(i18n.get('audio-player.error'), { type: 'error' });
}
