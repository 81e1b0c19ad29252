/*
 * Counts the clicks inside widgets and decides how their links open. One listener sits on a common
 * root and finds the link, the button or the other part that was hit by climbing up from the
 * target. The steps do not exclude each other: after a link has been dealt with, a button around
 * the same target is still counted. Links in a feed are mostly left to the last step, which
 * reports them with their article.
 */
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { FocusMgr } from '@/core/focus';
import { followLink } from '@/core/ui/followLink';
import { DomUtil } from '@/core/util/dom';
import { ms365Elements, trackPageClick } from './pageClicks';

const BUTTONS = 'button, [role="button"], [role="tab"]';
const WIDGET = '.content-widget-wrapper';
const FEED = '.news-feed-wrapper';
const ACCORDION = '.accordion-wrapper';
/** They lead nowhere, or their own code opens them. */
const OWN_LINKS = '.media figure, .media .video, .news-feed-post-link.likes, .grid-gallery';

/** Looks after the clicks on everything that widgets show. */
export function handleWidgetClick(event: MouseEvent): void {
  const target = event.target as Element;
  const root = event.currentTarget as Element;
  const find = (selector: string) => {
    const found = target.closest(selector);
    // `closest` climbs beyond the element that listens, so a match outside it is dropped.
    return found && root.contains(found) ? found : null;
  };
  const link = find('a');
  if (link) openWidgetLink(event, link);
  // Pictures of a gallery open in the viewer, which counts them itself.
  if (DomUtil.isFullscreenPreviewWrapperClickEvent(target, BUTTONS)) return;
  const button = find(BUTTONS);
  if (button) trackButton(button);
  if (find(`[role="article"], ${ms365Elements}, ${ACCORDION} .we-icon`)) trackOther(target);
}

function openWidgetLink(event: MouseEvent, link: Element): void {
  if (!link.closest(WIDGET) || FocusMgr.cancelEventIfPrevented(event) || event.defaultPrevented) return;
  const pressed = event.target as Element;
  // In a feed the pressed element itself must be the read-more link; other clicks on the link are
  // left to `trackOther`.
  if (link.closest(FEED) && !pressed.matches('.read-more.internal-link')) return;
  const address = link.getAttribute('href') ?? '';
  const click = { targetType: 'link', targetURL: address } as const;
  // Links of the slider are counted here, but neither followed nor prevented.
  if (link.closest('news-slider-block')) {
    trackPageClick({ ...click, targetTitle: textOf(link) });
    return;
  }
  if (link.closest(OWN_LINKS)) {
    event.preventDefault();
    return;
  }
  // A lone icon has a single character as its text, which would say nothing as a title.
  trackPageClick({ ...click, targetTitle: isIcon(link.firstElementChild) ? 'icon' : textOf(link) });

  const opensInside = App.isNative && (App.isIOS || FlagMgr.has('NATIVE_WIDGET_FIXED_OPEN_LINK'));
  followLink(event, { forceOverlay: App.isMobile, outside: { useDefault: !opensInside } });
}

function trackButton(button: Element): void {
  const named = ['aria-label', 'label', 'title'].map((name) => button.getAttribute(name)).find(Boolean);
  const described = button.querySelector('.description, .button-text');
  // The button's own text counts when it has no child elements; otherwise the texts of its parts
  // would run together.
  const own = button.childElementCount === 0 ? button : null;
  const targetTitle = named || textOf(described) || textOf(own);
  // Outside a feed this is `null`, and spreading it adds no address.
  const post = button.closest(FEED) && { targetURL: firstLinkOf(button.closest('article')) };
  trackPageClick({ targetType: 'button', targetTitle, ...post });
}

function trackOther(target: Element): void {
  const link = target.closest('a');
  const targetTitle = textOf(link);
  // The feed is tested first, so an accordion or a link inside it is reported as part of the
  // article and not a second time.
  if (target.closest(FEED)) {
    if (target.closest('.news-feed-post-social-actions')) return;
    const targetURL = link?.getAttribute('href') ?? firstLinkOf(target.closest('article'));
    trackPageClick({ targetType: 'article', targetURL, targetTitle });
  } else if (target.closest(ACCORDION)) {
    const heading = target.closest('[role="heading"]')?.firstElementChild;
    trackPageClick({ path: location.pathname, targetType: 'button', targetTitle: textOf(heading) });
  } else if (target.closest(ms365Elements) && link) {
    trackPageClick({ targetType: 'link', targetURL: link.getAttribute('href'), targetTitle });
  }
}

/**
 * Blank text becomes `null`, which lets `||` move on to the next candidate.
 */
const textOf = (element?: Element | null): string | null => element?.textContent?.trim() || null;

const firstLinkOf = (element: Element | null): string | null =>
  element?.querySelector('a[href]')?.getAttribute('href') ?? null;

const isIcon = (element: Element | null): boolean =>
  Boolean(element?.matches('span.we-icon')) && element?.textContent?.trim().length === 1;
