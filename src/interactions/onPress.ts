import type { ComponentType } from 'react';
import { fetchTwice } from '@/core/on-demand';
import { onDemand } from '@/core/react/onDemand';
import { showHeard } from '@/core/ui/whilePressed';
import { tellFailure } from './tellFailure';

/**
 * A component whose code comes with a press, which shows that it was heard. Where it cannot come, the press gets a
 * word, and `leave` has its owner take it away again: the next press tries anew.
 */
export const onPress = <Props extends object>(
  fetchCode: () => Promise<ComponentType<Props>>,
  leave: (props: Props) => void,
) =>
  onDemand((props: Props) =>
    showHeard(() => fetchTwice(fetchCode)).catch((error) => {
      tellFailure(error);
      leave(props);
      return undefined;
    }),
  );
