/*
 * Provides an element that holds a loader while `Memberships` is saving, and on request a short
 * sign that it is done. `follow` replaces the subscription to the former list, and both signs pass
 * through `#show`.
 */
import { App } from '@/core/app';
import { DomUtil } from '@/core/util/dom';
import { Loader } from '@/design/legacy/Loader';
import type { Memberships } from './Memberships';

const DONE_TIME = 800;

/** Tells beside the title that changes are being saved. Phones also show there that they have been. */
export class ProgressMark {
  readonly element = DomUtil.createEl(
    App.isMobile ? 'button' : 'div',
    `loading-wrapper ${App.isIOS ? 'left' : 'right'}`,
    null,
    { 'aria-hidden': true, hidden: '', ...(App.isMobile && { type: 'button', disabled: '' }) },
  );
  #loader?: Loader;
  #hiding?: number;
  #stopFollowing = () => {};

  follow({ state }: Memberships): void {
    this.#stopFollowing();
    this.#stopFollowing = state.subscribe(({ isSaving }) => {
      // The state also changes for other reasons, such as new groups. The loader's presence tells
      // what is shown, so only a real switch goes on.
      if (isSaving === Boolean(this.#loader)) return;
      this.#loader?.hide();
      this.#loader = isSaving ? new Loader({ parent: this.element }, { color: 'currentcolor' }) : undefined;
      this.#show(isSaving);
    });
  }

  showDone(): void {
    this.#show(true, 'done');
    this.#hiding = window.setTimeout(() => this.#show(false), DONE_TIME);
  }

  end(): void {
    this.#stopFollowing();
    this.#loader?.hide();
  }

  #show(isShown: boolean, mark?: 'done'): void {
    // Otherwise the timer of an earlier `showDone` could hide a loader that appeared within its
    // 800 ms.
    clearTimeout(this.#hiding);
    this.element.hidden = !isShown;
    this.element.classList.toggle('done', mark === 'done');
  }
}
