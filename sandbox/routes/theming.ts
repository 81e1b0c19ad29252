/*
 * Answers with one fixed theme, into which the logo of the tenant's branch is put. The Accept
 * header has to name a kind of device, but the theme is the same for all three.
 */
import { refuse, router } from '../state';

/** The look of the company for one kind of device, for the flag BRANDING_APPINTRANET. */
export const theming = router();

const THEME_TYPE = /^application\/vnd\.corvantel\.theming\.theme\.(desktop|mobile|email)\+json$/;

theming.get('/api/theming/discover', (c) => {
  if (!THEME_TYPE.test(c.req.header('Accept') ?? '')) return refuse(c, 400, 'InvalidParameterException');
  const { image } = c.get('visit').tenant.branch;
  // Colours are given by an id from customColors or directly: "pine" stands for #073f39, while
  // textColor is a plain value. Renaming an id means changing its uses too.
  return c.json({
    components: {
      navigation: {
        backgroundColor: 'pine',
        accentColor: 'pine',
        textColor: '#ffffff',
        mainPageTitle: 'Halvern',
      },
      menuBar: { backgroundColor: 'sand', textAndIconColor: 'pine' },
      bottomBar: { activeItemsColor: 'pine' },
    },
    customColors: [
      { id: 'pine', color: '#073f39' },
      { id: 'sand', color: '#f3ece0' },
    ],
    brandPalette: {},
    interfaceColor: 'pine',
    logo: image,
    backgroundImage: null,
  });
});
