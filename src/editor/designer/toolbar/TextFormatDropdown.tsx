import { type Editor, useEditorState } from '@tiptap/react';
import { SingleSelect } from '@/design/system';
import type { TextFormat } from '../storages';
import { setTextFormat } from '../textFormat';
import { designerText } from '../texts';

/** Makes headings of the selected paragraphs, and the other way round. */
export function TextFormatDropdown({ editor, formats }: { editor: Editor; formats: TextFormat[] }) {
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
    <div data-testid="toolbar-item" className="designer-text-format">
      <span id={`designer-${editor.instanceId}-text-format`} className="a11y-description">
        {designerText(label)}
      </span>
      <SingleSelect
        options={options}
        value={options.find(({ id }) => id === currentId)}
        optionLabel={({ name }) => designerText(name)}
        ariaLabelledBy={`designer-${editor.instanceId}-text-format`}
        icon={<span className="designer-text-format__sign">¶</span>}
        dropdownRef={(list) => list?.classList.add('text-format-tool-dropdown')}
        onChange={({ nodeName }) => setTextFormat(editor, nodeName)}
      />
    </div>
  );
}
