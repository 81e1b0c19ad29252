import componentStyles from 'hugerte/skins/ui/oxide/content.css?inline';
import carouselStyles from 'swiper/swiper-bundle.css?inline';
import { isKivTypography } from '@/auth/frameChecks';
import appStyles from '@/design/app.css?inline';
import { editorContentStyles } from '@/design/shared/content-styles';
import { kivTypographyStyles } from '@/design/shared/theme';
import warningStyles from '@/integrations/hr/warningEmptyState.css?inline';
import blockStyles from '@/pages/blocks/blocks.css?inline';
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
