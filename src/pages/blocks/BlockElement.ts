import type { BlockView } from './BlockView';
import type { BlockWindow } from './definitions';
import { noteDrawing } from './drawings';
import { shouldRender } from './surroundings';

/** Blocks that are meant for some readers only. */
const RESTRICTED = '[device-visibility], [group-visibility-onlyif], [group-visibility-unless]';

/** The element behind a block. The code that draws it comes when the first one is shown. */
export const createBlock = (observedAttributes: string[]) => (win: BlockWindow) =>
  class extends win.HTMLElement {
    static observedAttributes = observedAttributes;
    #view?: BlockView;

    connectedCallback(): void {
      if (shouldRender(this)) noteDrawing(this, this.#show());
    }

    attributeChangedCallback(name: string): void {
      this.#view?.update(name);
    }

    disconnectedCallback(): void {
      this.#view?.disconnect();
    }

    /** Gives the element back the form in which it is stored. */
    unmount(): void {
      this.#view?.unmount();
    }

    async #show(): Promise<void> {
      // Until it is drawn it may hold what is not meant for the reader.
      if (!this.#view) this.hidden = true;
      try {
        const { BlockView } = await import('./BlockView');
        this.#view ??= new BlockView(this);
        await this.#view.connect();
      } catch (error) {
        reportError(error);
        // Without the code most can still be read as they are written.
        this.hidden = this.matches(RESTRICTED);
      }
    }
  };
