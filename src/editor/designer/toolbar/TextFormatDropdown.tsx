import { type Editor, useEditorState } from '@tiptap/react';
import { type MouseEvent, useState } from 'react';
import { SingleSelect } from '@/design/system';
import type { TextFormat } from '../storages';
import { setTextFormat } from '../textFormat';
import { designerText } from '../texts';

/** The keys belong to the list while it is open. The press left them with the text, as with all tools. */
function keysForList({ view }: Editor) {
  let trigger: HTMLElement | null = null;
  return {
    onClick({ detail, target, nativeEvent }: MouseEvent) {
      // Phones would put their keyboard away.
      const isByMouse = detail > 0 && (nativeEvent as PointerEvent).pointerType !== 'touch';
      trigger = isByMouse ? (target as Element).closest<HTMLElement>('[role="combobox"]') : null;
      trigger?.focus({ preventScroll: true });
    },
    dropdownRef(list: HTMLElement | null) {
      list?.classList.add('text-format-tool-dropdown');
      // Later: React gives the focus back to where it was before the list went.
      if (!list && trigger && trigger === document.activeElement) queueMicrotask(() => view.focus());
    },
  };
}

/** Makes headings of the selected paragraphs, and the other way round. */
export function TextFormatDropdown({ editor, formats }: { editor: Editor; formats: TextFormat[] }) {
  const [keys] = useState(() => keysForList(editor));
  const options = formats.toSorted((a, b) => a.order - b.order);
  const currentId = useEditorState({
    editor,
    selector({ editor: { state } }) {
      const kinds = new Set<string>();
      state.doc.nodesBetween(
        state.selection.from,
        state.selection.to,
        ({ type }) => void kinds.add(type.name),
      );
      const matching = formats.filter(({ nodeName }) => kinds.has(nodeName));
      return matching.length === 1 ? matching[0]?.id : undefined;
    },
  });
  const label = 'extensions.toolbar.text-format-tool';
  return (
    <div role="none" data-testid="toolbar-item" className="designer-text-format" onClick={keys.onClick}>
      <span id={`designer-${editor.instanceId}-text-format`} className="a11y-description">
        {designerText(label)}
      </span>
      <SingleSelect
        options={options}
        value={options.find(({ id }) => id === currentId)}
        optionLabel={({ name }) => designerText(name)}
        ariaLabelledBy={`designer-${editor.instanceId}-text-format`}
        icon={<span className="designer-text-format__sign">¶</span>}
        dropdownRef={keys.dropdownRef}
        onChange={({ nodeName }) => setTextFormat(editor, nodeName)}
      />
    </div>
  );
}
