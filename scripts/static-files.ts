import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Plugin } from 'vite';

const FOLDERS = ['resources', 'shared/resources'];

/** Puts the texts beside the built page, where the client asks for them. */
export function textFiles(): Plugin {
  return {
    name: 'text-files',
    apply: 'build',
    generateBundle() {
      for (const folder of FOLDERS.filter((name) => existsSync(name))) {
        for (const file of readdirSync(folder).filter((name) => name.endsWith('.json'))) {
          const texts = JSON.parse(readFileSync(join(folder, file), 'utf8'));
          this.emitFile({ type: 'asset', fileName: `${folder}/${file}`, source: JSON.stringify(texts) });
        }
      }
    },
  };
}
