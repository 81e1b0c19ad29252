/*
 * Shows the feed layouts as picture tiles and keeps the choice in the form field called by the
 * name property. The fifth value, "hidden", has no tile of its own: it appears as the minimal tile
 * with a cleared checkbox, so tiles and checkbox write to one and the same field.
 */
import { useController } from 'react-hook-form';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { StyledChooser } from '@/design/shared/controls/StyledChooser';
import { bridge } from '@/native/bridge';
import { accent } from './frame';

/** How much of its posts a feed shows; "hidden" is "minimal" without pictures. */
export type FeedLayout = 'enhanced' | 'standard' | 'compact' | 'minimal' | 'hidden';

const TEXTS = 'widgets.config.news-feed.layout';
/**
 * The keys are the values to store, in the order of the tiles. The right side is just a part of
 * the picture's file name: "standard" loads feed-layout-big-first.svg.
 */
const PICTURES = {
  enhanced: 'big',
  standard: 'big-first',
  compact: 'small',
  minimal: 'minimal',
};

export function FeedLayoutField({ name }: { name: string }) {
  const texts = useTexts();
  const { field } = useController({ name });
  const layout: FeedLayout = field.value;
  // Without this step a stored "hidden" would match no tile, and the checkbox that leads back to
  // "minimal" would not be rendered.
  const shown = layout === 'hidden' ? 'minimal' : layout;
  const tiles = Object.entries(PICTURES).map(([value, picture]) => ({
    value,
    title: texts.get(`${TEXTS}.${value}`),
    image: bridge.getMutableStaticFilePath(`/admin/img/feed-layout-${picture}.svg`),
  }));
  return (
    <>
      <StyledChooser items={tiles} selected={shown} onChange={field.onChange} />
      <Description id="chooser-input-description">
        <b>{texts.get(`${TEXTS}.${shown}-title`)}</b>: {texts.get(`${TEXTS}.${shown}-desc`)}
      </Description>
      {shown === 'minimal' && (
        <ShowMediaWrapper data-testid="hidden-label">
          <input
            type="checkbox"
            id="hidden-checkbox"
            data-testid="hidden-checkbox"
            checked={layout === 'minimal'}
            onChange={({ target }) => field.onChange(target.checked ? 'minimal' : 'hidden')}
          />
          {texts.get(`${TEXTS}.hidden`)}
        </ShowMediaWrapper>
      )}
    </>
  );
}

const Description = styled.p`
  margin: 12px 0;
  font-size: 14px;
`;

const ShowMediaWrapper = styled.label`
  display: flex;
  gap: 8px;
  align-items: center;
  font-size: 14px;
  cursor: pointer;

  input {
    width: 16px;
    height: 16px;
    margin: 0;
    accent-color: ${accent};
  }
`;
