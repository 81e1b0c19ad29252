import { type ReactNode, useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { findPortalContainer, getPortalContainer } from '@/core/ui/layers';

/** Renders its children into one container at the end of the body, shared by all portals of the page. */
export function UIPortal({ children }: { children?: ReactNode }) {
  const [container, setContainer] = useState(findPortalContainer);
  useEffect(() => setContainer(getPortalContainer()), []);
  return container && createPortal(children, container);
}
