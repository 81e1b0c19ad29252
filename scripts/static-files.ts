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

/** Where the client reads what it is made of. */
const DEPENDENCIES = 'dependencies.json';

interface Licence {
  name: string;
  identifier?: string;
  text?: string;
}

interface Dependency {
  name: string;
  licenseText: string;
}

const font = (): Dependency => ({
  name: 'Inter',
  licenseText: readFileSync('public/js/inter-license.txt', 'utf8'),
});

/** Writes the licences of everything that the build contains. While developing, the font stands for all. */
export function licenceFile(): Plugin {
  return {
    name: 'licence-file',
    config: () => ({ build: { license: { fileName: DEPENDENCIES } } }),
    configureServer({ middlewares }) {
      middlewares.use(`/${DEPENDENCIES}`, (_request, reply) => reply.end(JSON.stringify([font()])));
    },
    generateBundle: {
      order: 'post',
      handler(_options, bundle) {
        const file = bundle[DEPENDENCIES];
        if (file?.type !== 'asset') return;
        file.source = JSON.stringify(listDependencies(JSON.parse(String(file.source))));
      },
    },
  };
}

/** Several versions of a package share an entry: the client tells the entries apart by their names. */
function listDependencies(licences: Licence[]): Dependency[] {
  const texts = new Map<string, Set<string>>();
  for (const { name, text, identifier = '' } of licences) {
    texts.set(name, (texts.get(name) ?? new Set()).add(text ?? identifier));
  }
  const packages = [...texts].map(([name, each]) => ({ name, licenseText: [...each].join('\n\n') }));
  return [...packages, font()].sort((a, b) => a.name.localeCompare(b.name));
}
