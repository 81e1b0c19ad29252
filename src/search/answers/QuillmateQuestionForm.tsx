/*
 * Holds the text field in which somebody types a question, and passes the trimmed text to the
 * `ask` it is given. Enter in the field and a click on the button both end in `send`, which
 * empties the field before the reply is there and refills it when `ask` resolves to false. The
 * text is the form's own state, while `isPending` and `isTyping` come from its parent.
 */
import { type SyntheticEvent, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { isComposing } from '@/core/ui/composing';
import { IconButton, LoadingSpinner, SendIcon } from '@/design/system';

/**
 * Exported because the floating button finds the field by this id to focus it.
 */
export const INPUT_ID = 'quillmate-search-input';
const NOTE_ID = 'quillmate-search__service-description';
const LONGEST_QUESTION = 260;

interface QuillmateQuestionFormProps {
  /**
   * Resolves to false when there was no reply, which gives the question back to the field.
   */
  ask: (question: string) => Promise<boolean>;
  isPending: boolean;
  isTyping: boolean;
}

export function QuillmateQuestionForm({ ask, isPending, isTyping }: QuillmateQuestionFormProps) {
  const texts = useTexts();
  const [text, setText] = useState('');
  const question = text.trim();
  const send = async (event: SyntheticEvent) => {
    event.preventDefault();
    event.stopPropagation();
    if (!question) return;
    setText('');
    // What was typed during the wait wins: the old question returns only to a field that is still
    // empty.
    if (!(await ask(question))) setText((next) => next || question);
  };
  return (
    <form
      className="quillmate-search-form"
      data-testid="quillmate-search-form"
      aria-label={texts.get('quillmateSearch.form.label')}
      onSubmit={(event) => event.preventDefault()}
    >
      <div className="field">
        <label>
          <span className="a11y-description">{texts.get('quillmateSearch.textField.label')}</span>
          <input
            type="text"
            id={INPUT_ID}
            className="quillmate-search-form__text-input"
            data-testid="quillmate-search-input"
            autoComplete="off"
            enterKeyHint="send"
            dir="auto"
            maxLength={LONGEST_QUESTION}
            placeholder={texts.get('quillmateSearch.textField.placeholder')}
            aria-describedby={NOTE_ID}
            aria-busy={isPending}
            value={text}
            onChange={(event) => setText(event.target.value)}
            onKeyDown={(event) => {
              // Enter that confirms an input method's suggestion must not send. `isPending` blocks
              // only the button, so Enter can send a second question during the first.
              if (event.key === 'Enter' && !isComposing(event.nativeEvent)) void send(event);
            }}
          />
        </label>
        <IconButton
          type="button"
          className="quillmate-search-form__submit-btn"
          data-testid="quillmate-search-send-button"
          title={texts.get('quillmateSearch.sendButton.label')}
          aria-label={texts.get('quillmateSearch.sendButton.label')}
          disabled={isPending || !question}
          icon={
            isPending && !isTyping ? (
              <LoadingSpinner
                sizing="24px"
                a11yDescription={texts.get('quillmateSearch.sendButton.spinner.label')}
              />
            ) : (
              <SendIcon />
            )
          }
          onClick={(event) => void send(event)}
        />
      </div>
      <p id={NOTE_ID} className="quillmate-search-service-note">
        {texts.get('quillmateSearch.form.footerNote')}
      </p>
    </form>
  );
}
