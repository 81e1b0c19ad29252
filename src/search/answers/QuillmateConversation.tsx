/*
 * Shows the conversation as a scrolling log with the question form below it. A hook holds the
 * messages and the state of the running request; the form gets its ask function, and whatever that
 * changes comes back through the hook as new props for the log, the error banner and the form. The
 * log is scrolled to its end when the messages change and when the typing indicator appears.
 */
import { useCallback, useEffect, useRef } from 'react';
import { useTexts } from '@/core/adapters';
import { calmScroll } from '@/core/ui/scroll';
import { ErrorIcon } from '@/design/system';
import { QuillmateMessageItem } from './QuillmateMessageItem';
import { QuillmateQuestionForm } from './QuillmateQuestionForm';
import { QuillmateSearchIcon } from './QuillmateSearchIcon';
import { useConversation } from './useConversation';
import './quillmate.css';

/** Questions to the company's assistant and its answers. */
export function QuillmateConversation() {
  const texts = useTexts();
  const { conversation, ask } = useConversation();
  const { messages, isPending, isTyping, error } = conversation;
  const log = useRef<HTMLDivElement>(null);
  // Keeps its identity across renders. The typing indicator has it as an effect dependency, so a
  // new function each time would scroll the log on each render and pull back a user who is reading
  // further up.
  const scrollToEnd = useCallback(() => {
    // Called from effects, hence after the new content is in the DOM, so scrollHeight already
    // includes it. The ref is null while the log is not mounted.
    log.current?.scrollTo({ top: log.current.scrollHeight, behavior: calmScroll() });
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whatever is new stands at the end
  useEffect(scrollToEnd, [messages]);
  return (
    <>
      <div
        ref={log}
        className="quillmate-search-chat-content"
        data-testid="quillmate-search__chat-content"
        role="log"
        aria-live="polite"
        aria-atomic="false"
        aria-label={texts.get('quillmateSearch.messageLog.label')}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it
        tabIndex={0}
      >
        <ol className="quillmate-search-message-log">
          {messages.map((message) => (
            <QuillmateMessageItem key={message.key} message={message} />
          ))}
          {isPending && isTyping && <QuillmateTypingIndicator onShow={scrollToEnd} />}
        </ol>
      </div>
      <footer className="quillmate-search__chat-footer" data-testid="quillmate-search__chat-footer">
        <QuillmateErrorBanner error={error} />
        <QuillmateQuestionForm ask={ask} isPending={isPending} isTyping={isTyping} />
      </footer>
    </>
  );
}

/** Always there, so that an error in it is read out. */
const QuillmateErrorBanner = ({ error }: { error: string }) => (
  <div className="quillmate-search-error" role="alert">
    {error && (
      <>
        <ErrorIcon aria-hidden="true" />
        <span className="quillmate-search-error__msg">{error}</span>
      </>
    )}
  </div>
);

function QuillmateTypingIndicator({ onShow }: { onShow: () => void }) {
  const texts = useTexts();
  // The indicator appears through isPending and isTyping, which need not come with new messages,
  // so it asks for the scroll itself when it mounts. The callback is used directly as the effect
  // and must therefore return nothing or a cleanup function.
  useEffect(onShow, [onShow]);
  return (
    <li
      className="quillmate-search__typing-indicator"
      data-testid="quillmate-search__typing-indicator"
      aria-label={texts.get('quillmateSearch.typingIndicator.label')}
    >
      <span
        className="message__avatar--chatbot"
        data-testid="quillmate-search__typing-indicator__avatar"
        aria-hidden="true"
      >
        <QuillmateSearchIcon />
      </span>
      <span className="dots" data-testid="typing-indicator__visualization" aria-hidden="true">
        <i />
        <i />
        <i />
      </span>
    </li>
  );
}
