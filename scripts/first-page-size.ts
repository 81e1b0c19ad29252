import { gzipSync } from 'node:zlib';
import type { Plugin, Rolldown } from 'vite';

/** What may be loaded until a signed-in employee's first page shows, in KB of gzipped code and style. */
export const FIRST_PAGE_BUDGET = 250;

/**
 * The road to that page in large pieces: what always travels together is one file, with all that it imports.
 * Each piece begins at these modules; a module that several pieces need belongs to the first of them.
 */
const PIECES = {
  boot: ['startup/main.ts', 'native/bridge.ts'],
  app: [
    'startup/client.ts',
    'design/legacy/Growl.ts',
    'frame/header/PageHeader.tsx',
    'frame/header/initAppHeader.tsx',
    'frame/header/initializeNavigation.tsx',
    'frame/menu/MenuStore.ts',
    'frame/menu/clicks.ts',
    'frame/menu/unread.ts',
    'media/registerMediaUploader.ts',
    'navigation/pages/RoutedPageHost.tsx',
    'navigation/rules/index.ts',
    'notifications/inboxSignals.ts',
  ],
  news: ['news/pages/NewsPage.tsx'],
  phone: ['frame/mobile/ClientSidebar.ts', 'frame/mobile/Toolbar.ts'],
  desktop: [
    'frame/breadcrumbs/initialize.tsx',
    'frame/desktop/FloatingMenuBar.tsx',
    'frame/header/UserSettingsDropdown.tsx',
    'frame/launchpad/HeaderEntry.tsx',
    'frame/quicklinks/DesktopQuicklinks.tsx',
    'notifications/inbox/NotificationCenterDropdown.tsx',
    'search/header/HeaderSearchSlot.tsx',
  ],
};

type Piece = keyof typeof PIECES;
type Device = 'desktop' | 'phone';

/** What each device loads of it. The journeys compare this with what a browser really loads. */
const ROADS: Array<[device: Device, pieces: Piece[]]> = [
  ['desktop', ['boot', 'app', 'news', 'desktop']],
  ['phone', ['boot', 'app', 'news', 'phone']],
];

const beginsAt = (modules: string[]) => (id: string) =>
  modules.some((module) => id.endsWith(`/src/${module}`));

/** The pieces for Vite's code splitting. */
export const firstPagePieces = Object.entries(PIECES).map(([name, modules], position) => ({
  name,
  test: beginsAt(modules),
  priority: 10 - position,
}));

/** The files that a browser loads until the first page shows, with their gzipped size in bytes. */
export type FirstPageFiles = Record<Device, Record<string, number>>;

export function firstPageFiles(bundle: Rolldown.OutputBundle): FirstPageFiles {
  const roads = ROADS.map(([device, pieces]) => {
    const isOnRoad = beginsAt(pieces.flatMap((piece) => PIECES[piece]));
    const files: Record<string, number> = {};
    const add = (name: string): void => {
      const chunk = bundle[name];
      if (name in files || chunk?.type !== 'chunk') return;
      for (const file of [name, ...stylesOf(chunk)]) files[file] = gzipSync(sourceOf(bundle[file])).length;
      chunk.imports.forEach(add);
    };
    for (const chunk of Object.values(bundle)) {
      if (chunk.type === 'chunk' && (chunk.isEntry || chunk.moduleIds.some(isOnRoad))) add(chunk.fileName);
    }
    return [device, files];
  });
  return Object.fromEntries(roads);
}

/** In KB, as the budget is. */
export const sizeOf = (files: Record<string, number>): number =>
  Object.values(files).reduce((sum, size) => sum + size, 0) / 1024;

/** Has the page ask for the app while it boots, and prints after a build how much is loaded for the first page. */
export function firstPageSize(): Plugin {
  let base = '/';
  return {
    name: 'first-page-size',
    apply: 'build',
    configResolved(config) {
      base = config.base;
    },
    transformIndexHtml: {
      order: 'post',
      handler: (_html, { bundle = {} }) =>
        Object.keys(bundle)
          .filter((name) => bundle[name]?.name === 'app')
          .map((name) => ({
            tag: 'link',
            attrs: { rel: 'modulepreload', crossorigin: true, href: base + name },
            injectTo: 'head',
          })),
    },
    writeBundle(_options, bundle) {
      const sizes = Object.entries(firstPageFiles(bundle)).map(
        ([device, files]) => `${sizeOf(files).toFixed(1)} KB (${device})`,
      );
      console.log(`First page: ${sizes.join(', ')} of ${FIRST_PAGE_BUDGET} KB (gzipped code and style)`);
    },
  };
}

function stylesOf(chunk: Rolldown.OutputChunk): string[] {
  const { viteMetadata } = chunk as { viteMetadata?: { importedCss?: Set<string> } };
  return [...(viteMetadata?.importedCss ?? [])];
}

function sourceOf(file?: Rolldown.OutputChunk | Rolldown.OutputAsset): string | Uint8Array {
  if (!file) return '';
  return file.type === 'chunk' ? file.code : file.source;
}
