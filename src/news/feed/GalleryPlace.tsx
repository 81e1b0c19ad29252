import styled from 'styled-components';
import { App } from '@/core/app';
import { colors } from '@/design/shared/theme';
import type { FeedPostModel } from '../model/FeedPostModel';

/** Keeps the room of a gallery whose code is on its way, so that the posts below stand where they will stay. */
export function GalleryPlace({ post }: { post: FeedPostModel }) {
  const ratios = post.mediaBox?.map(({ aspectRatio }) => aspectRatio || 1) ?? [];
  return <Place style={{ aspectRatio: 1 / heightOf(ratios) }} />;
}

/** In widths: two tiles share a row; of more, the first one has a row of its own, and the others fill one. */
function heightOf([first = 1, ...others]: number[]): number {
  if (others.length === 1) return 1 / (first + (others[0] as number));
  const fullRow = App.isCompact ? 3 : 4;
  const row = others.reduce((sum, ratio) => (sum < fullRow ? sum + ratio : sum), 0);
  return 1 / Math.max(first, 1.333) + (row && 1 / row);
}

const Place = styled.div`
  margin-top: 1em;
  background: ${colors.backgroundLevel1};
`;
