import { useEffect, useState } from 'react';

/** Follows the connection of the device; connected until the device says otherwise. */
export function useNetworkStatus(): { isOfflineMode: boolean } {
  const [isOfflineMode, setOfflineMode] = useState(false);
  useEffect(() => followConnection((connected) => setOfflineMode(!connected)), []);
  return { isOfflineMode };
}

/** Tells the state of the connection at once and at every change; answers the function that ends it. */
export function followConnection(tell: (connected: boolean) => void): () => void {
  let isOver = false;
  let stop = () => {};
  void import('@/native/plugins').then(async ({ Network }) => {
    const listener = await Network.addListener('networkStatusChange', ({ connected }) => tell(connected));
    stop = () => void listener.remove();
    if (isOver) return stop();
    const { connected } = await Network.getStatus();
    if (!isOver) tell(connected);
  });
  return () => {
    isOver = true;
    stop();
  };
}
