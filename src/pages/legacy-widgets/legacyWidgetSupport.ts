import { AuthMgr } from '@/auth/session/AuthMgr';
import type { MenuNode } from '@/auth/session/types';
import { i18n, type Localized } from '@/core/i18n';
import { reach } from '@/core/registry';
import { plainText } from '@/core/util/html';
import type { OptionLoader } from '@/design/shared/controls/PagedSelect';
import { MenuApi } from '@/frame/menu/MenuApi';
import { InstallationsApi } from '@/news/data/InstallationsApi';
import type { ChannelRecord } from '@/news/model/records';
import { PluginInstallationsApi } from '../blocks/PluginInstallationsApi';

/** A news page or a channel that a widget may take its posts from. */
export interface SourceOption {
  value: string;
  label: string;
  /** What a channel holds. */
  contentType?: string;
}

export type LoadSources = OptionLoader<SourceOption, { offset: number }>;

interface TitledRecord {
  config?: { localization?: Localized<{ title?: string } | undefined> };
}

interface SourceList<Source> {
  data: Source[];
  total: number;
}

const PAGE_LENGTH = 10;

/** The clients that the configuration dialogs share. */
export const menuApi = new MenuApi();
export const installationsApi = new InstallationsApi();
const newsInstallationsApi = new PluginInstallationsApi('news');

export function mayCreateInstallation(): boolean {
  const role = AuthMgr.getUser()?.role?.type;
  const hasRights = AuthMgr.hasRight('ACCESS_ADMIN') && AuthMgr.hasRight('CREATE_INSTALLATION');
  return role === 'admin' || role === 'editor' || hasRights;
}

/** Only who administers a space may load it. */
export async function spaceExists(id?: string): Promise<boolean> {
  if (!id) return false;
  try {
    const space = (await reach('we.api').getSpace(id)) as { id?: string } | null;
    return Boolean(space?.id);
  } catch {
    return false;
  }
}

/** The platform finds the words anywhere in a title, the form only where a word of it begins. */
export const loadNewsPageOptions: LoadSources = async (query, _loaded, { offset } = { offset: 0 }) => {
  const paging = { limit: PAGE_LENGTH, offset };
  const page = toOptions(await menuApi.getNewsPages<SourceList<MenuNode>>(query, paging), offset);
  return { ...page, options: page.options.filter(({ label }) => matchesWords(label, query)) };
};

export const loadNewsInstallationOptions: LoadSources = async (
  query,
  _loaded,
  { offset } = { offset: 0 },
) => {
  const paging = { limit: PAGE_LENGTH, offset };
  return toOptions(await newsInstallationsApi.getInstallations(query, paging), offset);
};

export const titleOf = (record: TitledRecord): string =>
  plainText(i18n.getContent(record.config?.localization)?.title);

/** The next page begins where this one ended, however many of its options are shown. */
function toOptions({ data, total }: SourceList<TitledRecord & { id: string }>, offset: number) {
  const end = offset + data.length;
  const options = data.map((record) => ({
    value: record.id,
    label: titleOf(record),
    contentType: (record as Partial<ChannelRecord>).contentType,
  }));
  return { options, hasMore: data.length > 0 && total > end, additional: { offset: end } };
}

function matchesWords(label: string, query: string): boolean {
  const words = label.toLowerCase().split(/\s+/);
  const wanted = query.toLowerCase().split(/\s+/).filter(Boolean);
  return wanted.every((beginning) => words.some((word) => word.startsWith(beginning)));
}
