/*
 * Gathers the page groups and two single pages into one table, keyed by page name.
 */
import { benefitPages } from './benefits';
import { blocksPage } from './blocks';
import { designedPages } from './designed';
import { olderWidgetsPage } from './olderWidgets';
import { peoplePages } from './people';
import { servicePages } from './service';
import type { PageTexts } from './text';
import { workPages } from './work';

/**
 * Should two groups share a name, the later spread replaces the earlier text without a warning.
 */
export const PAGES: PageTexts = {
  ...workPages,
  ...servicePages,
  ...peoplePages,
  ...benefitPages,
  ...designedPages,
  'Brand and templates': blocksPage,
  'Sports club': olderWidgetsPage,
};
