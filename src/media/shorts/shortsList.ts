import { infiniteQueryOptions, keepPreviousData } from '@tanstack/react-query';
import { AppApiClient } from '@/api/typed/client';
import { ShortsRight } from '@/api/typed/values';
import { i18n, type Localized } from '@/core/i18n';
import { Logger } from '@/core/logger';
import { mediaAddress } from '@/core/ui/picture-elements';
import { plainText } from '@/core/util/html';
import type { ShortsSource } from '@/pages/blocks/markup/shortsSource';
import type { VideoValue } from '../values';

export interface ShortRecord {
  id: string;
  imageSrc?: string;
  title: string;
  /** The path of its post. */
  postUrl: string;
}

interface ShortPost {
  id: string;
  contents?: Localized<{ title?: string; video?: VideoValue }>;
}

interface RowSize {
  itemsPerPage: number;
  /** The share of one more card that can be seen at the end of the row. */
  tail: number;
}

/** What fits into a widget from a width (px) on. */
const SHORTS_BREAKPOINTS: Array<RowSize & { from: number }> = [
  { from: 1024, itemsPerPage: 7, tail: 0.5 },
  { from: 480, itemsPerPage: 5, tail: 0.5 },
  { from: 0, itemsPerPage: 3, tail: 0.2 },
];
const LEAST_WIDTH = 110;
export const CARD_GAP = 8;
const PORTRAIT = 9 / 16;

export const rowSizeFor = (width: number): RowSize =>
  SHORTS_BREAKPOINTS.find(({ from }) => width >= from) as RowSize;

export function cardSizeFor(width: number): { width: number; height: number } {
  const { itemsPerPage, tail } = rowSizeFor(width);
  const fitting = Math.ceil((width - CARD_GAP * (itemsPerPage - 1)) / (itemsPerPage + tail));
  const cardWidth = Math.max(LEAST_WIDTH, fitting);
  return { width: cardWidth, height: cardWidth / PORTRAIT };
}

const idOf = ({ channelId, newspageId }: ShortsSource) => channelId || newspageId;
const sourceOf = ({ channelId, newspageId }: ShortsSource) => ({
  channelId: channelId ?? undefined,
  newspageId: newspageId ?? undefined,
});

/** Whether the reader may add short films. */
export const rightsQuery = (source: ShortsSource) => ({
  queryKey: ['ShortsGetRights', idOf(source)],
  queryFn: async ({ signal }: { signal: AbortSignal }) =>
    (await AppApiClient.shorts.getRights<string[]>(sourceOf(source), signal)).includes(
      ShortsRight.contribute,
    ),
});

interface ShortsPage {
  data: ShortPost[];
  cursor?: string | null;
}

/** The lists of all widgets. */
export const SHORTS_QUERY_KEY = 'ShortsList';

export const shortsQuery = (source: ShortsSource, limit: number) =>
  infiniteQueryOptions({
    queryKey: [SHORTS_QUERY_KEY, limit, idOf(source)],
    queryFn: async ({ pageParam, signal }) => {
      try {
        const query = { limit, cursor: pageParam };
        const page = await AppApiClient.shorts.list<ShortsPage>(sourceOf(source), query, signal);
        return { data: page.data.flatMap(toRecord), nextPage: page.cursor || undefined };
      } catch (error) {
        Logger.error('Error loading shorts', error);
        throw error;
      }
    },
    initialPageParam: undefined as string | undefined,
    getNextPageParam: ({ nextPage }) => nextPage,
    // Nothing can be asked for before the widget has a width.
    enabled: limit > 0,
    // A phone that is turned asks for other pages, and shows these until they are there.
    placeholderData: keepPreviousData,
  });

function toRecord({ id, contents }: ShortPost): ShortRecord[] {
  const { video, title = '' } = i18n.getContent(contents) ?? {};
  if (!video) return [];
  return [
    {
      id,
      imageSrc: mediaAddress(video.thumbnail?.url),
      title: plainText(title),
      postUrl: `/content/news/article/${id}`,
    },
  ];
}
