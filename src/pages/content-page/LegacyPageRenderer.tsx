import { type ComponentRef, useRef } from 'react';
import styled from 'styled-components';
import { FlagMgr } from '@/core/flags';
import { keepChannel } from '@/news/data/installations';
import { ContentTranslationToggle } from '@/news/feed/ContentTranslationToggle';
import { RichText } from '@/news/richtext/RichText';
import { fillPageText } from '../personalization';
import { PageBody, type PageRendererProps } from './PageBody';
import { getShownText } from './records';
import { useOnPageSearch } from './search/useOnPageSearch';
import { useAddressAnchor } from './useAddressAnchor';

/** A page written with the rich-text editor. */
export function LegacyPageRenderer(props: PageRendererProps) {
  const { installation, refresh } = props;
  const search = useOnPageSearch();
  const showAnchor = useAddressAnchor();
  const text = useRef<ComponentRef<typeof RichText>>(null);

  const toggle = <ContentTranslationToggle data={installation} onRefresh={keepChannel} />;
  const isToggleOnTop = FlagMgr.has('ON_DEMAND_TRANSLATION_BUTTON_POSITION_TOP');
  return (
    <PageBody
      {...props}
      search={search}
      refresh={async () => {
        await refresh();
        text.current?.refreshWidgets();
      }}
    >
      {isToggleOnTop && <TopRow>{toggle}</TopRow>}
      <RichText
        ref={text}
        content={fillPageText(getShownText(installation.contents))}
        onAfterRender={() => {
          search.afterContentRender();
          showAnchor();
        }}
      />
      {!isToggleOnTop && toggle}
    </PageBody>
  );
}

const TopRow = styled.div`
  display: flex;
  justify-content: flex-end;
  padding-bottom: 8px;

  &:empty {
    display: none;
  }
`;
