import { gzipSync } from 'node:zlib';
import type { Plugin, Rolldown } from 'vite';

/** What may be loaded until a signed-in employee's first page shows, in KB of gzipped code and style. */
export const FIRST_PAGE_BUDGET = 250;

/**
 * Modules that every start loads with `import()` on its way to the first page. The journeys compare this list
 * with what a browser really loads.
 */
const LOADED_AT_START: RegExp[] = [];

/** Prints after a build how much a browser loads until the first page shows. */
export function firstPageSize(): Plugin {
  return {
    name: 'first-page-size',
    apply: 'build',
    writeBundle(_options, bundle) {
      const files = new Set<string>();
      const add = (fileName: string): void => {
        const chunk = bundle[fileName];
        if (files.has(fileName) || chunk?.type !== 'chunk') return;
        files.add(fileName);
        for (const style of stylesOf(chunk)) files.add(style);
        chunk.imports.forEach(add);
      };
      for (const chunk of Object.values(bundle)) {
        if (chunk.type !== 'chunk') continue;
        if (chunk.isEntry || LOADED_AT_START.some((pattern) => pattern.test(chunk.facadeModuleId ?? ''))) {
          add(chunk.fileName);
        }
      }
      const size = [...files].reduce((sum, name) => sum + gzipSync(sourceOf(bundle[name])).length, 0);
      console.log(
        `First page: ${Math.round(size / 1024)} KB of ${FIRST_PAGE_BUDGET} KB (gzipped code and style)`,
      );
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
