/*
 * Holds the parts that show the outcome of a request: the error, the loading state, the answer and
 * the menu of actions. The answer is plain text throughout. AnswerBox renders its lines through
 * React, while answerToHtml makes the markup that goes into the editor; both trim it and split
 * lines alike, so the preview matches what is inserted.
 */
import { useTexts } from '@/core/adapters';
import type { SimpleTrackingEvent } from '@/core/tracking';
import { AiIcon, cx, LoadingSpinner, WarningIcon } from '@/design/system';
import { type MenuOption, OptionMenu } from './OptionMenu';
import type { TrackAssistant } from './tracking';

const TEXTS = 'editor.field.rich-text.plugin.in-editor-ai-plugin';

/** The markup of an answer: its text, with its lines. */
export function answerToHtml(text: string): string {
  // This element never enters the document and serves only for escaping: text goes in, and
  // innerHTML gives it back with < as &lt;.
  const element = document.createElement('p');
  element.textContent = text.trim();
  // Quotes need a step of their own, since innerHTML leaves them as they are in text. Breaks come
  // after the escaping, or their tags would show as text: "a < b", a line feed and "c" become "a
  // &lt; b<br />c". The pattern tries \r\n first, so that a pair gives one break.
  return element.innerHTML.replaceAll('"', '&quot;').replace(/\r\n|\r|\n/g, '<br />');
}

/** Why there is no answer. */
export function AiErrorNotice({ errorMessage, className }: { errorMessage: string; className?: string }) {
  return (
    <div className={cx('ai-error-notice', className)}>
      <WarningIcon />
      <p aria-live="assertive">{errorMessage}</p>
    </div>
  );
}

export function AiLoadingView() {
  const text = useTexts().get(`${TEXTS}.loading`);
  return (
    <output className="ai-box ai-loading">
      <AiIcon />
      <span aria-live="polite">{text} ...</span>
      <LoadingSpinner sizing="24px" a11yDescription={text} />
    </output>
  );
}

/** An answer as it will stand in the text. */
export const AnswerBox = ({ answer }: { answer: string }) => (
  <div className="ai-box ai-response" aria-live="polite" data-testid="in-editor-ai-response-container">
    {answer
      .trim()
      .split(/\r\n|\r|\n/)
      .map((line, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: lines have nothing else
        <span key={index} className="ai-line">
          {line || '\u00a0'}
        </span>
      ))}
  </div>
);

export interface AnswerAction extends MenuOption {
  event: SimpleTrackingEvent;
  act: () => void;
}

interface AnswerMenuProps {
  id: string;
  actions: AnswerAction[];
  track: TrackAssistant;
  onEscape?: () => void;
}

/** What can be done with an answer, or after a failure. */
export function AnswerMenu({ id, actions, track, onEscape }: AnswerMenuProps) {
  const label = useTexts().get(`${TEXTS}.ai`);
  // Tracks first, so that the event of the action precedes whatever act tracks itself.
  const select = ({ event, act }: AnswerAction) => {
    track(event);
    act();
  };
  return <OptionMenu {...{ id, label, onEscape }} options={actions} onSelect={select} />;
}
