import { signOut } from '@/auth/signOut';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { defaultOnError } from '@/core/ui/forms';
import { showGrowl } from '@/design/legacy/Growl';
import { Loader } from '@/design/legacy/Loader';

/** Signs out; the pressed entry shows that it is under way. Fails after it has told the user why. */
export async function logoutFromSettings(event: Event, reason = 'settings: normal logout'): Promise<void> {
  event.preventDefault();
  const item = event.target as HTMLElement | null;
  if (!item || item.classList.contains('loading')) return;
  if (App.isInPublicSimulationMode) {
    showGrowl(i18n.get('error.callNotAllowedInSimulatedMode'));
    return;
  }
  const loader = new Loader({ parent: item });
  item.classList.replace('with-arrow', 'loading');
  try {
    await signOut(reason);
  } catch (error) {
    loader.hide();
    item.classList.replace('loading', 'with-arrow');
    defaultOnError(error);
    throw error;
  }
}
