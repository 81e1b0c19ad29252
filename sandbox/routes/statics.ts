/*
 * Answers with the configuration and build data that the client loads at its start, and with the
 * script of one custom element. The configuration mixes fixed values with the tenant's branch and
 * the address of the request.
 */
import { router } from '../state';
import { PUBLIC_TOKEN } from '../tenant/branch';

/** The tenant's two files; a real tenant has them as static files beside the page. */
export const statics = router();

statics.get('/app.json', (c) => {
  // Taken from the request, so the addresses in the answer fit whichever host and port the client
  // used.
  const { origin } = new URL(c.req.url);
  const { branch } = c.get('visit').tenant;
  // Two parts of config are picked out below, so a new branch setting does not reach this answer
  // by itself.
  const { name, slug, colors, config } = branch;
  return c.json({
    appSlug: 'halvern',
    appName: 'Halvern',
    distributionType: 'web',
    branchSlug: slug,
    immutableStaticsUrl: '',
    options: { embeddedVideoHosts: ['films.training.example'] },
    publicArea: { apiToken: PUBLIC_TOKEN },
    system: {
      baseURL: origin,
      type: 'test',
      region: 'de',
      systemSlug: 'local',
      webURLs: { default: origin, production: origin },
    },
    branchSnapshot: {
      id: branch.id,
      name,
      slug,
      colors,
      config: { flags: config.flags, whitelabelConfig: config.whitelabelConfig },
    },
  });
});

statics.get('/build.json', (c) =>
  c.json({
    version: '1.0.0',
    buildNumber: '1',
    extendedNativeVersion: '',
    rev: 'sandbox',
    allowGeolocationAccess: false,
  }),
);

/** An element that the platform serves on its own. */
statics.get('/widgets/alignment-survey/alignment-survey.mjs', (c) => {
  // Browsers run a module script only if it comes with a JavaScript type.
  c.header('Content-Type', 'text/javascript');
  // The language is read once, when the element enters the page: "de_DE" gives German, anything
  // else or no locale gives English.
  return c.body(`customElements.define('alignment-survey', class extends HTMLElement {
  connectedCallback() {
    const german = this.dataset.locale?.startsWith('de');
    this.textContent = german ? 'Hilft Ihnen dieser Beitrag bei der Arbeit?' : 'Does this post help you in your work?';
  }
});`);
});
