import { FIRST_SHEET, withTokens } from './firstStyles';
import choices from './styles/choices.css?inline';
import choosers from './styles/choosers.css?inline';
import containers from './styles/containers.css?inline';
import fields from './styles/fields.css?inline';
import layers from './styles/layers.css?inline';
import tabs from './styles/tabs.css?inline';
import upload from './styles/upload.css?inline';

export const moreStyles = withTokens(
  [containers, layers, fields, choices, tabs, choosers, upload].join('\n'),
);

// Comes with the first component that needs it, behind the first sheet and before the app's own rules.
const sheet = document.createElement('style');
sheet.textContent = moreStyles;
document.getElementById(FIRST_SHEET)?.after(sheet);
