import { scriptFile } from './scriptFile';

declare global {
  interface Window {
    corvantelIconFontVersion?: number;
  }
}

const VERSION = 4;
const STYLE_ID = 'icon-font-styles';

/** Gives a document the icon font, once a window. Editing frames and other documents need it too. */
export function injectIconFontStyles(target: Document): void {
  const view = target.defaultView ?? window;
  if ((view.corvantelIconFontVersion ?? 0) >= VERSION) return;
  const element = target.getElementById(STYLE_ID) ?? target.createElement('style');
  element.id = STYLE_ID;
  if (!target.head.contains(element)) target.head.append(element);
  element.textContent = iconFontStyles();
  view.corvantelIconFontVersion = VERSION;
}

/**
 * No sign is mirrored as a bracket would be; spaces beside it still follow the page's direction. All are as wide as
 * high, also before the font is there; where there is none, nothing takes its room.
 */
function iconFontStyles(): string {
  const face = (family: string) => `
@font-face {
  font-family: '${family}';
  src: url('${scriptFile('corvantel-icons.woff2')}') format('woff2'),
    url('${scriptFile('corvantel-icons.woff')}') format('woff');
  font-weight: normal;
  font-style: normal;
  font-display: block;
}`;
  return `${face('corvantel-icons')}${face('we-icon')}
.we-icon, .corvantel-icon { font-family: 'corvantel-icons'; }
.we-icon { unicode-bidi: plaintext; }
span.we-icon:where(:not(:empty)) { min-width: 1em; }
`;
}
