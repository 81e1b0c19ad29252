import type { LinkDescription } from '@/api/links';
import type { Installation } from '@/auth/session/types';
import { i18n } from '@/core/i18n';
import type { PageConfig } from '@/navigation/types';

/** One language of a page. */
export interface PageLocalization {
  /** HTML. */
  content?: string;
  /** Set on languages that the reader has had translated. */
  translated?: boolean;
}

/** The place of a page. Pages of the rich-text editor have their text here. */
export interface PageInstallation extends Installation {
  contents?: Record<string, PageLocalization>;
  config?: PageConfig & { showAdminActions?: boolean };
  spaceID?: string;
  /** "translate" or "original", as the platform offers them. */
  links?: Record<string, LinkDescription>;
}

/** The page itself. Pages of the content designer have their text here. */
export interface PageRecord {
  contentType?: string;
  contents?: Record<string, PageLocalization>;
  updatedAt?: string;
}

export const isContentDocument = (page?: PageRecord): boolean => page?.contentType === 'CONTENT_DOCUMENT';

/** The HTML in the language to show. */
export const getShownText = (contents: PageRecord['contents']): string =>
  i18n.getContent(contents)?.content ?? '';
