/*
 * Builds the help tab that lists the shortcuts of the editor. Each entry in KEYS names its
 * modifiers neutrally, and keyNames turns them into what the reader's keyboard shows whenever
 * shortcutsTab is called.
 */
import { i18n } from '@/core/i18n';

const KEYS: [action: string, keys: string][] = [
  ['Bold', 'Meta+B'],
  ['Italic', 'Meta+I'],
  ['Underline', 'Meta+U'],
  ['Select all', 'Meta+A'],
  ['Undo', 'Meta+Z'],
  ['Redo', 'Meta+Shift+Z'],
  ['Heading 1', 'Access+1'],
  ['Heading 2', 'Access+2'],
  ['Heading 3', 'Access+3'],
  ['Paragraph', 'Access+7'],
  ['Go to the toolbar', 'Alt+F10'],
  ['Help', 'Alt+0'],
];
const MAC_SIGNS: Record<string, string> = { Meta: '⌘', Access: '⌃⌥', Alt: '⌥', Shift: '⇧' };
/** As they stand on the keyboards of a language. */
const otherNames = (): Record<string, string> => {
  const shift = i18n.get('editor.keys.shift');
  return { Meta: i18n.get('editor.keys.control'), Access: `${shift}+Alt`, Shift: shift };
};

/** The component's own list names keys that do nothing here. */
export const shortcutsTab = () => ({
  name: 'our-shortcuts',
  title: 'Handy Shortcuts',
  items: [
    {
      type: 'table',
      header: ['Action', 'Shortcut'],
      cells: KEYS.map(([action, keys]) => [action, keyNames(keys)]),
    },
  ],
});

/**
 * "Meta+Shift+Z" becomes "⌘⇧Z" on Apple devices. Elsewhere the translated names are joined by a
 * plus, and Access stands for two keys. Parts without an entry, such as "Z" or "F10", stay as they
 * are.
 */
function keyNames(keys: string): string {
  const isApple = /Mac|iPhone|iPad/.test(navigator.userAgent);
  const names = isApple ? MAC_SIGNS : otherNames();
  return keys
    .split('+')
    .map((key) => names[key] ?? key)
    .join(isApple ? '' : '+');
}
