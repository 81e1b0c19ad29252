import { App } from '../app';

const SIDES = ['top', 'bottom', 'left', 'right'];

let writtenStyles = '';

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

/** Writes rules that a tenant or a view supplies, as text or by selector and property. */
export function applyInlineStyles(styles: string | Record<string, Record<string, string | number>>): void {
  const text = (typeof styles === 'string' ? styles : toStyleText(styles)).replace(/javascript:/gi, '');
  const style = document.getElementById('inline-styles');
  if (!style || (text && text === writtenStyles)) return;
  style.textContent = text;
  writtenStyles = text;
}

export function copyCSSRules(source: HTMLStyleElement, target: HTMLStyleElement): void {
  if (!source.sheet || !target.sheet) return;
  for (const [position, rule] of [...source.sheet.cssRules].entries()) {
    if (rule.cssText) target.sheet.insertRule(rule.cssText, position);
  }
}

function toStyleText(styles: Record<string, Record<string, string | number>>): string {
  return Object.entries(styles)
    .map(([selector, rules]) => {
      const declarations = Object.entries(rules).map(([property, value]) => `${property}:${value};`);
      return `${selector}{${declarations.join('')}}`;
    })
    .join('');
}
