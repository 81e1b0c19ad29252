/*
 * Embeds a film of an outside service by asking the API for its markup and placing that in the
 * page. The query result passes through toFrame() before it is rendered, while useFramedFilm
 * supplies the container ref, the playing state and a generation. A spinner stands in during the
 * request, and a plain thumbnail after a failure.
 */
import { useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import styled from 'styled-components';
import { RestApiBase } from '@/api/service/rest-api-base';
import { i18n } from '@/core/i18n';
import { parseInert } from '@/core/util/dom';
import { sanitize } from '@/core/util/html';
import { VideoThumbnail } from '@/design/shared/video/VideoThumbnail';
import { cx, LoadingSpinner } from '@/design/system';
import type { PlayerProps } from '../PostVideo';
import { useFramedFilm } from './useFramedFilm';

class IframelyApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/iframely' });
  }

  /** How a page of an outside service can be embedded. */
  getMetadata(url: string, signal?: AbortSignal) {
    return this.get<{ html?: string } | null>({ queryParams: { url }, signal });
  }
}

const iframelyApi = new IframelyApi();

/** A film of an outside service, in the frame that the service gives for it. */
export function Iframely({ url, thumbnailUrl, layout, onPlay, ref }: PlayerProps) {
  // The address is the cache key, so posts with the same film share one answer.
  const { data, isPending, isError } = useQuery({
    queryKey: ['iframely', url],
    queryFn: ({ signal }) => iframelyApi.getMetadata(url, signal),
  });
  // The generation is the key of the block: when it changes, React builds a new element and the
  // frame loads afresh.
  const { container, isPlaying, generation } = useFramedFilm(ref, onPlay);
  // Depends on the answer alone, so a change of the playing state does not parse the markup again.
  const html = useMemo(() => toFrame(data?.html), [data]);
  if (isPending) {
    return (
      <Waiting>
        <LoadingSpinner a11yDescription={i18n.get('loading')} />
      </Waiting>
    );
  }
  if (isError) return <VideoThumbnail thumbnailUrl={thumbnailUrl} small={layout === 'SMALL'} />;
  return (
    <Block
      key={generation}
      ref={container}
      id="iframely-video"
      data-testid="iframely-container"
      className={cx(isPlaying && 'is-playing')}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: sanitized
      dangerouslySetInnerHTML={{ __html: html }}
    />
  );
}

/** The markup comes from outside: its frame keeps the address, and gets what a film needs from here. */
function toFrame(html?: string): string {
  const body = parseInert(sanitize(html, 'basic', { allowIFrame: true }));
  // Set after sanitizing, so these values replace whatever the markup brought. They must be there
  // before the frame enters the page, because a browser applies allow when the frame loads.
  for (const frame of body.querySelectorAll('iframe')) {
    frame.allow = 'autoplay; fullscreen; encrypted-media; picture-in-picture';
    frame.allowFullscreen = true;
  }
  return body.innerHTML;
}

const Waiting = styled.div`
  position: absolute;
  inset: 0;
  display: grid;
  place-items: center;
`;

/**
 * The layer over a waiting film ignores the pointer, so a press still reaches the frame below.
 */
const Block = styled.div`
  position: absolute;
  inset: 0;
  /* Other styles of the service's markup could cover the page. */
  contain: paint;

  & iframe {
    position: absolute;
    inset: 0;
    width: 100%;
    height: 100%;
    border: 0;
  }

  /* Sliders darken a film here until it plays. */
  &:not(.is-playing)::after {
    position: absolute;
    inset: 0;
    content: '';
    pointer-events: none;
  }
`;
