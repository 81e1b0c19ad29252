import { App } from '../app';

const SIDES = ['top', 'bottom', 'left', 'right'];

/** Maps the device's insets (notch, home indicator) to the properties that all layouts use. */
export function applySafeAreaInsets(): void {
  const style = document.getElementById('safe-area-styles');
  if (!style) return;
  const declarations = SIDES.map((side) => {
    const fallback = App.isNative ? `env(safe-area-inset-${side}, 0px)` : '0px';
    return `--custom-safe-area-inset-${side}: var(--safe-area-inset-${side}, ${fallback});`;
  });
  style.textContent = `:root {\n${declarations.join('\n')}\n}`;
}
