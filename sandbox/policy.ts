/** This server under another name: for browsers it is the site of somebody else. */
const ELSEWHERE = 'elsewhere.localhost';

export function elsewhere(path: string, origin: string): string {
  const url = new URL(path, origin);
  if (url.origin === origin) url.hostname = ELSEWHERE;
  return url.href;
}

/** What the page may load and run, as a platform sends it with the page. */
const POLICY = {
  'default-src': ["'self'"],
  // The players of the public film services begin with a script of theirs.
  'script-src': [
    "'self'",
    'https://www.youtube.com/iframe_api',
    'https://www.youtube.com/s/player/',
    'https://player.vimeo.com/api/player.js',
  ],
  // The client writes styles into the page, as do editors.
  'style-src': ["'self'", "'unsafe-inline'"],
  // Pictures, films, files and whole pages of other sites stand in the texts.
  'img-src': ["'self'", 'https:', 'data:', 'blob:'],
  'media-src': ["'self'", 'https:', 'data:', 'blob:'],
  // What was just recorded is read to draw how it sounds.
  'connect-src': ["'self'", 'https:', 'blob:'],
  'frame-src': ["'self'", 'https:', `http://${ELSEWHERE}:*`],
  'object-src': ["'none'"],
  'base-uri': ["'self'"],
  'form-action': ["'self'"],
  // The same server under its other name is the site of somebody else.
  'frame-ancestors': ["'self'", 'http://localhost:*'],
};

const write = (rules: Record<string, string[]>): string =>
  Object.entries(rules)
    .map(([kind, sources]) => [kind, ...sources].join(' '))
    .join('; ');

export const policy = write(POLICY);

/** Hot reload begins with a script within the page. */
export const developmentPolicy = write({
  ...POLICY,
  'script-src': [...POLICY['script-src'], "'unsafe-inline'"],
});
