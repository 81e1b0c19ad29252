import { useState } from 'react';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { PluginFrame } from './PluginFrame';

interface LoadingFrameProps {
  pluginId: string;
  address: string | null;
  title: string;
}

/** A plugin over the whole page, beneath a loader until it is there. */
export function LoadingFrame(props: LoadingFrameProps) {
  const [isLoading, setIsLoading] = useState(true);
  return (
    <>
      {isLoading && <LoaderComponent />}
      <PluginFrame {...props} onLoad={() => setIsLoading(false)} />
    </>
  );
}
