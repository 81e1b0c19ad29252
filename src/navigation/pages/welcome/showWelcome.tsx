/*
 * Decides whether the tutorial is shown and where: as a page on phones, otherwise in a dialog. For
 * the dialog, WelcomePage is rendered into a container that becomes the dialog's content, while
 * headline and buttons belong to the dialog. They learn of the carousel's position through follow,
 * which runs on each slide change and each change of size.
 */
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { sanitize } from '@/core/util/html';
import { AppProviders } from '@/design/shared/AppProviders';
import { NavigationMgr } from '../../NavigationMgr';
import { isWelcomeActive } from './isWelcomeActive';
import { getWelcomeCarouselInstance, onContinue, onPrev } from './steps';
import { getTutorialHeadline, getTutorialParts, isSingle, nextBtnLabel, type TutorialPart } from './tutorial';

interface Options {
  /** Shows the tutorial also to those who have seen it. */
  forceActive?: boolean;
  /** Takes the dialog on phones too. */
  forceDialog?: boolean;
}

/**
 * Milliseconds between hiding the dialog and unmounting its content, so that the content does not
 * vanish while the dialog is still fading.
 */
const FADE_TIME = 800;

export async function showWelcome({ forceActive, forceDialog }: Options = {}): Promise<void> {
  const isOnWelcomePage = NavigationMgr.getCurrentURL() === 'welcome';
  if (!isWelcomeActive() && !forceActive) return;
  if (App.isMobile && !forceDialog) {
    NavigationMgr.goTo('/welcome', { asPage: true, forceOverlay: true });
    return;
  }
  // With the tutorial already open as a page, a dialog would only show it twice.
  if (!isOnWelcomePage) await showDialog();
}

async function showDialog(): Promise<void> {
  // Loaded only when a dialog is really needed, and both at the same time.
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
    <AppProviders>
      <WelcomePage isDialog />
    </AppProviders>,
  );

  // Uses dialog and size, which are declared further down. It may therefore run only as a
  // callback, after showDialog has set both.
  const close = () => {
    dialog.hide();
    size.disconnect();
    setTimeout(() => safeUnmount(container), FADE_TIME);
  };
  // With a single part there is no carousel: the buttons stay as they were created, and the
  // headline is that of the first part. The headline is written as HTML, so it has to come from
  // headlineOf, which sanitizes it.
  const follow = () => {
    const carousel = getWelcomeCarouselInstance();
    setButtonState(dialog.widget, carousel);
    const headline = dialog.widget?.querySelector('h3');
    if (headline) headline.innerHTML = headlineOf(parts, carousel?.activeIndex);
  };
  const dialog = new Dialog(
    {
      type: single ? 'alert' : 'confirm',
      headline: headlineOf(parts),
      content: container,
      okButtonText: nextBtnLabel(single),
      cancelButtonText: i18n.get('welcome.back'),
      cssClass: `wide welcome ${single ? 'single-page' : 'multi-page'}`,
      nativeUI: false,
      autoHide: false,
      negativeOnDismiss: true,
    },
    () => onContinue(close),
    onPrev,
  );
  // The lookup searches the document, and the container is in none until the dialog has taken it
  // in. This line cannot move above the dialog.
  getWelcomeCarouselInstance()?.on('slideChange', follow);
  // The carousel learns its width only inside the open dialog, and texts and their pictures come later still.
  const size = new ResizeObserver(() => {
    // The update comes first, since follow reads the beginning and the end that it works out. The
    // position comes last, when the new headline is in place.
    getWelcomeCarouselInstance()?.update();
    follow();
    dialog.recalcPos();
  });
  // Observing also reports the first size, which sets the buttons before anyone has moved the
  // carousel.
  size.observe(container);
}

const headlineOf = (parts: TutorialPart[], index?: number): string =>
  sanitize(getTutorialHeadline(parts, index), 'flat');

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
