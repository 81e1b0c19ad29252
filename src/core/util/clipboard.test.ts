/*
 * Makes the clipboard refuse and mocks the copy command, to see what is selected at that moment
 * and what is left behind afterwards.
 */
import { expect, test, vi } from 'vitest';
import { copyText } from './clipboard';

test('where a frame may not use the clipboard a text is copied in the older way', async () => {
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('NotAllowedError'));
  let copied = '';
  const command = vi.spyOn(document, 'execCommand').mockImplementation(() => {
    // Not every browser reports the selection inside a text area through getSelection, so the
    // focused field's value serves as well.
    copied = getSelection()?.toString() || (document.activeElement as HTMLTextAreaElement).value;
    return true;
  });
  const dialog = document.body.appendChild(document.createElement('div'));
  const button = dialog.appendChild(document.createElement('button'));
  button.focus();
  await copyText('https://a.example/1');
  expect(copied).toBe('https://a.example/1');
  expect(document.activeElement).toBe(button);
  expect(dialog.children).toHaveLength(1);

  // When both ways fail, the caller gets the clipboard's own error.
  command.mockReturnValue(false);
  await expect(copyText('a')).rejects.toThrow('NotAllowedError');
  dialog.remove();
  write.mockRestore();
  command.mockRestore();
});
