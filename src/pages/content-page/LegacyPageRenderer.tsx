/*
 * Draws a page whose text lies with its installation, inside the frame that PageBody supplies.
 * PageBody hands down onShown, which the rich text calls after it has rendered, so that search and
 * anchor find the text in place. The translation toggle stands above or below the text.
 */
import { type ComponentRef, useRef } from 'react';
import styled from 'styled-components';
import { keepChannel } from '@/news/data/installations';
import { ContentTranslationToggle } from '@/news/feed/ContentTranslationToggle';
import { isTranslationOnTop } from '@/news/feed/canTranslate';
import { RichText } from '@/news/richtext/RichText';
import { fillPageText } from '../personalization';
import { PageBody, type PageRendererProps } from './PageBody';
import { getShownText } from './records';

/** A page written with the rich-text editor. */
export function LegacyPageRenderer(props: PageRendererProps) {
  const { installation, refresh } = props;
  const text = useRef<ComponentRef<typeof RichText>>(null);

  const toggle = <ContentTranslationToggle data={installation} onRefresh={keepChannel} />;
  return (
    <PageBody
      {...props}
      refresh={async () => {
        // The widgets are asked only after the records have been fetched again. The text may have
        // left the page during that wait, hence the optional call.
        await refresh();
        text.current?.refreshWidgets();
      }}
    >
      {(onShown) => (
        <>
          {isTranslationOnTop() && <TopRow>{toggle}</TopRow>}
          <RichText
            ref={text}
            content={fillPageText(getShownText(installation.contents))}
            onAfterRender={onShown}
          />
          {!isTranslationOnTop() && toggle}
        </>
      )}
    </PageBody>
  );
}

/**
 * A toggle that draws nothing leaves the row empty; hidden, it doesn't keep its 8px of padding.
 */
const TopRow = styled.div`
  display: flex;
  justify-content: flex-end;
  padding-bottom: 8px;

  &:empty {
    display: none;
  }
`;
