import { colorPalette, designTokens } from '@/design/system/tokens';

const { black, white, grey, blue, green, purple, red, yellow } = colorPalette;

/** The sixth grey, a shade darker: that one can be read on white, but not on the quiet grounds and below a pointer. */
const QUIET_TEXT = '#6e6e75';

/** The named colours of the older views, in the tones of the design system. */
export const colors = {
  black: grey[900],
  blue: blue[600],
  green: green[600],
  grey: grey[600],
  greyLight: grey[100],
  orangeDark: yellow[600],
  red: red[600],
  redDark: red[700],

  text: grey[900],
  textPrimary: grey[900],
  textSecondary: grey[700],
  textTertiary: QUIET_TEXT,
  textPlaceholder: QUIET_TEXT,
  textGreyBase: QUIET_TEXT,
  textGreyLevel1: grey[700],
  textLight: white,

  backgroundBase: white,
  backgroundPrimary: white,
  backgroundSecondary: grey[50],
  backgroundTertiary: grey[100],
  backgroundField: grey[50],
  backgroundFieldLight: '#F8F8F9',
  backgroundLevel1: grey[50],
  backgroundLevel2: grey[100],
  backgroundLevel3: grey[200],
  backgroundLevel4: grey[500],
  overlay: designTokens.color.overlayDefault,

  borderSolid: grey[200],
  borderTranslucent: `${black}1A`,
  hairline: grey[100],

  buttonPrimary: blue[600],
  buttonPrimaryHover: blue[700],
  buttonNeutral: grey[700],
  buttonNeutralHover: grey[800],
  buttonSuccess: green[600],
  buttonSuccessHover: green[700],
  buttonCritical: red[600],
  buttonCriticalHover: red[700],

  fileTypes: {
    default: grey[600],
    pdf: red[600],
    doc: blue[600],
    xls: green[600],
    ppt: yellow[600],
    img: purple[600],
  },
};

export type LegacyColors = typeof colors;
