import componentStyles from 'hugerte/skins/ui/oxide/content.css?inline';
import carouselStyles from 'swiper/swiper-bundle.css?inline';
import { isKivGlobalReskin, isKivTypography } from '@/auth/frameChecks';
import appStyles from '@/design/app.css?inline';
import { editorContentStyles } from '@/design/shared/content-styles';
import { injectIconFontStyles, kivTypographyStyles } from '@/design/shared/theme';
import warningStyles from '@/integrations/hr/warningEmptyState.css?inline';
import blockStyles from '@/pages/blocks/blocks.css?inline';
import { kivWidgetsCss } from '@/pages/blocks/reskinWidgets';
import { olderWidgetStyles } from '@/pages/legacy-widgets/frameStyles';
import frameStyles from './frame.css?inline';
import pluginStyles from './plugins/frame.css?inline';

/** The colours of the branch stand in sheets of their own. */
const COLOURS = ['brand-colors', 'theme-colors', 'theme-styles'];

/** A browser that joins two blocks notes down which font the page itself has, wherever that is said of the body. */
const BODY_FONT = /\bbody\s*\{\s*font-family:[^}]*\}/;

/** The sheets of the frame in which one writes. How texts look comes from where they are read. */
export const contentStyle = (): string =>
  [
    componentStyles.replace(BODY_FONT, ''),
    isKivTypography() ? kivTypographyStyles : '',
    editorContentStyles,
    appStyles,
    blockStyles,
    carouselStyles,
    warningStyles,
    ...COLOURS.map((id) => document.getElementById(id)?.textContent),
    frameStyles,
    olderWidgetStyles,
    pluginStyles,
  ].join('\n');

/** The renewed look, by the ids of its sheets. */
const RESKIN_SHEETS = {
  'kiv-typography': kivTypographyStyles,
  'kiv-global-widgets': kivWidgetsCss,
  'kiv-richtext': 'body.mce-content-body { font-size: 16px; line-height: 1.6; }',
};

/** The sheets behind those, which have elements of their own. */
export function addNamedSheets(page: Document): void {
  injectIconFontStyles(page);
  if (!isKivGlobalReskin()) return;
  for (const [id, styles] of Object.entries(RESKIN_SHEETS)) {
    const element = page.createElement('style');
    element.id = id;
    element.textContent = styles;
    page.head.append(element);
  }
}
