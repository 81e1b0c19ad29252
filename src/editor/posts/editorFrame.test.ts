/*
 * Checks that Shift+Tab leads from the content's input to the link to the full editor and from
 * there to the OK button, which rests on where openEditorDialog puts that link in the dialog.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { openEditorDialog } from './editorFrame';

test('the keyboard goes backwards from the first field to the button that saves', async () => {
  const content = document.createElement('input');
  const dialog = openEditorDialog({
    title: 'Post',
    action: 'save',
    content,
    fullEditorLink: '/admin',
    onSave: vi.fn(),
    onClose: vi.fn(),
  });
  content.focus();
  await userEvent.tab({ shift: true });
  expect(document.activeElement?.getAttribute('href')).toBe('/admin');
  await userEvent.tab({ shift: true });
  expect(document.activeElement).toBe(dialog.okButton);
  dialog.hide();
});
