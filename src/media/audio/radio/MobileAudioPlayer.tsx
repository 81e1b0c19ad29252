import { useQuery } from '@tanstack/react-query';
import { useLayoutEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { AppQueryProvider } from '@/api/query/client';
import { AppApiClient } from '@/api/typed/client';
import { RadioPlayerPanel } from './RadioPlayerPanel';
import { RadioToggleButton } from './RadioToggleButton';

interface MobileAudioPlayerProps {
  /** The id of the element that takes the open player. */
  portalKey?: string;
}

/** The latest run of the radio; `url` is a path of the platform. */
interface RadioRun {
  url: string;
  title?: string;
  subtitle?: string;
}

const HALF_AN_HOUR = 30 * 60 * 1000;

/** The button of the radio and the player that it opens. What plays goes on without both. */
export function MobileAudioPlayer(props: MobileAudioPlayerProps) {
  return (
    <AppQueryProvider>
      <Radio {...props} />
    </AppQueryProvider>
  );
}

function Radio({ portalKey }: MobileAudioPlayerProps) {
  const { data: run } = useQuery({
    queryKey: ['radio'],
    queryFn: loadLatestRun,
    refetchInterval: ({ state }) => (state.data ? false : HALF_AN_HOUR),
  });
  const [isOpen, setIsOpen] = useState(false);
  const [isPlaying, setIsPlaying] = useState(false);
  const [place, setPlace] = useState<HTMLElement | null>();
  // The page brings the element together with this button.
  useLayoutEffect(() => {
    if (isOpen) setPlace(portalKey ? document.getElementById(portalKey) : null);
  }, [isOpen, portalKey]);
  if (!run) return null;
  const panel = isOpen && place !== undefined && (
    <RadioPlayerPanel
      audioUrl={run.url}
      title={run.title}
      channel={run.subtitle}
      onClose={() => setIsOpen(false)}
      onPlaybackStateChanged={setIsPlaying}
    />
  );
  return (
    <>
      <RadioToggleButton isPlaying={isPlaying} isOpen={isOpen} onTogglePlayer={() => setIsOpen(!isOpen)} />
      {panel && place ? createPortal(panel, place) : panel}
    </>
  );
}

async function loadLatestRun(): Promise<RadioRun | null> {
  const run = await AppApiClient.radio.latest<RadioRun | null>();
  return run?.url ? { ...run, url: `${AppApiClient.baseURL}${run.url}` } : null;
}
