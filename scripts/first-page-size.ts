import { gzipSync } from 'node:zlib';
import type { Plugin, Rolldown } from 'vite';

/** What may be loaded until a signed-in employee's first page shows, in KB of gzipped code and style. */
export const FIRST_PAGE_BUDGET = 250;

/**
 * The road to that page in large pieces: what always travels together is one file, with all that it imports.
 * Each piece begins at these modules; a module that several pieces need belongs to the first of them.
 */
const PIECES = {
  boot: ['startup/main.ts'],
  client: [
    'startup/client.ts',
    'startup/pages.ts',
    'design/legacy/Growl.ts',
    'frame/header/initAppHeader.tsx',
    'frame/header/initializeNavigation.tsx',
    'frame/menu/MenuStore.ts',
    'frame/menu/clicks.ts',
    'frame/menu/unread.ts',
    'navigation/pages/RoutedPageHost.tsx',
    'navigation/rules/index.ts',
  ],
  news: ['news/pages/NewsPage.tsx'],
  phone: ['frame/mobile/ClientSidebar.ts', 'frame/mobile/Toolbar.ts'],
  desktop: [
    'frame/breadcrumbs/initialize.tsx',
    'frame/desktop/FloatingMenuBar.tsx',
    'frame/header/UserSettingsDropdown.tsx',
    'frame/launchpad/HeaderEntry.tsx',
    'frame/quicklinks/DesktopQuicklinks.tsx',
  ],
};

type Piece = keyof typeof PIECES;
type Bundle = Rolldown.OutputBundle;

/** What each device loads of it. */
const ROADS: Record<'desktop' | 'phone', Piece[]> = {
  desktop: ['boot', 'client', 'news', 'desktop'],
  phone: ['boot', 'client', 'news', 'phone'],
};

const beginsAt = (modules: string[]) => (id: string) =>
  modules.some((module) => id.endsWith(`/src/${module}`));

/** The pieces for Vite's code splitting. */
export const firstPagePieces = Object.entries(PIECES).map(([name, modules], position) => ({
  name,
  test: beginsAt(modules),
  priority: 10 - position,
}));

/** The files that a browser loads on each road, with their gzipped size. */
export function firstPageFiles(bundle: Bundle, device: keyof typeof ROADS): Map<string, number> {
  const files = new Map<string, number>();
  const add = (name: string): void => {
    const chunk = bundle[name];
    if (files.has(name) || chunk?.type !== 'chunk') return;
    files.set(name, gzipSync(chunk.code).length);
    for (const style of stylesOf(chunk)) files.set(style, sizeOf(bundle[style]));
    chunk.imports.forEach(add);
  };
  const beginnings = ROADS[device].flatMap((piece) => PIECES[piece]);
  for (const chunk of Object.values(bundle)) {
    if (chunk.type === 'chunk' && chunk.moduleIds.some(beginsAt(beginnings))) add(chunk.fileName);
  }
  return files;
}

/** Prints after a build how much a browser loads until the first page shows. */
export function firstPageSize(): Plugin {
  return {
    name: 'first-page-size',
    apply: 'build',
    writeBundle(_options, bundle) {
      const sizes = Object.keys(ROADS).map((device) => {
        const sum = [...firstPageFiles(bundle, device as keyof typeof ROADS).values()].reduce(
          (a, b) => a + b,
        );
        return `${Math.round(sum / 1024)} KB (${device})`;
      });
      console.log(`First page: ${sizes.join(', ')} of ${FIRST_PAGE_BUDGET} KB gzipped code and style`);
    },
  };
}

function stylesOf(chunk: Rolldown.OutputChunk): string[] {
  const { viteMetadata } = chunk as { viteMetadata?: { importedCss?: Set<string> } };
  return [...(viteMetadata?.importedCss ?? [])];
}

const sizeOf = (file?: Rolldown.OutputChunk | Rolldown.OutputAsset): number =>
  file?.type === 'asset' ? gzipSync(file.source).length : 0;
