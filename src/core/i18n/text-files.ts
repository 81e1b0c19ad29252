import { App } from '../app';
import { we } from '../device';
import { fetchWithRetry } from '../fetch-retry';
import { fetchUntilThere, load } from '../on-demand';
import { uniqueArray } from '../util/lists';
import { CLIENT_DEFAULT_LOCALE, findClientLocale } from './languages';

/** Lets the texts come together with the client's code. Most people read the interface in their browser's language. */
export async function preloadTexts(): Promise<void> {
  const { bridge } = await load('bridge');
  const [locale] = localesToTry(findClientLocale(navigator.language.replace('-', '_')));
  for (const folder of getFolders()) {
    const link = document.createElement('link');
    link.rel = 'preload';
    link.as = 'fetch';
    link.crossOrigin = 'anonymous';
    link.href = bridge.getMutableStaticFilePath(`${folder}/ozu.${locale}.json`);
    document.head.append(link);
  }
}

interface TextFile {
  locale: string;
  texts: Record<string, string>;
}

/** The texts of the interface by their keys: the component's own, then those that all share. */
export async function fetchTexts(clientLocale: string): Promise<TextFile[]> {
  const files = getFolders().map((folder) => readTexts(folder, localesToTry(clientLocale)));
  return (await Promise.all(files)).filter((file) => file !== null);
}

const getFolders = () => [we.component === 'admin' ? 'admin/resources' : 'resources', 'shared/resources'];

/** Where a translation is still missing, people read the formal or the English texts rather than keys. */
function localesToTry(clientLocale: string): string[] {
  const isInformal =
    we.component === 'client' && clientLocale === 'de_DE' && App.getWhitelabelOption('useInformalLanguage');
  const locales = [isInformal ? 'de_DE_informal' : clientLocale, clientLocale, CLIENT_DEFAULT_LOCALE];
  return uniqueArray(locales);
}

/** The texts of the first locale that has a readable file; without any, the texts show as their keys. */
async function readTexts(folder: string, locales: string[]): Promise<TextFile | null> {
  const { bridge } = await load('bridge');
  for (const locale of locales) {
    const address = bridge.getMutableStaticFilePath(`${folder}/ozu.${locale}.json`);
    const read = async () => {
      const file = await fetchWithRetry(address);
      if (file.status >= 500) throw new Error(`No texts at ${address}`);
      return file.ok ? file.text() : '';
    };
    try {
      // Without a connection, or while the server is down, the start waits: nobody shall read another language, or keys,
      // until the next one. A native app has the files on the device.
      return { locale, texts: JSON.parse(await (App.isNative ? read() : fetchUntilThere(read))) };
    } catch {
      // A missing file, or the error page in its place.
    }
  }
  return null;
}
