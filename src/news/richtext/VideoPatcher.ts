/*
 * Puts a play button on each film of a text and opens the pressed one in a dialog. `#patch` runs
 * once at the start and again whenever the observer sees new elements, while one delegated
 * listener serves early and late films alike. A press goes through `#open` to `readPlayer`, which
 * chooses the HTML, and on to `showVideo`, which sanitizes it, fills in the address and starts it.
 * `dispose` ends observer and listener but leaves the buttons.
 */
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { load } from '@/core/on-demand';
import { mediaAddress } from '@/core/ui/picture-elements';
import { uiState } from '@/core/ui/state';
import { onLoadVideoIframe, playVideo, playVideoIframe } from '@/core/ui/video';
import { DomUtil } from '@/core/util/dom';
import { sanitize } from '@/core/util/html';
import { decode } from '@/core/util/url-parameters';
import './video-preview.css';

/**
 * Class names that pass from the film to its frame: a film with the classes `video youtube` gives
 * the frame `youtube`.
 */
const SERVICES = ['youtube', 'vimeo', 'wistia'];

/** Gives the films of a text, old and new ones, a button that opens them in a dialog. */
export class VideoPatcher {
  readonly #observer = new MutationObserver(() => this.#patch());

  constructor(
    readonly target: HTMLElement,
    readonly selector = '.video:not(.replaced)',
  ) {
    this.#patch();
    this.#observer.observe(target, { childList: true, subtree: true });
    DomUtil.on(target, 'click', selector, this.#open);
  }

  getSelector = (): string => this.selector;
  getTarget = (): HTMLElement => this.target;

  dispose(): void {
    this.#observer.disconnect();
    DomUtil.off(this.target, this.#open);
  }

  #patch(): void {
    // Each part needs the suffix: `.a,.b` becomes `.a .blocker,.b .blocker`. A selector with a
    // comma inside brackets would be cut in the wrong place.
    const places = this.selector.split(',').map((part) => `${part} .blocker`);
    for (const blocker of this.target.querySelectorAll(places.join())) {
      // Adding a button changes the tree and wakes the observer again; this check ends the circle
      // and keeps a film to one button.
      if (blocker.querySelector('button')) continue;
      const label = { type: 'button', 'aria-label': i18n.get('video.play') };
      DomUtil.createEl('button', 'play we-icon we-icon-play no-styles', '|', label, blocker);
    }
  }

  /**
   * An arrow function in a field keeps `this` and is one and the same value for `on` and `off`.
   */
  #open = (event: Event): void => {
    // The host page would cover the dialog.
    if (uiState.embedMode === 'sharepoint') return;
    const video = (event.target as Element).closest('.video');
    const html = video && readPlayer(video);
    if (html) void showVideo(video, html);
  };
}

/** Films of the platform play from their address: an update stores no player with them. */
function readPlayer(video: Element): string {
  const html = decode(video.getAttribute('data-html') ?? '');
  const isOwn = ImageUtils.mediaServerUrlRegex.test(video.getAttribute('data-url') ?? '');
  // A film of the platform stored with just a picture gets an empty player, whose address
  // `showVideo` sets. A stored `video` or `iframe` is kept, and so is whatever another service
  // gave; an empty result opens no dialog.
  return isOwn && !/<(?:video|iframe)\b/i.test(html) ? '<video><source></video>' : html;
}

async function showVideo(element: Element, html: string): Promise<void> {
  const content = DomUtil.createEl('div');
  content.innerHTML = sanitize(html, 'basic', { allowIFrame: true });
  const video = content.querySelector('video');
  // One that may not show has lost its address: told to play, it would load the client itself.
  const frame = content.querySelector<HTMLIFrameElement>('iframe[src]');
  // The address comes from the film's `data-url` and replaces whatever the stored player named.
  content.querySelector('source')?.setAttribute('src', mediaAddress(element.getAttribute('data-url')) ?? '');
  video?.setAttribute('controls', 'true');
  video?.setAttribute('controlsList', 'nodownload');
  video?.setAttribute('disablePictureInPicture', 'true');

  const { Dialog } = await load('dialog');
  const dialog = new Dialog(
    {
      type: 'alert',
      ariaLabel: i18n.get('rendering.video'),
      cssClass: 'wide video-preview',
      content,
      okButtonClass: 'light',
      okButtonText: i18n.get('close'),
      autoHide: false,
      nativeUI: false,
    },
    () => dialog.hide(),
  );
  // A `video` goes before a frame when there are both. With neither, the dialog shows the content
  // and nothing is started.
  if (video) {
    playVideo(video);
  } else if (frame) {
    frame.classList.add(...SERVICES.filter((service) => element.classList.contains(service)));
    // Attached before the frame is told to play, so that its load event is not missed.
    frame.addEventListener('load', () => onLoadVideoIframe(frame, true), { once: true });
    playVideoIframe(frame);
  }
}
