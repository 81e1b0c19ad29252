/** "/:v:/r/": what a shared address puts before the path of the file. */
const SHARING_PREFIX = /^\/:[a-z]:?\/[a-z]\//i;
const MOST_HITS = 20;

/** The body of a search for films. The service takes this form, which is no JSON. */
export function prepareSearchRequest(text: string): string {
  // One inside the text would end the quoted part of the query.
  const words = text.replaceAll('"', '');
  const queryString = `isContainer:false AND (${prepareSearchQuery(words)} OR "${words}") FileType:mp4* FileType:mov*`;
  const request = { entityTypes: ['driveItem'], query: { queryString }, size: MOST_HITS };
  return `{'requests': [${JSON.stringify(request)}]}`;
}

/** A name is looked for in names and titles, a pasted address among the paths. */
export function prepareSearchQuery(text: string): string {
  try {
    if (text.startsWith('https://')) {
      const address = decodeURI(text);
      const path = getRelativePathFromFileUrl(address);
      const field = /\.[^./]+$/.test(path) ? 'documentlink' : 'path';
      return `${field}:"${new URL(address).origin}${path}"`;
    }
  } catch {
    // Not an address after all.
  }
  return `filename:"${text}" OR title:"${text}"`;
}

export function getRelativePathFromFileUrl(address: string): string {
  const { pathname, searchParams } = new URL(address);
  const id = searchParams.get('id');
  if (pathname.endsWith('.aspx') && id) return id;
  return decodeURIComponent(pathname).replace(SHARING_PREFIX, '/');
}

/** The folder of a film, as it is written below its name. */
export function generateDescription(webUrl: string): string | undefined {
  try {
    const path = /\.com(.*)\//s.exec(decodeURI(webUrl))?.[1];
    return path?.replace('/Forms', '');
  } catch {
    return undefined;
  }
}
