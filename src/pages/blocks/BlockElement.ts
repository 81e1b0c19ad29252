import { load } from '@/core/on-demand';
import type { BlockView } from './BlockView';
import { AUDIENCE_ATTRIBUTES, type BlockWindow } from './definitions';
import { noteDrawing } from './drawings';
import { shouldRender } from './surroundings';

/** Blocks that are meant for some readers only. */
const RESTRICTED = AUDIENCE_ATTRIBUTES.map((name) => `[${name}]`).join();

/** Set when the code is there: blocks then draw before the text around them is painted. */
let View: typeof BlockView | undefined;

export function provideBlockView(view: typeof BlockView): void {
  View = view;
}

/** The element behind a block. The code that draws it comes when the first one is shown. */
export const createBlock =
  (observedAttributes: string[], isInline = false) =>
  (win: BlockWindow) =>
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
        // Until it is drawn it may hold what is not meant for the reader. A word in a line never does.
        if (!this.#view && !isInline) this.hidden = true;
        try {
          View ??= (await load('blockView')).BlockView;
          this.#view ??= new View(this);
          await this.#view.connect();
        } catch (error) {
          reportError(error);
          // Without the code most can still be read as they are written.
          this.hidden = this.matches(RESTRICTED);
        }
      }
    };
