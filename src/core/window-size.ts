let size: { width: number; height: number } | undefined;

/**
 * The size of the window as it was last seen. The browser answers only after it has laid out the page, which takes
 * long while a view is being drawn.
 */
export function getWindowSize(): { width: number; height: number } {
  if (!size) {
    size = { width: window.innerWidth, height: window.innerHeight };
    // Before all others who hear of it: they may ask.
    window.addEventListener('resize', forget, { capture: true, once: true });
  }
  return size;
}

function forget(): void {
  size = undefined;
}
