/*
 * Draws a progress bar into an area it is given and moves it with each report. Every report
 * restarts a timer; if that runs out near the end of the upload, the display changes to processing
 * for good. The owner calls remove at the end, which stops the timer and empties the area.
 */
import { i18n } from '@/core/i18n';
import { DomUtil } from '@/core/util/dom';
import { Loader } from '@/design/legacy/Loader';

/** An upload that has reported nothing for this much longer than before has all its parts, and is worked on. */
const PATIENCE = 5000;
const ALMOST_DONE = 0.9;

/** Shows in an area how far an upload is. */
export class UploadProgress {
  readonly #area: HTMLElement;
  readonly #base = DomUtil.createEl('div', 'upload-progress');
  readonly #bar: HTMLElement;
  readonly #text: HTMLElement;
  #timer?: ReturnType<typeof setTimeout>;
  #reportedAt = Date.now();
  #isProcessing = false;

  constructor(area: HTMLElement) {
    this.#area = area;
    const attributes = {
      role: 'progressbar',
      'aria-label': i18n.get('media-upload-component.spinner-label'),
      'aria-valuemin': 0,
      'aria-valuemax': 100,
    };
    this.#bar = DomUtil.createEl('div', 'bar', null, attributes, this.#base);
    this.#text = DomUtil.createEl('span', 'text', null, { 'aria-hidden': true }, this.#base);
    area.replaceChildren(this.#base);
    this.#show(0);
  }

  report({ loaded, total }: { loaded: number; total: number }): void {
    // A late report must not pull the bar back from 100.
    if (this.#isProcessing) return;
    this.#show(Math.round((100 * loaded) / total));
    const now = Date.now();
    // The last gap plus the patience: a report 2000 ms after the one before waits 7000 ms. The
    // first gap counts from construction.
    const wait = now - this.#reportedAt + PATIENCE;
    this.#reportedAt = now;
    clearTimeout(this.#timer);
    this.#timer = setTimeout(() => {
      if (loaded / total > ALMOST_DONE) this.#showProcessing();
    }, wait);
  }

  remove(): void {
    // A timer left running could put a loader into the emptied area.
    clearTimeout(this.#timer);
    this.#area.replaceChildren();
  }

  #show(percent: number): void {
    this.#bar.setAttribute('aria-valuenow', String(percent));
    this.#bar.style.width = `${percent}%`;
    this.#text.textContent = `${percent} %`;
  }

  #showProcessing(): void {
    this.#isProcessing = true;
    this.#show(100);
    new Loader({ parent: this.#area }, { color: '#000' });
  }
}
