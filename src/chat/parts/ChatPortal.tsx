import { type ReactNode, useLayoutEffect, useState } from 'react';
import { createPortal } from 'react-dom';

const NAME = 'chat-portal';

/** Where sheets are drawn: the last element of the chat, above all its panes. */
export const ChatPortalHost = () => <div data-portal={NAME} data-testid={NAME} />;

/** Lifts its content out of the pane that opened it. */
export function ChatPortal({ enabled, children }: { enabled: boolean; children: ReactNode }) {
  const [element] = useState(() => document.createElement('div'));
  useLayoutEffect(() => {
    if (!enabled) return;
    findHost().append(element);
    return () => element.remove();
  }, [enabled, element]);
  return enabled ? createPortal(children, element) : null;
}

function findHost(): Element {
  const host = document.querySelector(`[data-portal="${NAME}"]`);
  if (host) return host;
  const created = document.createElement('div');
  created.dataset.portal = NAME;
  created.dataset.testid = NAME;
  document.body.append(created);
  return created;
}
