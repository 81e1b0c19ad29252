/**
 * Writes supplied CSS into the element `inline-styles` and copies rules between style elements.
 * The last text written is remembered here, so that the same styles are not parsed again; an empty
 * text is still written and clears the element. Without the element nothing is remembered, and a
 * later call can succeed.
 */
let writtenStyles = '';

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
  // Each rule goes to its position in the source, so the copies keep their order and stand before
  // the rules the target already had.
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
