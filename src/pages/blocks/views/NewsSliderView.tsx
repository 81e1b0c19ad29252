import { AppQueryProvider } from '@/api/query/client';
import NewsSlider from '@/news/slider/NewsSlider';
import { option } from '@/pages/legacy-widgets/options';
import { parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';

const toSourceType = option.oneOf(['channel', 'newspage'], 'channel');
const toLayout = option.oneOf(['gradient', 'overlay'], 'gradient');
const toEffect = option.oneOf(['slide', 'fade', 'coverflow'], 'slide');

/** The latest posts of a channel or a news page, inside a text. */
export function NewsSliderView({ block, isInEditor }: ViewProps) {
  const settings = parseAttributes(block, blockAttributes['news-slider-block']);
  return (
    <AppQueryProvider>
      <NewsSlider
        {...settings}
        sourceID={settings.sourceId}
        sourceType={toSourceType(settings.sourceType)}
        layout={toLayout(settings.layout)}
        effect={toEffect(settings.effect)}
        limit={settings.limit || 5}
        offset={settings.offset || 0}
        blankslateText={settings.blankSlateText}
        // With it the slider hides the widget around it while there are no posts.
        block={isInEditor ? undefined : block}
      />
    </AppQueryProvider>
  );
}
