/*
 * Starts the component sheet: adds the styles, takes direction and brand colour from the address
 * and then renders the page.
 */
import { createRoot } from 'react-dom/client';
import { applyBrandColors } from '@/core/theme/colors';
import { injectIconFontStyles, kivTypographyStyles } from '@/design/shared/theme';
import { colorTokenStyles, designSystemStyles, semanticTokenStyles } from '@/design/system';
import { Page } from './Page';
import '@/core/utilities.css';
import '@/design/app.css';
import './page.css';
import './texts';

for (const sheet of [colorTokenStyles, semanticTokenStyles, designSystemStyles, kivTypographyStyles]) {
  document.head.append(Object.assign(document.createElement('style'), { textContent: sheet }));
}
injectIconFontStyles(document);

const parameters = new URLSearchParams(location.search);
// Both defaults here equal the first options of the switches in the header, which mark those as
// chosen when the address names none.
document.documentElement.dir = parameters.get('dir') ?? 'ltr';
applyBrandColors(parameters.get('brand') ?? '#1f6f8b');

const wrapper = document.getElementById('wrapper');
if (wrapper) createRoot(wrapper).render(<Page />);
