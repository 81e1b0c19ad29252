/*
 * Moves the pages sideways over the sidebar, by finger or by command. A drag writes the offset
 * straight to the transform; its end, like a command, leads to one settling step, which slides
 * from the current offset to either end position and reports the state only when it has changed.
 */
import { App } from '@/core/app';
import { at, followDrags, slide } from '@/navigation/drawer';

const SHARE_OF_SCREEN = 0.85;
const FALLBACK_WIDTH = 272;
const WIDEST = { phone: 320, tablet: 300 };

/** How far the pages move aside. */
export function drawerWidth(screenWidth = document.documentElement.clientWidth): number {
  // A screen of 400 pixels gives 340, which the phone limit cuts to 320; a screen width of 0 falls
  // back to 272.
  const width = Math.floor(screenWidth * SHARE_OF_SCREEN) || FALLBACK_WIDTH;
  return Math.min(width, App.isCompact ? WIDEST.phone : WIDEST.tablet);
}

/** Slides the pages aside and uncovers the sidebar beneath them: on Android to the right, elsewhere to the left. */
export class SidebarDrawer {
  isOpen = false;
  /** Reacts neither to fingers nor to commands. */
  isDisabled = false;
  readonly #width = drawerWidth();
  readonly #direction = App.isAndroid ? 1 : -1;
  readonly #unfollow: () => void;
  /** Where the pages stand, in pixels. */
  #offset = 0;

  constructor(
    private readonly pages: HTMLElement,
    private readonly onToggle: (isOpen: boolean) => void,
  ) {
    // A closed drawer answers only to drags towards its opening side. With direction -1, x = -40
    // gives 40 > 0, so the drag may open it but not close it.
    const isMeant = (x: number) => x * this.#direction > 0 !== this.isOpen;
    this.#unfollow = followDrags(pages, {
      begins: (x) => App.isTouchDevice && !this.isDisabled && isMeant(x),
      moves: (x) => {
        const way = (this.isOpen ? this.#width : 0) + x * this.#direction;
        this.#offset = Math.min(Math.max(way, 0), this.#width) * this.#direction;
        pages.style.transform = at(this.#offset);
      },
      ends: (x, isFlick) => {
        const isFarEnough = isFlick || Math.abs(x) > this.#width / 2;
        this.#settle(isMeant(x) && isFarEnough ? !this.isOpen : this.isOpen);
      },
    });
  }

  toggle(isOpen: boolean): void {
    if (!this.isDisabled && isOpen !== this.isOpen) this.#settle(isOpen);
  }

  dispose(): void {
    this.#unfollow();
    // Running animations override the inline style, so clearing the transform alone would not put
    // the pages back at once.
    for (const animation of this.pages.getAnimations()) animation.cancel();
    this.pages.style.transform = '';
    this.isOpen = false;
    this.onToggle(false);
  }

  #settle(isOpen: boolean): void {
    const from = this.#offset;
    this.#offset = isOpen ? this.#width * this.#direction : 0;
    slide(this.pages, from, this.#offset);
    // A drag that fell short has slid back by now, and the listener hears nothing of it.
    if (isOpen === this.isOpen) return;
    this.isOpen = isOpen;
    this.onToggle(isOpen);
  }
}
