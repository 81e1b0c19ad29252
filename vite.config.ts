import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';
import manifest from './package.json' with { type: 'json' };
import { sandbox } from './sandbox/plugin.ts';
import { firstPagePieces, firstPageSize } from './scripts/first-page-size.ts';
import { licenceFile, textFiles } from './scripts/static-files.ts';

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url));

/** Styled components write vendor prefixes only when they are asked to, which nobody does here. */
const noPrefixes = (): Plugin => ({
  name: 'no-prefixes',
  apply: 'build',
  load: {
    filter: { id: /styled-components\/node_modules\/stylis\/src\/Prefixer\.js$/ },
    handler: () => 'export const prefix = () => "";',
  },
});

export default defineConfig({
  plugins: [react(), sandbox(), textFiles(), licenceFile(), noPrefixes(), firstPageSize()],
  resolve: { alias: { '@': folder('./src'), '@sandbox': folder('./sandbox') } },
  // Known from the start: a library found later would reload the page, and a running test with it.
  optimizeDeps: {
    include: [
      // The editor's framework has only parts.
      ...Object.keys(manifest.dependencies).filter((name) => !['@tiptap/pm', 'pdfjs-dist'].includes(name)),
      ...['model', 'state', 'transform', 'view'].map((part) => `@tiptap/pm/${part}`),
      // Its parts are files of their own.
      ...['models/dom', 'themes/silver', 'icons/default'].map((part) => `hugerte/${part}`),
      ...['autolink', 'autoresize', 'directionality', 'help', 'lists', 'table', 'visualblocks'].map(
        (name) => `hugerte/plugins/${name}`,
      ),
      'gpt-tokenizer/encoding/r50k_base',
      'lottie-web/build/player/lottie_light',
      'pdfjs-dist/legacy/build/pdf.mjs',
      'react-dom/client',
      'react-select/async',
      'react-select/base',
      'swiper/modules',
      'swiper/react',
    ],
  },
  // Development servers on different ports do not disturb each other.
  cacheDir: process.env.PORT ? `node_modules/.vite/port-${process.env.PORT}` : undefined,
  // Takes comments and blanks out of the styles of components, and adds nothing to them.
  oxc: { plugins: { styledComponents: { displayName: false, fileName: false, ssr: false } } },
  css: {
    postcss: {
      plugins: [
        {
          // The text editor's styles also draw trees, which nobody shows here. Their ":has()" would renew the styles of
          // every icon on the page with each element that comes or goes.
          postcssPlugin: 'no-trees',
          Rule: (rule) => {
            if (rule.selector.startsWith('.tox .tox-tree ')) rule.remove();
          },
        },
      ],
    },
    lightningcss: {
      // ":dir()" stays as it is (`Features.DirSelector`): else a list of languages would stand for it, and a text that
      // runs the other way than the interface would get the wrong arrows.
      exclude: 4,
    },
  },
  build: {
    target: 'es2022',
    chunkSizeWarningLimit: 1500,
    reportCompressedSize: false,
    // Safari never asks again for code that it could not preload, such as on a poor line. Each piece brings few others.
    modulePreload: {
      resolveDependencies: (_, files, { hostType }) =>
        hostType === 'html' ? files : files.filter((file) => file.endsWith('.css')),
    },
    // These folders only define components: whoever needs one does not load them all.
    rolldownOptions: {
      treeshake: {
        moduleSideEffects: (id) => !/\/src\/design\/(system\/(?!moreStyles)|shared\/avatars)/.test(id),
      },
      output: {
        // Each file more has its name on the first page: what texts and their blocks need is one file each.
        codeSplitting: {
          groups: [
            ...firstPagePieces,
            // Whoever needs a sign needs no texts.
            {
              name: 'icons',
              test: /\/src\/(design\/system|media)\/icons\/(files|general|glyphs|FileTypeIcon)\.tsx?/,
              priority: 2,
            },
            {
              name: 'texts',
              test: /\/src\/(pages\/blocks\/registry|news\/richtext\/index)\.ts/,
              priority: 1,
            },
            // A search fills in the names of the reader, too, and draws no blocks.
            { name: 'personalization', test: /\/src\/pages\/personalization\.ts/, priority: 1 },
            { name: 'blocks', test: /\/src\/pages\/blocks\/BlockView\.tsx/, priority: 0 },
          ],
        },
        // The first page's code lists all files that it may load later. Their names alone would take two kilobytes.
        chunkFileNames: ({ name }) =>
          firstPagePieces.some((piece) => piece.name === name)
            ? 'assets/[name]-[hash].js'
            : 'assets/[hash].js',
        assetFileNames: 'assets/[hash][extname]',
      },
      // The tables of code on demand also name what the first page has anyway.
      checks: { ineffectiveDynamicImport: false },
    },
  },
  server: { host: true, watch: { ignored: ['**/.cache/**', '**/dist/**'] } },
});
