/** Texts of one language, in groups of any depth; the path of a text is its key: 'header.back'. */
interface TextTree {
  [name: string]: string | TextTree;
}
export type TextValues = Record<string, string | number>;

/** One file a language, as `import.meta.glob('./texts/*.json', { import: 'default' })` lists them. */
type TextFiles = Record<string, () => Promise<unknown>>;

interface LoadedTexts {
  entries: Map<string, string>;
  plurals: Intl.PluralRules;
}

const PLACEHOLDER = /\{\{\s*([\w-]+)\s*\}\}/g;

/**
 * The texts of a part of the app that brings its own: `bundle.get('usage.places', { count: 2 })`. A placeholder
 * such as `{{count}}` takes the value of that name. A text with plural forms stands under `places_one`,
 * `places_other` and so on; `count` chooses among them.
 */
export class TextBundle {
  readonly #files: TextFiles;
  readonly #languages: () => string[];
  #loaded: LoadedTexts[] = [];
  #loading: Promise<void> | undefined;

  /** `languages` names the files to look into, best first: ['fr_CA', 'fr', 'en']. Some may have none. */
  constructor(files: TextFiles, languages: () => string[]) {
    this.#files = Object.fromEntries(Object.entries(files).map(([path, load]) => [codeOf(path), load]));
    this.#languages = languages;
  }

  /** Afterwards `get` has its texts. After a lost connection the next call fetches what is missing. */
  load(): Promise<void> {
    this.#loading ??= this.#loadAll();
    return this.#loading;
  }

  /** Of the language that most texts are in, for dates beside them. */
  get locale(): string {
    return this.#loaded[0]?.plurals.resolvedOptions().locale ?? 'en-US';
  }

  /** The text of a key in the first language that has it, or the key itself. */
  get(key: string, values: TextValues = {}): string {
    for (const { entries, plurals } of this.#loaded) {
      const form = 'count' in values ? `${key}_${plurals.select(Number(values.count))}` : key;
      const text = entries.get(form) ?? entries.get(`${key}_other`) ?? entries.get(key);
      if (text !== undefined) return fill(text, values);
    }
    return key;
  }

  async #loadAll(): Promise<void> {
    const codes = new Set(this.#languages().map((language) => language.replace('-', '_')));
    const found = [...codes].filter((code) => Object.hasOwn(this.#files, code));
    const results = await Promise.allSettled(found.map((code) => this.#files[code]?.()));
    this.#loaded = results.flatMap((result, index) => {
      if (result.status === 'rejected') {
        console.error(result.reason);
        this.#loading = undefined;
        return [];
      }
      const entries = new Map(textsOf(result.value as TextTree));
      return [{ entries, plurals: new Intl.PluralRules(localeOf(found[index] ?? '')) }];
    });
  }
}

/** './texts/translations.fr-CA.json' holds the language "fr_CA". */
const codeOf = (path: string): string => (/([\w-]+)\.json$/.exec(path)?.[1] ?? path).replace('-', '_');

/** "de_DE_informal" counts like "de-DE". */
const localeOf = (code: string): string => code.split('_').slice(0, 2).join('-');

function textsOf(tree: TextTree, prefix = ''): [string, string][] {
  return Object.entries(tree).flatMap(([name, value]): [string, string][] =>
    typeof value === 'string' ? [[prefix + name, value]] : textsOf(value, `${prefix}${name}.`),
  );
}

const fill = (text: string, values: TextValues): string =>
  text.replace(PLACEHOLDER, (placeholder, name: string) =>
    Object.hasOwn(values, name) ? String(values[name]) : placeholder,
  );
