import { type ReactNode, useEffect, useState } from 'react';
import { createPortal } from 'react-dom';

const CONTAINER_ID = 'corvantel-ui-portal-container';

const findContainer = () => document.getElementById(CONTAINER_ID);

/** Renders its children into one container at the end of the body, shared by all portals of the page. */
export function UIPortal({ children }: { children?: ReactNode }) {
  const [container, setContainer] = useState(findContainer);
  useEffect(() => setContainer(findContainer() ?? createContainer()), []);
  return container && createPortal(children, container);
}

function createContainer(): HTMLElement {
  const container = document.createElement('div');
  container.id = CONTAINER_ID;
  document.body.append(container);
  return container;
}
