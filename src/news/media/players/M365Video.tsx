/*
 * Shows a Microsoft 365 film as a player or as a picture, and in both cases puts a sign-in prompt
 * in its place while the viewer is not authenticated. The player asks for its address by the
 * film's url and hands its container to useFramedFilm.
 */
import styled from 'styled-components';
import { VideoThumbnail } from '@/design/shared/video/VideoThumbnail';
import { cx } from '@/design/system';
import { useMs365Integration, useMs365StreamPlayerUrl } from '@/media/ms365/queries';
import type { PlayerProps } from '../PostVideo';
import { Ms365SignInPrompt } from './Ms365SignInPrompt';
import { useFramedFilm } from './useFramedFilm';

const PERMISSIONS =
  'fullscreen; encrypted-media; accelerometer; clipboard-write; gyroscope; picture-in-picture';

/** A film that lies in Microsoft 365, in the player of that service. */
export function M365Video(props: PlayerProps) {
  const { isAuthenticated } = useMs365Integration();
  // StreamPlayer is a component of its own so that its hooks, and with them the request for the
  // address, run only after sign-in.
  return isAuthenticated ? <StreamPlayer {...props} /> : <Ms365SignInPrompt layout={props.layout} />;
}

/** Outside its post such a film is a picture, which leads there. */
export function M365Preview({ thumbnailUrl, layout, onPlay }: PlayerProps) {
  const { isAuthenticated } = useMs365Integration();
  if (!isAuthenticated) return <Ms365SignInPrompt layout={layout} />;
  return <VideoThumbnail thumbnailUrl={thumbnailUrl} small={layout === 'SMALL'} onPlayVideo={onPlay} />;
}

function StreamPlayer({ url, layout, onPlay, ref }: PlayerProps) {
  // Until the address is there it is undefined, and React renders the frame without a src.
  const { data: address } = useMs365StreamPlayerUrl(url);
  // Only the iframe is keyed by generation; the container around it, which holds the ref, stays
  // mounted.
  const { container, generation } = useFramedFilm(ref, onPlay);
  return (
    <Stream ref={container} className={cx('m365-stream-video', `m365-stream-video--${layout}`)}>
      <iframe
        key={generation}
        className="m365-stream-video__iframe"
        data-testid="MS365VideoStream-iframe"
        title="M365 Stream Video"
        src={address}
        allow={PERMISSIONS}
        allowFullScreen
      />
    </Stream>
  );
}

const Stream = styled.div`
  position: absolute;
  inset: 0;

  & iframe {
    width: 100%;
    height: 100%;
    border: 0;
  }
`;
