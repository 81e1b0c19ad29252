/*
 * Flattens the registered tools into one list, sorts it by the rank of the group and then by
 * order, and cuts it into groups. The filter runs before the cut, so a group that it empties
 * vanishes and dividers follow what is left.
 */
import type { Editor } from '@tiptap/core';
import { type TextFormat, TOOL_GROUP_RANKS, type ToolItem } from '../storages';

interface ButtonTool extends ToolItem {
  type: 'button';
  group: string;
}

interface TextFormatTool {
  type: 'text-format';
  group: string;
  order: number;
  formats: TextFormat[];
}

export type Tool = ButtonTool | TextFormatTool;

export interface ToolGroupRecord {
  name: string;
  tools: Tool[];
  dividerBefore: boolean;
}

/** The registered tools as toolbars show them; `filter` may leave some out. */
export function getToolbarGroups(editor: Editor, filter = (tools: Tool[]) => tools): ToolGroupRecord[] {
  const { toolGroups = {}, textFormats = [] } = editor.storage.toolBar ?? {};
  const tools: Tool[] = Object.entries(toolGroups).flatMap(([group, items]) =>
    items.map((item) => ({ ...item, type: 'button' as const, group })),
  );
  // With a single format there is nothing to choose.
  if (textFormats.length > 1) {
    tools.push({ type: 'text-format', group: TEXT_FORMAT, order: 0, formats: textFormats });
  }
  const ranks: Record<string, number> = TOOL_GROUP_RANKS;
  // A group without a rank comes after all ranked ones. Two such groups tie, and the order of
  // their tools decides which is first.
  const rankOf = ({ group }: Tool) => ranks[group] ?? Number.MAX_VALUE;
  tools.sort((a, b) => rankOf(a) - rankOf(b) || a.order - b.order);
  const groups = [...Map.groupBy(filter(tools), ({ group }) => group)];
  return groups.map(([name, inGroup], index) => ({
    name,
    tools: inGroup,
    // The list of text formats stands out by itself.
    dividerBefore: index > 0 && name !== TEXT_FORMAT && groups[index - 1]?.[0] !== TEXT_FORMAT,
  }));
}

const TEXT_FORMAT = 'text-format';
