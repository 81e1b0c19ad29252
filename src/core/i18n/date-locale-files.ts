/*
 * Fetches the date-fns data of one locale on demand, through a lazy glob that maps each path to
 * its own import.
 */
import type { Locale } from 'date-fns';

const FOLDER = '/node_modules/date-fns/locale';
/**
 * Vite reads these patterns at build time and needs literals, so the folder is repeated here and
 * must stay equal to FOLDER.
 */
const files = import.meta.glob<{ default: Locale }>([
  '/node_modules/date-fns/locale/*.js',
  '!/node_modules/date-fns/locale/{cdn,cdn.min,types}.js',
]);

/** Answers nothing for a name without data. */
export async function loadByName(name: string): Promise<Locale | undefined> {
  return (await files[`${FOLDER}/${name}.js`]?.())?.default;
}
