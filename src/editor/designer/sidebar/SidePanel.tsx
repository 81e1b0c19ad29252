/*
 * Draws a titled panel with a close button around its children; the button and the Escape key both
 * call onClose, and whoever shows the panel must then remove it.
 */
import type { ReactNode } from 'react';
import { CloseIcon, IconButton } from '@/design/system';
import { designerText } from '../texts';
import './sidebar.css';

interface SidePanelProps {
  /** A text key. */
  title: string;
  onClose: () => void;
  children: ReactNode;
}

/** The frame of the panels that open beside the text. */
export function SidePanel({ title, onClose, children }: SidePanelProps) {
  return (
    <section
      className="designer-panel"
      data-testid="sidebar-panel"
      data-cy="sidebar-panel"
      aria-label={designerText(title)}
      onKeyDown={(event) => {
        // Works while the focus is inside the panel. The event stops here so that outer React
        // handlers do not treat the same Escape as theirs.
        if (event.key !== 'Escape') return;
        event.stopPropagation();
        onClose();
      }}
    >
      <header className="designer-panel__header">
        <h2>{designerText(title)}</h2>
        <IconButton
          icon={<CloseIcon />}
          title={designerText('extensions.sidebar.close-button-title')}
          variant="secondary"
          onClick={onClose}
        />
      </header>
      <div className="designer-panel__content">{children}</div>
    </section>
  );
}
