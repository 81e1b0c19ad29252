import { App } from '../app';
import { we } from '../device';
import { fetchUntilThere } from '../on-demand';
import { tryReach } from '../registry';
import { decode } from '../util/url-parameters';
import { openPhotoViewer, uiState } from './state';

export type Scrollable = Window | Element;

const STEP_TIME = 10;
const SMALLEST_STEP = 15;
/** Stops the momentum of iOS from working against the animation. */
const STILL_CLASS = 'stop-momentum';

const timers = new WeakMap<Scrollable, ReturnType<typeof setTimeout>>();

const isMotionReduced = () => matchMedia('(prefers-reduced-motion: reduce)').matches;

/** How the browser's own scrolling moves for this person. */
export const calmScroll = (): ScrollBehavior => (isMotionReduced() ? 'instant' : 'smooth');

/** Scrolls with growing and then shrinking steps. */
export function scrollTo(scrollable: Scrollable | null | undefined, target: number, step = 0): void {
  if (!scrollable) return;
  const way = target - positionOf(scrollable);
  const distance = Math.abs(way);
  const size = Math.max(SMALLEST_STEP, Math.floor((step * distance) / (distance >= 1000 ? 30 : 15)));
  if (step === 0 && distance > 0) clearTimeout(timers.get(scrollable));
  if (distance <= size || isMotionReduced()) {
    markStill(scrollable, false);
    scrollBy(scrollable, way);
    return;
  }
  if (step === 0) markStill(scrollable, true);
  scrollBy(scrollable, Math.sign(way) * size);
  timers.set(
    scrollable,
    setTimeout(() => scrollTo(scrollable, target, step + 1), STEP_TIME),
  );
}

export function scrollBy(scrollable?: Scrollable | null, distance?: number): void {
  if (distance) scrollable?.scrollBy({ top: distance, behavior: 'instant' });
}

export function scrollToPosition(scrollable: Scrollable, position: number): void {
  scrollable.scrollTo({ top: position, behavior: 'instant' });
}

export function scrollToTop(element?: Element | null): void {
  const scrolled = element ?? (document.body.scrollTop ? document.body : document.documentElement);
  if (scrolled.scrollTop > 0) scrolled.scrollTop = 0;
}

/** Brings the current page back to its top, as a tap on the status bar of iOS does. */
export async function scrollToPageTop(): Promise<void> {
  if (openPhotoViewer() || Object.keys(we._dialogs ?? {}).length > 0) return;
  scrollTo(pageScrollable(), shownPage()?.initialScrollOffset ?? 0);
}

export async function scrollToElement(
  element?: Element | null,
  offset = 0,
  scrollable?: Scrollable | null,
): Promise<void> {
  if (!element) return;
  const target = scrollable ?? (await getDefaultScrollable());
  if (target) scrollTo(target, positionOf(target) + element.getBoundingClientRect().top - offset);
}

export async function scrollToElementById(id: string): Promise<void> {
  await scrollToElement(document.getElementById(id), getHeaderOffset());
}

/** Leads to the place that an address names, also inside closed panels. */
export async function scrollToElementByHash(hash: string): Promise<void> {
  const place = findPlace(decode(hash.slice(1)));
  if (!place) return;
  await Promise.all([openPanels(place), hasArrived(place.closest('.page'))]);
  await scrollToElement(place, getHeaderOffset());
}

async function openPanels(place: Element): Promise<void> {
  if (!place.closest('accordion-block')) return;
  const { openPanelsAround } = await fetchUntilThere(() => import('./accordion-panels'));
  await openPanelsAround(place);
}

/** Links lose their capitals on the way from page to page. */
function findPlace(id: string): Element | undefined {
  const isNamed = (element: Element) => element.id.toLowerCase() === id.toLowerCase();
  return document.getElementById(id) ?? [...document.querySelectorAll('[id]:not([id=""])')].find(isNamed);
}

/** On phones pages slide in, and nothing on them has its place before they stand. */
async function hasArrived(page: Element | null): Promise<void> {
  await Promise.allSettled((page?.getAnimations() ?? []).map(({ finished }) => finished));
}

/** How much of the page's top the header covers. */
export function getHeaderOffset(): number | undefined {
  if (App.isMobile) return document.querySelector<HTMLElement>('.header-container')?.offsetHeight;
  return Number.parseInt(getComputedStyle(uiState.wrapperEl).paddingTop, 10) || 0;
}

/** What scrolls in the current view: an element of the page on phones, the window elsewhere. */
export async function getDefaultScrollable(): Promise<Scrollable | undefined> {
  return App.isMobile ? pageScrollable() : window;
}

/** A swipe over a table wider than the screen scrolls the table instead of opening the drawer. */
export function preventSnapSwipeOnTable(container: Element): void {
  if (!App.isMobile) return;
  for (const wrap of container.querySelectorAll<HTMLElement>('.table-wrap')) {
    const table = wrap.firstElementChild;
    if (table && table.scrollWidth > wrap.clientWidth) wrap.setAttribute('data-snap-ignore', 'true');
  }
}

/** Sheets and menus above a page have no element there, and leave it in sight. */
function shownPage() {
  const navigation = tryReach('NavigationMgr');
  const top = navigation?.getPage();
  return top?.widget ? top : navigation?.getTopPage();
}

function pageScrollable(): Element | undefined {
  const element = shownPage()?.widget;
  if (!element) return undefined;
  const scrollsItself = element.classList.contains('scrolling') && !element.classList.contains('iframe');
  return scrollsItself ? element : (element.querySelector('.scrolling') ?? undefined);
}

function positionOf(scrollable: Scrollable): number {
  return scrollable instanceof Window ? scrollable.scrollY : scrollable.scrollTop;
}

function markStill(scrollable: Scrollable, still: boolean): void {
  if (App.isIOS && scrollable instanceof Element) scrollable.classList.toggle(STILL_CLASS, still);
}
