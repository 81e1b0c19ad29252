/** `id` is what one types between colons. */
export interface EmojiRecord {
  id: string;
  name: string;
  value: string;
  categoryId: string;
  tags: string[];
}

export interface EmojiCategory {
  id: string;
  /** What stands for it in a small place; some have none. */
  iconEmoji?: string;
  emojis: EmojiRecord[];
}

/** In their order. The numbers are those of the groups in the data. */
const CATEGORIES: { id: string; iconEmoji?: string; groups: (number | null)[] }[] = [
  { id: 'people', iconEmoji: '😊', groups: [0, 1] },
  { id: 'animals-nature', iconEmoji: '🐻', groups: [3] },
  { id: 'food-drink', iconEmoji: '🍔', groups: [4] },
  { id: 'activities', iconEmoji: '⚽', groups: [6] },
  { id: 'travel-places', iconEmoji: '🚀', groups: [5] },
  { id: 'objects', iconEmoji: '💡', groups: [7] },
  { id: 'symbols', iconEmoji: '💙', groups: [8] },
  { id: 'flags', iconEmoji: '🏳️‍🌈', groups: [9] },
  { id: 'other', groups: [2, null] },
];

type Row = [id: string, value: string, group: number | null, tags: string];

let emojis: EmojiRecord[] = [];

/** Those that are there already. */
export const getEmojis = (): EmojiRecord[] => emojis;

/** The data weigh more than many a block: they come with the first editor that offers emojis. */
export async function loadEmojis(): Promise<EmojiRecord[]> {
  if (emojis.length > 0) return emojis;
  const { default: rows } = await import('./emojis.json');
  emojis = (rows as Row[]).map(([id, value, group, tags]) => ({
    id,
    name: nameOf(id),
    value,
    categoryId: CATEGORIES.find(({ groups }) => groups.includes(group))?.id ?? 'other',
    tags: tags.split(' ').filter(Boolean),
  }));
  return emojis;
}

function nameOf(id: string): string {
  const words = id.replaceAll('_', ' ');
  return words.charAt(0).toUpperCase() + words.slice(1);
}

export function categoriesOf(records: EmojiRecord[]): EmojiCategory[] {
  const byCategory = Map.groupBy(records, ({ categoryId }) => categoryId);
  return CATEGORIES.flatMap(({ id, iconEmoji }) => {
    const inCategory = byCategory.get(id);
    return inCategory ? [{ id, iconEmoji, emojis: inCategory }] : [];
  });
}

/** The name itself comes first, then names that begin with the text, then all that hold it somewhere. */
export function searchEmojis(query: string, records: EmojiRecord[]): EmojiRecord[] {
  const text = query.toLowerCase();
  const rank = ({ id }: EmojiRecord) => (id === text ? 0 : id.startsWith(text) ? 1 : 2);
  return records
    .filter(({ id, tags }) => id.includes(text) || tags.some((tag) => tag.includes(text)))
    .sort((a, b) => rank(a) - rank(b));
}

const USAGE_KEY = 'emoji-usage';

export function recordEmojiUse(id: string): void {
  const usage = readUsage();
  try {
    localStorage.setItem(USAGE_KEY, JSON.stringify({ ...usage, [id]: (usage[id] ?? 0) + 1 }));
  } catch {
    // A full storage only loses the count.
  }
}

export function getFrequentlyUsedEmojis(records: EmojiRecord[], limit: number): EmojiRecord[] {
  const byId = new Map(records.map((emoji) => [emoji.id, emoji]));
  return Object.entries(readUsage())
    .sort(([, a], [, b]) => b - a)
    .flatMap(([id]) => byId.get(id) ?? [])
    .slice(0, limit);
}

function readUsage(): Record<string, number> {
  try {
    const usage: unknown = JSON.parse(localStorage.getItem(USAGE_KEY) ?? '{}');
    return usage && typeof usage === 'object' ? (usage as Record<string, number>) : {};
  } catch {
    return {};
  }
}
