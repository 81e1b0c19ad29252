import { memo } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import LoaderComponent from '@/design/legacy/LoaderComponent';
import { colors } from '@/design/shared/theme';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { reactionIcons } from '../reactionIcons';
import {
  REACTION_TITLES,
  type ReactionCount,
  type ReactionParentType,
  useReactionCounts,
} from '../reactions';
import { ReactorRows, Scroller } from './ReactorRows';
import { useReactors } from './useReactors';

interface ReactorsListProps {
  parentId: string;
  parentType: ReactionParentType;
}

const TEXTS = 'reactions.list';

/** How often each reaction was chosen, and by whom. */
export const ReactorsList = memo(function ReactorsList({ parentId, parentType }: ReactorsListProps) {
  const counts = useReactionCounts(parentId, parentType);
  const reactors = useReactors(parentId, 'likes');
  const types = counts.data?.data ?? [];
  const hasReactors = reactors.data?.pages.some(({ data }) => data?.length);

  const missing = [counts, reactors].filter(({ isLoadingError }) => isLoadingError);
  if (missing.length > 0) {
    return (
      <FeedErrorDetail
        errorMessage={i18n.get(`${TEXTS}.fail.description`)}
        onReloadClick={() => Promise.all(missing.map(({ refetch }) => refetch()))}
      />
    );
  }
  if ((!counts.isLoading && types.length === 0) || (!reactors.isLoading && !hasReactors)) {
    const title = App.isMobile ? i18n.get(`${TEXTS}.empty.title`) : undefined;
    return <Message title={title} description={i18n.get(`${TEXTS}.empty.description`)} />;
  }
  return (
    <>
      <ReactionPreviewWrapper>
        {types.length > 0 ? (
          types.map((count) => <Count key={count.type} {...count} />)
        ) : (
          <Loading $height={50} />
        )}
      </ReactionPreviewWrapper>
      {hasReactors ? (
        <Scroller>
          <ReactorRows query={reactors} />
        </Scroller>
      ) : (
        <Loading $height={60} />
      )}
    </>
  );
});

function Message({ title, description }: { title?: string; description: string }) {
  if (!App.isMobile) return <Line>{description}</Line>;
  return (
    <Block role="note" tabIndex={0} aria-label={[title, description].filter(Boolean).join(', ')}>
      {title && <strong>{title}</strong>}
      <p>{description}</p>
    </Block>
  );
}

function Count({ type, count }: ReactionCount) {
  const Icon = reactionIcons[type];
  if (!Icon) return null;
  return (
    <CountItem role="img" aria-label={`${count} ${i18n.get(REACTION_TITLES[type])}`}>
      <span className={`reaction-${type.toLowerCase()}`}>
        <Icon />
      </span>
      {count}
    </CountItem>
  );
}

const Loading = ({ $height }: { $height: number }) => (
  <LoaderBox $height={$height}>
    <LoaderComponent />
  </LoaderBox>
);

const LoaderBox = styled.div<{ $height: number }>`
  position: relative;
  width: 100%;
  height: ${({ $height }) => $height}px;
`;

const ReactionPreviewWrapper = styled.div`
  display: flex;
  flex: none;
  flex-wrap: wrap;
  gap: 8px 16px;
  justify-content: center;
  padding: 8px 0 16px;

  .mobile & {
    justify-content: start;
    padding: 16px;
  }
`;

const CountItem = styled.span`
  display: inline-flex;
  gap: 4px;
  align-items: center;
  font-size: 14px;

  span {
    line-height: 0;
  }
`;

const Line = styled.p`
  margin: 24px 0;
  color: ${colors.textSecondary};
  text-align: center;
`;

const Block = styled.div`
  margin: auto;
  padding: 48px 24px;
  text-align: center;

  p {
    margin: 8px 0 0;
    color: ${colors.textSecondary};
  }
`;
