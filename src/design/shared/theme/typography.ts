import { scriptFile } from './scriptFile';

/** One file a script, loaded only for pages with letters of its range. */
const INTER_SUBSETS: Record<string, string> = {
  cyrillic: 'U+0400-045F, U+0490-0491, U+04B0-04B1, U+2116',
  'cyrillic-ext': 'U+0460-052F, U+1C80-1C88, U+20B4, U+2DE0-2DFF, U+A640-A69F, U+FE2E-FE2F',
  greek: 'U+0370-03FF',
  'greek-ext': 'U+1F00-1FFF',
  latin:
    'U+0000-00FF, U+0131, U+0152-0153, U+02BB-02BC, U+02C6, U+02DA, U+02DC, U+2000-206F, U+2074, U+20AC, ' +
    'U+2122, U+2191, U+2193, U+2212, U+2215, U+FEFF, U+FFFD',
  'latin-ext':
    'U+0100-024F, U+0259, U+1E00-1EFF, U+2020, U+20A0-20AB, U+20AD-20CF, U+2113, U+2C60-2C7F, U+A720-A7FF',
  vietnamese:
    'U+0102-0103, U+0110-0111, U+0128-0129, U+0168-0169, U+01A0-01A1, U+01AF-01B0, U+1EA0-1EF9, U+20AB',
};

/** Every place where the application's style sheet draws a glyph itself. */
const GLYPH_PLACES = [
  // The icon font's own sheet comes later in the head and would win with the same weight.
  'html .we-icon',
  'html .corvantel-icon',
  '.input-group.with-icon::before',
  '.input-group.custom-icon .icon',
  '.input-group.custom-icon img',
  '.input-group .reveal-icon::before',
  '.mce-content-body .widget-marker::before',
  '.post-tag.acknowledged::before',
  '.space-chooser .input-marker::before',
  '.space-chooser .space-image::before',
  '.sidebar .item.add::before',
  '.sidebar .item.news-export::before',
];

/** The reskin's text font, icon font and base look, for the page and for editing frames. */
export const kivTypographyStyles = `${Object.entries(INTER_SUBSETS).map(interFace).join('')}
@font-face {
  font-family: 'kiv-icon';
  src: url('${scriptFile('corvantel-icons.woff2')}') format('woff2'),
    url('${scriptFile('kiv-icon.woff')}') format('woff');
  font-weight: normal;
  font-style: normal;
  font-display: block;
}
html {
  font-family: 'Inter', 'Helvetica Neue', 'Lucida Grande', Helvetica, Arial, sans-serif;
  color: #171719;
}
${GLYPH_PLACES.join(', ')} { font-family: 'kiv-icon'; }
.header .back::before { font-family: 'kiv-icon' !important; }
`;

export function writeKivTypography(): void {
  const element = document.getElementById('kiv-typography');
  if (element) element.textContent = kivTypographyStyles;
}

function interFace([subset, range]: [string, string]): string {
  return `
@font-face {
  font-family: 'Inter';
  src: url('${scriptFile(`inter-${subset}-variable.woff2`)}') format('woff2');
  font-weight: 100 900;
  font-style: normal;
  font-display: swap;
  unicode-range: ${range};
}`;
}
