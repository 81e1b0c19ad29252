/*
 * Shows a growing text field for a prompt with a send button beside it. The text belongs to the
 * caller: each change goes out through setPrompt and comes back as prompt, which decides the
 * height and whether sending is possible. Enter and the button both lead to onSend, Escape to
 * onEscape.
 */
import { useLayoutEffect, useRef } from 'react';
import { useTexts } from '@/core/adapters';
import { isComposing } from '@/core/ui/composing';
import { autogrow } from '@/core/ui/forms';
import { AiIcon, ArrowUpIcon } from '@/design/system';

interface SlashPromptInputProps {
  prompt: string;
  setPrompt: (text: string) => void;
  onSend: () => void;
  onEscape: () => void;
}

const NAME = 'editor-quillmate-slash-command-text-input';
const PLACEHOLDER = 'editor.field.rich-text.plugin.in-editor-ai-plugin.input-placeholder';

/** What the machine is asked. It grows with its text. */
export function SlashPromptInput({ prompt, setPrompt, onSend, onEscape }: SlashPromptInputProps) {
  const texts = useTexts();
  const area = useRef<HTMLTextAreaElement>(null);
  const isBlank = prompt.trim() === '';
  // Runs once, on mounting and before the browser paints. The caret goes behind any text that is
  // already there, and later typing does not move it.
  useLayoutEffect(() => {
    area.current?.focus();
    area.current?.setSelectionRange(area.current.value.length, area.current.value.length);
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: its text decides about its height
  useLayoutEffect(() => autogrow({ target: area.current }), [prompt]);
  return (
    <div className="ai-prompt">
      <AiIcon />
      <textarea
        ref={area}
        id={NAME}
        data-testid={NAME}
        name="in-editor-ai-prompt"
        autoComplete="off"
        dir="auto"
        rows={1}
        aria-label={texts.get(PLACEHOLDER)}
        placeholder={texts.get(PLACEHOLDER)}
        value={prompt}
        onChange={({ target }) => setPrompt(target.value)}
        onKeyDown={(event) => {
          // During composition these keys belong to the input method; without this return,
          // confirming a character with Enter would send the prompt.
          if (isComposing(event.nativeEvent)) return;
          if (event.key === 'Escape') onEscape();
          if (event.key !== 'Enter' || event.shiftKey) return;
          // Comes before the check for blank text, so that Enter adds no line break to a blank
          // prompt either. Shift+Enter has left above and keeps its line break.
          event.preventDefault();
          if (!isBlank) onSend();
        }}
      />
      <button
        type="button"
        aria-label={texts.get('editor.generate-with-AI.button')}
        disabled={isBlank}
        onClick={onSend}
      >
        <ArrowUpIcon />
      </button>
    </div>
  );
}
