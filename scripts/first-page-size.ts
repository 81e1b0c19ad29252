import { gzipSync } from 'node:zlib';
import type { Plugin, Rolldown } from 'vite';

/** What may be loaded until a signed-in employee's first page shows, in KB of gzipped code and style. */
export const FIRST_PAGE_BUDGET = 250;

/**
 * The road to that page in large pieces: what always travels together is one file, with all that it imports.
 * Each piece begins at these modules; a module that several pieces need belongs to the first of them.
 */
const PIECES = {
  // With it comes the style sheet of the whole first page.
  boot: ['startup/main.ts', 'native/bridge.ts', 'navigation/navigation.css', 'news/pages/feed.css'],
  // Asks who is there, for texts and the menu, while the larger part of the code is on its way.
  session: ['startup/client.ts', 'frame/menu/MenuStore.ts', 'news/pages/feedType.ts'],
  app: [
    'startup/initialize.ts',
    'design/legacy/Growl.ts',
    'frame/header/PageHeader.tsx',
    'frame/header/initAppHeader.tsx',
    'frame/header/initializeNavigation.tsx',
    'frame/menu/clicks.ts',
    'frame/menu/unread.ts',
    'navigation/pages/RoutedPageHost.tsx',
    'navigation/rules/index.ts',
    'notifications/inboxSignals.ts',
    // The desktop's frame has these, too, which phones would load with them.
    'auth/signOut.ts',
    'core/react/useOnNavigate.ts',
    'core/ui/moveByArrows.ts',
    'design/system/icons/icon.tsx',
    // What belongs to a post needs these two, and shall not load the frame of the other device with them.
    'design/system/icons/marks.tsx',
    'navigation/openWhileHere.ts',
    'frame/quicklinks/QuicklinkAnchor.tsx',
    'search/state/query.ts',
    // So has the sign-in, which would load the news with it.
    'core/react/useMissing.ts',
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

/**
 * What the heavier surfaces begin with, and how much they may load on top of the first page and of the surface that
 * they open in, in KB as above.
 */
const SURFACES = {
  page: { budget: 50, modules: ['pages/content-page/ContentPage.tsx', 'pages/blocks/registry.ts'] },
  post: { budget: 115, modules: ['news/detail/PostDetailPage.tsx', 'interactions/comments/CommentItem.tsx'] },
  profile: { budget: 135, modules: ['people/profile/ProfilePage.tsx'] },
  search: { budget: 85, modules: ['search/results/SearchResultsPage.tsx'] },
  chat: { budget: 110, modules: ['chat/ChatPage.tsx'] },
  library: { budget: 110, modules: ['media/my-files/MyFilesOverlay.tsx'] },
  editor: {
    budget: 620,
    modules: ['editor/posts/Editor.ts', 'editor/richtext/component.ts', 'editor/richtext/plugins/all.ts'],
  },
  designer: { budget: 200, modules: ['editor/designer/Designer.tsx'] },
};

type Piece = keyof typeof PIECES;
type Device = 'desktop' | 'phone';

/** What each device loads of it. The journeys compare this with what a browser really loads. */
const ROADS: Array<[device: Device, pieces: Piece[]]> = [
  ['desktop', ['boot', 'session', 'app', 'news', 'desktop']],
  ['phone', ['boot', 'session', 'app', 'news', 'phone']],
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
    const modules = pieces.flatMap((piece) => PIECES[piece]);
    return [device, filesOf(bundle, modules)];
  });
  return Object.fromEntries(roads);
}

/** What a surface loads on top, and what it may, in KB. */
export interface SurfaceSize {
  name: string;
  size: number;
  budget: number;
}

export function surfaceSizes(bundle: Rolldown.OutputBundle): SurfaceSize[] {
  const known = Object.assign({}, ...Object.values(firstPageFiles(bundle)));
  return Object.entries(SURFACES).map(([name, { budget, modules }]) => {
    const files = Object.entries(filesOf(bundle, modules)).filter(([file]) => !(file in known));
    return { name, budget, size: sizeOf(Object.fromEntries(files)) };
  });
}

/** The files that hold the page's own start and these modules, with all that they import. */
function filesOf(bundle: Rolldown.OutputBundle, modules: string[]): Record<string, number> {
  const isWanted = beginsAt(modules);
  const files: Record<string, number> = {};
  const add = (name: string): void => {
    const chunk = bundle[name];
    if (name in files || chunk?.type !== 'chunk') return;
    for (const file of [name, ...stylesOf(chunk)]) files[file] = gzipSync(sourceOf(bundle[file])).length;
    chunk.imports.forEach(add);
  };
  for (const chunk of Object.values(bundle)) {
    if (chunk.type === 'chunk' && (chunk.isEntry || chunk.moduleIds.some(isWanted))) add(chunk.fileName);
  }
  return files;
}

/** In KB, as the budget is. */
export const sizeOf = (files: Record<string, number>): number =>
  Object.values(files).reduce((sum, size) => sum + size, 0) / 1024;

/**
 * Has the page ask early for the code of the start, and prints after a build what the surfaces load. The style sheet
 * comes early, too, but only the start (`startup/main`) waits for it: the page shows at once that it is coming.
 */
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
      handler: (html, { bundle = {} }) => ({
        html: html.replace('rel="stylesheet"', 'rel="preload" as="style"'),
        tags: Object.keys(bundle)
          .filter((name) => bundle[name]?.name === 'session')
          .map((name) => ({
            tag: 'link',
            attrs: { rel: 'modulepreload', crossorigin: true, href: base + name },
            injectTo: 'head',
          })),
      }),
    },
    writeBundle(_options, bundle) {
      const sizes = Object.entries(firstPageFiles(bundle)).map(
        ([device, files]) => `${sizeOf(files).toFixed(1)} KB (${device})`,
      );
      console.log(`First page: ${sizes.join(', ')} of ${FIRST_PAGE_BUDGET} KB (gzipped code and style)`);
      const more = surfaceSizes(bundle).map(
        ({ name, size, budget }) => `${name} ${Math.round(size)} of ${budget}`,
      );
      console.log(`On top of it: ${more.join(', ')}`);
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
