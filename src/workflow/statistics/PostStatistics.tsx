/*
 * Loads one post and lays out its figures, in a dialog or on a page. Whether onHide is given
 * decides between the two: with it there is a header, and a failed load closes the dialog; without
 * it the failure is drawn in place with a way to reload. The sections are mounted only when the
 * post is there, since several of them need its data. Opening and closing are tracked for as long
 * as the component is mounted.
 */
import { useEffect, useEffectEvent } from 'react';
import { useTexts } from '@/core/adapters';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { useNewsPost } from '@/news/data/posts';
import { PostEngagement } from './engagement';
import { refreshStatistics, trackStatistics } from './queries';
import { AcknowledgementRing, ReachRing } from './rings';
import { useFailureNotice } from './StatisticsSection';
import './statistics.css';
import { TrafficChart } from './TrafficChart';
import { TrafficSources } from './TrafficSources';
import { PrimaryVideoClicks } from './VideoClicks';

interface PostStatisticsProps {
  postId: string;
  /** Closes the dialog around it. A page has a header of its own, and stays. */
  onHide?: () => void;
}

/** How one post was read. */
export function PostStatistics({ postId, onHide }: PostStatisticsProps) {
  const texts = useTexts();
  const post = useNewsPost(postId);
  // A failed refresh keeps the data loaded earlier, so isError alone would throw away figures that
  // can still be shown.
  const hasFailed = post.isError && !post.data;
  // Reads the newest onHide without being a dependency, so a parent that passes a new function
  // each time does not set off the effect again.
  const hide = useEffectEvent(() => onHide?.());
  useFailureNotice([post]);
  // Closing changes the parent, which must not happen while rendering. The message from
  // useFailureNotice tells the reader why the dialog went.
  useEffect(() => {
    if (hasFailed) hide();
  }, [hasFailed]);
  useEffect(() => {
    // When postId changes from one post to another, the cleanup reports the close for the old one
    // before the open for the new one.
    trackStatistics('PostStatisticsOpen', postId);
    return () => trackStatistics('PostStatisticsClose', postId);
  }, [postId]);

  const refresh = () => void refreshStatistics(postId);
  if (hasFailed) {
    // The dialog is about to be closed by the effect above, so it draws nothing until then.
    return onHide ? null : (
      <FeedErrorDetail
        errorMessage={texts.get('editor.toolbar.post-statistics.error')}
        onReloadClick={refresh}
      />
    );
  }
  const { data } = post;
  return (
    <div className="post-statistics-container" data-testid="post-statistics">
      {onHide && <Header onRefresh={refresh} onHide={onHide} />}
      <div className="post-statistics-content" data-testid="post-statistics-content">
        {data ? (
          <>
            <PostEngagement post={post} postId={postId} />
            <AcknowledgementRing post={post} postId={postId} />
            {data.channelID && <ReachRing channelId={data.channelID} postId={postId} />}
            <PrimaryVideoClicks post={data} />
            <TrafficChart postId={postId} />
            <TrafficSources postId={postId} />
          </>
        ) : (
          <LoaderComponent asRelative className="post-statistics-loader" />
        )}
      </div>
    </div>
  );
}

/**
 * Drawn while the post is still loading, too, so a slow dialog can be closed.
 */
function Header({ onRefresh, onHide }: { onRefresh: () => void; onHide: () => void }) {
  const texts = useTexts();
  return (
    <div className="post-statistics-header" data-testid="post-statistics-header">
      <h2>{texts.get('editor.toolbar.post-statistics.title')}</h2>
      <HeaderButton label={texts.get('refresh')} name="refresh" onClick={onRefresh} />
      <HeaderButton label={texts.get('close')} name="close" onClick={onHide} />
    </div>
  );
}

/**
 * The keys are the names of the buttons and end up in their test ids, the values are glyphs: close
 * draws cancel but is found as post-statistics-close-button.
 */
const GLYPHS = { refresh: 'refresh', close: 'cancel' } as const;

interface HeaderButtonProps {
  name: keyof typeof GLYPHS;
  label: string;
  onClick: () => void;
}

const HeaderButton = ({ name, label, onClick }: HeaderButtonProps) => (
  <button type="button" aria-label={label} data-testid={`post-statistics-${name}-button`} onClick={onClick}>
    <IconGlyph name={GLYPHS[name]} />
  </button>
);
