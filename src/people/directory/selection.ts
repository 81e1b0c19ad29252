/** The values that people are narrowed to, by the slug of the profile field. */
export type DirectoryFilter = Record<string, string[]>;

export const countSelected = (selection: DirectoryFilter): number => Object.values(selection).flat().length;

export function toggleValue(selection: DirectoryFilter, slug: string, value: string): DirectoryFilter {
  const values = selection[slug] ?? [];
  const isSelected = values.includes(value);
  return { ...selection, [slug]: isSelected ? values.filter((each) => each !== value) : [...values, value] };
}

/** Empty lists are a choice as well: nobody is narrowed down to their own division again. */
export const withoutValues = (selection: DirectoryFilter): DirectoryFilter =>
  Object.fromEntries(Object.keys(selection).map((slug) => [slug, []]));

/** `(profile.department eq "Sales" or profile.department eq "IT") and (profile.location eq "Leeds")` */
export function buildFilterExpression(values: DirectoryFilter, prefix = ''): string {
  return Object.entries(values)
    .filter(([, list]) => list.length > 0)
    .map(([key, list]) => `(${list.map((value) => `${prefix}${key} eq ${quoted(value)}`).join(' or ')})`)
    .join(' and ');
}

const quoted = (value: string): string => `"${value.replace(/["\\]/g, '\\$&')}"`;

interface DirectoryAddress {
  term: string;
  selection: DirectoryFilter;
}

/** What a link to the directory asks for. Anybody may have written it: what makes no sense is missing. */
export function readAddress(search = ''): DirectoryAddress {
  const parameters = new URLSearchParams(search);
  const term = parsed(parameters.get('search'));
  const selection = parsed(parameters.get('filter'));
  const isRecord = typeof selection === 'object' && selection !== null;
  return {
    term: typeof term === 'string' ? term : '',
    selection: isRecord ? Object.fromEntries(Object.entries(selection).filter(isFilter)) : {},
  };
}

/** The filter is always there; an empty one brings the first choice of the directory back. */
export function writeAddress({ term, selection }: DirectoryAddress): string {
  const filter = `filter=${encodeURIComponent(JSON.stringify(selection))}`;
  return term ? `?${filter}&search=${encodeURIComponent(JSON.stringify(term))}` : `?${filter}`;
}

function parsed(text: string | null): unknown {
  try {
    return JSON.parse(text ?? '');
  } catch {
    return undefined;
  }
}

/** The platform reads the slug as a part of its filter language. */
function isFilter(entry: [slug: string, values: unknown]): entry is [string, string[]] {
  const [slug, values] = entry;
  return (
    /^[\w.-]+$/.test(slug) && Array.isArray(values) && values.every((value) => typeof value === 'string')
  );
}
