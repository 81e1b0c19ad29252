import type { ComponentType } from 'react';
import { onDemand } from '@/core/react/onDemand';
import { tellFailure } from './tellFailure';

/** A component whose code comes with a press: where it cannot come, the press gets a word. */
export const onPress = <Props extends object>(fetchCode: () => Promise<ComponentType<Props>>) =>
  onDemand(() =>
    fetchCode().catch((error) => {
      tellFailure(error);
      throw error;
    }),
  );
