/*
 * Draws the toolbar of sidebar buttons from the groups in the sidebar storage. A press either runs
 * a tool or reports to the parent which panel should be open; the parent holds that state and
 * passes it back as an id. The toolbar is a single tab stop: arrow keys move the focus between
 * buttons, and the button that receives it becomes the stop.
 */
import type { Editor } from '@tiptap/react';
import { type KeyboardEvent, type Ref, useRef, useState } from 'react';
import { cx } from '@/design/system';
import { DesignerTooltip, keepSelection } from '../frames/tools';
import type { OpenPanel, SidebarGroupName, SidebarPanel } from '../storages';
import { designerText } from '../texts';
import './sidebar.css';

interface SidebarRailProps {
  editor: Editor;
  openedPanelId: string | undefined;
  /**
   * Receives undefined when the open panel should close.
   */
  onOpenedPanelChange: (panel: OpenPanel | undefined) => void;
}

/** From top to bottom. The keys go through the groups in the order of the storage. */
const SHOWN_GROUPS: SidebarGroupName[] = ['elements', 'tools', 'system', 'help'];
/**
 * Both axes work, although the rail is vertical. Other keys have no step and keep their usual
 * effect.
 */
const STEPS: Record<string, number> = { ArrowUp: -1, ArrowLeft: -1, ArrowDown: 1, ArrowRight: 1 };

/** One button for each panel and tool. */
export function SidebarRail({ editor, openedPanelId, onOpenedPanelChange }: SidebarRailProps) {
  // One slot for each panel, at its index in the flat list below; focusIndex counts in the same
  // way.
  const buttons = useRef<Array<HTMLElement | null>>([]);
  const [focusIndex, setFocusIndex] = useState(0);
  const { panelGroups } = editor.storage.sidebar ?? {};
  if (!panelGroups) return null;
  const panels = (['elements', 'system', 'tools', 'help'] as const).flatMap(
    (name) => panelGroups[name] ?? [],
  );

  const moveFocus = (event: KeyboardEvent) => {
    const step = STEPS[event.key];
    if (!step) return;
    event.preventDefault();
    // Adding the length keeps the number from going negative and wraps around: with five buttons,
    // up from 0 gives 4, and down from 4 gives 0. The new index is stored by the button's onFocus,
    // not here.
    buttons.current[(focusIndex + step + panels.length) % panels.length]?.focus();
  };
  // Having a render function is what makes an entry a panel; its onClick is then not called.
  // Pressing the button of the open panel closes it.
  const press = (panel: SidebarPanel) => {
    const { id, position, render, onClick } = panel;
    if (!render) onClick?.();
    else onOpenedPanelChange(id === openedPanelId ? undefined : { id, position, render });
  };
  return (
    <div
      ref={keepSelection}
      role="toolbar"
      aria-orientation="vertical"
      aria-label={designerText('extensions.toolbar.label')}
      className="designer-rail"
      onKeyDown={moveFocus}
    >
      {SHOWN_GROUPS.filter((name) => panelGroups[name]?.length).map((name) => (
        <div key={name} className={`designer-rail__group designer-rail__group--${name}`}>
          {panelGroups[name]?.map((panel) => {
            // The place in the flat list, not in the shown group. With two elements, one tool and
            // one system entry, the system button has index 2 and the tool 3, although the tool is
            // drawn first. The lookup is by identity, so the list must hold the same objects as
            // the groups.
            const index = panels.indexOf(panel);
            return (
              <SidebarButton
                key={panel.id}
                ref={(button) => {
                  buttons.current[index] = button;
                }}
                panel={panel}
                isPanelOpen={panel.render ? panel.id === openedPanelId : undefined}
                isTabStop={index === focusIndex}
                onClick={() => press(panel)}
                onFocus={() => setFocusIndex(index)}
              />
            );
          })}
        </div>
      ))}
    </div>
  );
}

interface SidebarButtonProps {
  ref: Ref<HTMLButtonElement>;
  panel: SidebarPanel;
  /** Absent for a tool, which opens nothing. */
  isPanelOpen: boolean | undefined;
  isTabStop: boolean;
  onClick: () => void;
  onFocus: () => void;
}

/**
 * For a tool isPanelOpen is undefined, so React omits aria-pressed and the button is not announced
 * as a toggle. The remaining attributes carry the ref and both handlers to the button element
 * itself, which the rail needs to move the focus.
 */
function SidebarButton({ panel, isPanelOpen, isTabStop, ...attributes }: SidebarButtonProps) {
  const label = designerText(panel.label);
  return (
    <DesignerTooltip text={label} placement="right">
      <button
        type="button"
        data-testid={`sidebar-button-${panel.id}`}
        aria-label={label}
        aria-pressed={isPanelOpen}
        tabIndex={isTabStop ? 0 : -1}
        className={cx('designer-tool', isPanelOpen && 'designer-tool--active')}
        {...attributes}
      >
        {panel.icon}
      </button>
    </DesignerTooltip>
  );
}
