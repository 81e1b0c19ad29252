import { useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { useObservableStore, useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { PullToRefresh } from '@/design/shared/PullToRefresh';
import type { ShortsSource } from '@/pages/blocks/markup/shortsSource';
import { useElementSize } from '../useElementSize';
import { CreateShort } from './CreateShort';
import { ShortsCardPlaceholder } from './cards';
import { publishing } from './publishShort';
import { ShortsCardList } from './ShortsCardList';
import { CARD_GAP, rightsQuery, rowSizeFor, shortsQuery } from './shortsList';
import './shorts.css';

interface ShortsVideoProps {
  source?: ShortsSource;
  isInEditor: boolean;
}

/** The short films of a channel, or of all channels of a news page. */
export function ShortsVideo({ source, isInEditor }: ShortsVideoProps) {
  const texts = useTexts();
  if (isInEditor) return <ShortsEditorPlaceholder />;
  if (!source) return texts.get('widgets.config.shorts-video.source.missing');
  return <ShortsWidgetContent source={source} />;
}

function ShortsWidgetContent({ source }: { source: ShortsSource }) {
  const root = useRef<HTMLDivElement>(null);
  // A hidden widget has no width and keeps its last one.
  const width = useElementSize(root)?.width;
  const pageSize = width ? 2 * rowSizeFor(width).itemsPerPage : 0;
  const mayContribute = useQuery(rightsQuery(source)).data === true;
  const query = useInfiniteQuery(shortsQuery(source, pageSize));
  const { data, refetch } = query;
  const isUploading = useObservableStore(publishing)[0].running > 0;
  const [isSheetOpen, setIsSheetOpen] = useState(false);
  const pages = data?.pages.map((page) => page.data) ?? [];
  // Films are made on phones.
  const mayAdd = mayContribute && App.isMobile;
  const isShown = mayAdd ? data !== undefined : pages.flat().length > 0;
  useHiddenBlock(root, width !== undefined && !isShown);

  return (
    // What has no height is not measured.
    <div ref={root} style={{ minHeight: 1 }}>
      {isShown && (
        <>
          <HiddenIndicator>
            <PullToRefresh onLoad={refetch} parent={root.current?.closest<HTMLElement>('.page-content')} />
          </HiddenIndicator>
          <ShortsCardList
            pages={pages}
            add={mayAdd ? { isUploading, onClick: () => setIsSheetOpen(true) } : undefined}
            query={query}
            pageSize={pageSize}
          />
        </>
      )}
      {mayAdd && <CreateShort {...{ source, isSheetOpen }} onSheetChange={setIsSheetOpen} />}
    </div>
  );
}

/** Takes the whole block from the page, with its title and card, while there is nothing to show. */
function useHiddenBlock(root: RefObject<HTMLElement | null>, isHidden: boolean): void {
  const block = useRef<Element>(null);
  useLayoutEffect(() => {
    const element = root.current;
    block.current =
      element?.closest('.content-widget-wrapper') ?? element?.closest('short-videos-block') ?? null;
    block.current?.classList.toggle('hide-shorts', isHidden);
  }, [root, isHidden]);
  useEffect(() => () => block.current?.classList.remove('hide-shorts'), []);
}

const EDITOR_CARD = { width: 101.25, height: 180 };

/** In the editor the row only shows how much room it takes. */
function ShortsEditorPlaceholder() {
  const row = useRef<HTMLDivElement>(null);
  const width = useElementSize(row)?.width ?? 0;
  return (
    <EditorRow ref={row}>
      {Array.from({ length: Math.ceil(width / EDITOR_CARD.width) }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: one is like the other
        <ShortsCardPlaceholder key={index} {...EDITOR_CARD} />
      ))}
    </EditorRow>
  );
}

const HiddenIndicator = styled.div`
  display: none;
`;

const EditorRow = styled.div`
  display: flex;
  gap: ${CARD_GAP}px;
  overflow: hidden;
  min-height: ${EDITOR_CARD.height}px;
`;
