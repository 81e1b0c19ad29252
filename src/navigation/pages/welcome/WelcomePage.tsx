/*
 * Shows the tutorial, a single part as plain content and several as a carousel. As a page it adds
 * a header and buttons; in a dialog it leaves both out, and showWelcome supplies them. The
 * carousel reports each move to WelcomePage, which derives title, back button and label from the
 * position. In the other direction there is no prop: onPrev and onContinue find the carousel in
 * the document by its class welcome-swiper, so that class must stay on it.
 */
import { useEffect, useState } from 'react';
import styled from 'styled-components';
import type { Swiper as Carousel } from 'swiper';
import { A11y, Pagination } from 'swiper/modules';
import { Swiper, SwiperSlide } from 'swiper/react';
import { cssUrl } from '@/core/ui/picture-elements';
import 'swiper/css';
import 'swiper/css/pagination';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { cx } from '@/design/system';
import { NavigationMgr } from '../../NavigationMgr';
import { PageContent } from '../PageContent';
import { usePageContext } from '../PageContext';
import { PageHeader } from '../PageHeader';
import { RichContent } from '../RichContent';
import { onContinue, onPrev } from './steps';
import { getTutorialHeadline, getTutorialParts, isSingle, nextBtnLabel, type TutorialPart } from './tutorial';

/** The branch's tutorial: a page on phones, the body of a dialog elsewhere. */
export function WelcomePage({ isDialog = false }: { isDialog?: boolean }) {
  const { identify } = usePageContext();
  const texts = useTexts();
  // Read once when the component mounts, so the parts stay the same under the carousel even if the
  // session changes meanwhile.
  const [parts] = useState(getTutorialParts);
  const single = isSingle(parts);
  // A single part has no carousel that could report a position. It therefore starts at its end,
  // and the button offers to finish at once.
  const [position, setPosition] = useState({ isBeginning: true, isEnd: single, activeIndex: 0 });

  useEffect(() => identify({ classes: ['welcome'] }), [identify]);

  // The carousel hands over itself, the same object each time. Its values are copied into a new
  // object, because React would not render again for an instance it already holds.
  const body = single ? (
    <SingleWelcomePage tutorial={parts[0]} />
  ) : (
    <MultiWelcomePage
      tutorial={parts}
      onSlideChange={({ isBeginning, isEnd, activeIndex }) =>
        setPosition({ isBeginning, isEnd, activeIndex })
      }
    />
  );
  // The page is left through the callback of onContinue, which runs only at the last part and
  // after the end of the tutorial has been saved.
  return (
    <>
      {!isDialog && <PageHeader title={getTutorialHeadline(parts, position.activeIndex)} onBack={null} />}
      <Content>
        <div className={cx(isDialog && 'is-dialog', single ? 'single' : 'multi')}>{body}</div>
      </Content>
      {!isDialog && (
        <Buttons>
          {!single && (
            <button type="button" className="default light" disabled={position.isBeginning} onClick={onPrev}>
              {texts.get('welcome.back')}
            </button>
          )}
          <button
            type="button"
            className="default"
            onClick={() => onContinue(() => NavigationMgr.goBack('/'))}
          >
            {nextBtnLabel(position.isEnd)}
          </button>
        </Buttons>
      )}
    </>
  );
}

export function SingleWelcomePage({ tutorial }: { tutorial?: TutorialPart }) {
  const contents = i18n.getContent(tutorial?.contents);
  // Covers a part without contents as well as no part at all, which is what an empty list leads
  // to.
  if (!contents) return null;
  // The two pictures do not stand in for each other: a part with only a wide one shows none on a
  // compact screen.
  const image = App.isCompact ? contents.image?.compact_first : contents.image?.wide_first;
  return (
    <Scroller className="tutorial-page scroller">
      {image?.url && <figure className="header-image" style={{ backgroundImage: cssUrl(image.url) }} />}
      <div className="body">{contents.content && <RichContent content={contents.content} />}</div>
    </Scroller>
  );
}

interface MultiProps {
  tutorial: TutorialPart[];
  onSlideChange: (carousel: Carousel) => void;
}

export function MultiWelcomePage({ tutorial, onSlideChange }: MultiProps) {
  const shown = tutorial.filter(({ contents }) => contents);
  // Touch moves stop at the carousel, so elements around it do not take the same swipe for their
  // own.
  return (
    <Swiper
      className="welcome-swiper"
      modules={[A11y, Pagination]}
      pagination={{ clickable: true }}
      touchMoveStopPropagation
      onSlideChange={onSlideChange}
      onActiveIndexChange={onSlideChange}
    >
      {shown.map((part, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: parts have no id and never change places
        <SwiperSlide key={index}>
          <SingleWelcomePage tutorial={part} />
        </SwiperSlide>
      ))}
    </Swiper>
  );
}

/**
 * Shared by text and buttons, so that their edges line up on wide screens.
 */
const MEASURE = '42rem';

/**
 * The condition on App.isMobile is read once, when the module loads. Outside phones a part may
 * take the window's height less 300px but at least 160px: 500px in a window of 800px, and 160px
 * rather than 100px in one of 400px. On phones the height comes from the page instead.
 */
const Content = styled(PageContent)`
  ${App.isMobile && 'min-height: 0;'}
  text-align: start;
  /* The buttons below keep the distance to the edge of the screen. */
  --custom-safe-area-inset-bottom: 0px;
  --quillmate-search-FAB-overlap-padding: 0px;

  .welcome-swiper {
    --swiper-theme-color: var(--app-primary);
    box-sizing: border-box;
    padding-bottom: 32px;
  }

  /* Each part scrolls by itself: the next one begins at its top, and the buttons stay in reach. */
  .tutorial-page {
    overflow: hidden auto;
    max-height: max(160px, 100vh - 300px);
  }

  .mobile & :is(.scroller, .multi, .welcome-swiper) {
    height: 100%;
    max-height: none;
  }

  /* On a page of its own, not in the dialog. */
  .scroller > div:not(.is-dialog) {
    max-width: ${MEASURE};
    margin: 0 auto;

    .body {
      padding: 16px;
    }
  }
`;

/**
 * The figure is empty and shows its picture as a background, so the padding gives it its height. A
 * percentage counts from the width: 600px across makes 240px.
 */
const Scroller = styled.div`
  .header-image {
    width: 100%;
    margin: 0 0 16px;
    padding-top: 40%;
    background: center / cover no-repeat;
  }
`;

/**
 * Adds the inset that Content sets to zero: an inset of 20px makes 32px below the buttons.
 */
const Buttons = styled.div`
  display: flex;
  gap: 12px;
  box-sizing: border-box;
  width: 100%;
  max-width: ${MEASURE};
  margin: 0 auto;
  padding: 12px 16px calc(12px + ${({ theme }) => theme.safeAreaInsets.bottom});

  button {
    flex: 1;
  }
`;
