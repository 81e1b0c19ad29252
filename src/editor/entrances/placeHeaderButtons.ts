import type { ReactNode } from 'react';
import { App } from '@/core/app';
import type { PageContextValue } from '@/navigation/pages/PageContext';

/** Where buttons stand in the header of a page. */
export interface HeaderPlacement {
  left?: ReactNode[];
  right?: ReactNode[];
}

type Place = Pick<PageContextValue, 'isMainPage' | 'isOverlay'>;

/** On iOS the right side of a page below the main one leads to the menus. */
export function placeHeaderButtons(
  buttons: ReactNode[],
  { isMainPage, isOverlay }: Place,
  kind: 'page' | 'post' = 'page',
): HeaderPlacement {
  // An empty list would still take the place of the logo.
  if (buttons.length === 0) return {};
  const isRight = kind === 'post' || isMainPage || !App.isIOS || isOverlay;
  return isRight ? { right: buttons } : { left: buttons };
}
