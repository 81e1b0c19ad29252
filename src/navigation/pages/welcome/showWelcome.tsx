import { AppQueryProvider } from '@/api/query/client';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { defaultOnError } from '@/core/ui/forms';
import { sanitize } from '@/core/util/html';
import { ThemeProvider } from '@/design/shared/theme';
import { NavigationMgr } from '../../NavigationMgr';
import { getWelcomeCarouselInstance, onCloseWelcomePage } from './steps';
import { getTutorialHeadline, getTutorialParts, isSingle, isWelcomeActive, nextBtnLabel } from './tutorial';

export { isWelcomeActive };

interface Options {
  /** Shows the tutorial also to those who have seen it. */
  forceActive?: boolean;
  /** Takes the dialog on phones too. */
  forceDialog?: boolean;
}

const LAYOUT_TIME = 200;
const FADE_TIME = 800;

export async function showWelcome({ forceActive, forceDialog }: Options = {}): Promise<void> {
  const isOnWelcomePage = NavigationMgr.getCurrentURL() === 'welcome';
  if (!isWelcomeActive() && !forceActive) return;
  if (App.isMobile && !forceDialog) {
    NavigationMgr.goTo('/welcome', { asPage: true, forceOverlay: true });
    return;
  }
  if (!isOnWelcomePage) await showDialog();
}

async function showDialog(): Promise<void> {
  const [{ Dialog }, { WelcomePage }] = await Promise.all([
    import('@/design/legacy/Dialog'),
    import('./WelcomePage'),
  ]);
  const parts = getTutorialParts();
  const single = isSingle(parts);
  const container = document.createElement('div');
  container.setAttribute('aria-label', i18n.get('welcome.firstPage.title'));
  await renderInto(
    container,
    <ThemeProvider>
      <AppQueryProvider>
        <WelcomePage isDialog />
      </AppQueryProvider>
    </ThemeProvider>,
  );

  const close = () => {
    dialog.hide();
    setTimeout(() => safeUnmount(container), FADE_TIME);
  };
  const follow = () => setButtonState(dialog.widget, getWelcomeCarouselInstance());
  const goOn = async () => {
    const carousel = getWelcomeCarouselInstance();
    if (!single && carousel?.isEnd === false) {
      carousel.slideNext();
      follow();
      return;
    }
    await onCloseWelcomePage().then(close, defaultOnError);
  };
  const goBack = () => {
    const carousel = getWelcomeCarouselInstance();
    if (carousel?.isBeginning === false) carousel.slidePrev();
    follow();
  };
  const dialog = new Dialog(
    {
      type: single ? 'alert' : 'confirm',
      headline: sanitize(getTutorialHeadline(parts), 'flat'),
      content: container,
      okButtonText: nextBtnLabel(single),
      cancelButtonText: i18n.get('welcome.back'),
      cssClass: `wide welcome ${single ? 'single-page' : 'multi-page'}`,
      nativeUI: false,
      autoHide: false,
      negativeOnDismiss: true,
    },
    goOn,
    goBack,
  );
  getWelcomeCarouselInstance()?.on('slideChange', follow);
  setTimeout(() => {
    // The carousel learns its width only inside the open dialog.
    getWelcomeCarouselInstance()?.update();
    follow();
    dialog.recalcPos();
  }, LAYOUT_TIME);
}

export function setButtonState(
  dialog: HTMLElement | null | undefined,
  carousel?: { isEnd: boolean; isBeginning: boolean },
): void {
  if (!dialog || !carousel) return;
  const next = dialog.querySelector('.ok-button');
  const back = dialog.querySelector<HTMLButtonElement>('.cancel-button');
  if (next) next.textContent = nextBtnLabel(carousel.isEnd);
  if (back) back.disabled = carousel.isBeginning;
}
