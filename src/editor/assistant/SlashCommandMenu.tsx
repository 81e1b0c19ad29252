/*
 * Leads from a chosen option to an inserted answer: the list of options, the prompt, the loading
 * view, then the answer or an error with what can follow. Which of these shows depends on
 * `isPrompting` and on the state of the completion hook. While the list shows, the editor keeps
 * the focus and passes its keys in through the handle. Inserting and closing both end in
 * `replaceQueryInEditor`, once with the answer and once with nothing.
 */
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { AiIcon, CloseIcon, cx, InsertIcon, RefreshIcon } from '@/design/system';
import {
  AiErrorNotice,
  AiLoadingView,
  type AnswerAction,
  AnswerBox,
  AnswerMenu,
  answerToHtml,
} from './answers';
import { useAiCompletion } from './completions';
import { MenuRow } from './OptionMenu';
import { SlashPromptInput } from './SlashPromptInput';
import { type SlashOption, splitByQuery } from './slashOptions';
import { trackerFor } from './tracking';
import { usePressOutside } from './usePressOutside';

/** The focus stays in the text, which hands over the keys. */
export interface SlashMenuHandle {
  /**
   * Takes the names of keyboard events, and 'ShiftTab' for Tab with Shift held. Names without an
   * entry in `keys` are ignored.
   */
  press(key: string): void;
}

interface SlashCommandMenuProps {
  /** Below the line, in pixels. */
  x: number;
  y: number;
  width: number;
  /**
   * The container starts higher by this much, over the line itself, and only the list of options
   * is pushed down again. With y at 165 and a height of 20, the container begins at 145 and the
   * list at 165.
   */
  lineHeight: number;
  /** Puts something in the place of what was typed; the empty text only takes that away. */
  replaceQueryInEditor: (markup: string) => void;
  editorQuery: string;
  matchedOptions: SlashOption[];
  onEscape: () => void;
  contentId?: string;
  currentLocale: string;
  ref: Ref<SlashMenuHandle>;
}

const NAME = 'editor-quillmate-slash-command';
const TEXTS = 'editor.field.rich-text.plugin.in-editor-ai-plugin';

/** Has a machine write at the place of the caret. */
export function SlashCommandMenu(props: SlashCommandMenuProps) {
  const { x, y, width, lineHeight, replaceQueryInEditor, editorQuery, matchedOptions, contentId } = props;
  const element = useRef<HTMLDivElement>(null);
  const { isLoading, aiResponse, errorMessage, generateAiResponse } = useAiCompletion();
  const [isPrompting, setIsPrompting] = useState(false);
  const [prompt, setPrompt] = useState('');
  // The query is stored with the index so that no effect has to reset it: index 2 chosen under
  // '/s' reads as 0 in the very drawing that brings '/su'.
  const [chosen, setChosen] = useState({ query: editorQuery, index: 0 });
  // Another query begins at its first option.
  const index = chosen.query === editorQuery ? chosen.index : 0;
  const track = trackerFor(contentId);
  // Only closes the menu and leaves the typed query in the text, whereas `close` below removes the
  // query too.
  usePressOutside(element, props.onEscape);

  // Stops at the ends: in a list of 3, going on from index 2 asks for 3 and stays at 2.
  const highlight = (next: number) =>
    setChosen({ query: editorQuery, index: Math.max(0, Math.min(next, matchedOptions.length - 1)) });
  const close = () => replaceQueryInEditor('');
  const choose = (option?: SlashOption) => {
    // An option without an event has no prompt to offer and closes the menu, as does an index with
    // no option behind it.
    if (!option?.event) {
      close();
      return;
    }
    track(option.event);
    // The blank at the end lets one type on directly behind the given text.
    setPrompt(option.promptText ? `${option.promptText} ` : '');
    setIsPrompting(true);
  };
  /** Without an answer, whoever has asked can ask differently. */
  const send = async () => {
    const question = `${prompt}. Please answer in language locale ${props.currentLocale}`;
    // After a failure `isPrompting` stays as it was. A first question thus comes back for editing
    // next to the error, while a failed regeneration, sent with `isPrompting` false, shows the
    // response options with 'try-again'.
    if (await generateAiResponse(question)) setIsPrompting(false);
  };
  const keys: Record<string, () => void> = {
    ArrowUp: () => highlight(index - 1),
    ShiftTab: () => highlight(index - 1),
    ArrowDown: () => highlight(index + 1),
    Tab: () => highlight(index + 1),
    Enter: () => choose(matchedOptions[index]),
    Escape: close,
  };
  // Without a dependency list the handle is renewed at each drawing. A handle kept from the first
  // one would go on using the old index and the old options, and Enter would choose the wrong one.
  useImperativeHandle(props.ref, () => ({ press: (key) => keys[key]?.() }));

  // Only undefined means that there is no answer; an empty text counts as one.
  const hasAnswer = aiResponse !== undefined;
  const showsOptions = !isPrompting && !hasAnswer && !errorMessage && !isLoading;
  // The focus, which would bring the list into view, is elsewhere.
  useEffect(() => {
    // Runs when the list appears or goes, not at each change of the query, so typing does not
    // scroll the page again and again.
    if (showsOptions) element.current?.scrollIntoView({ block: 'nearest' });
  }, [showsOptions]);
  return (
    <div
      ref={element}
      id={NAME}
      className="in-editor-ai-container slash-command"
      data-testid="in-editor-ai-root"
      style={{ left: x, top: y - lineHeight, width }}
    >
      {showsOptions && (
        <div style={{ marginTop: lineHeight }}>
          <SlashOptionList
            options={matchedOptions}
            index={index}
            query={editorQuery}
            onPoint={highlight}
            onSelect={choose}
          />
        </div>
      )}
      {hasAnswer && !isPrompting && <AnswerBox answer={aiResponse} />}
      {isLoading && <AiLoadingView />}
      {isPrompting && !isLoading && (
        <SlashPromptInput
          prompt={prompt}
          setPrompt={setPrompt}
          onSend={() => {
            // Tracked here and not in `send`, which also serves the regeneration.
            track('ClickGenerate');
            void send();
          }}
          onEscape={close}
        />
      )}
      {errorMessage && !isLoading && <AiErrorNotice errorMessage={errorMessage} />}
      {!isPrompting && (hasAnswer || errorMessage) && !isLoading && (
        <SlashResponseOptions
          hasFailed={Boolean(errorMessage)}
          onInsert={() => hasAnswer && replaceQueryInEditor(answerToHtml(aiResponse))}
          onChangePrompt={() => setIsPrompting(true)}
          onRegenerate={() => void send()}
          onClose={close}
          track={track}
        />
      )}
    </div>
  );
}

interface SlashOptionListProps {
  options: SlashOption[];
  /**
   * Kept by the parent, where the keys arrive.
   */
  index: number;
  /**
   * An empty query or a lone '/' puts nothing in bold, as there is no word to look for yet.
   */
  query: string;
  /**
   * The mouse moves the same index as the arrow keys, so there is one highlight for both.
   */
  onPoint: (index: number) => void;
  /**
   * Called at the click; the press before it is kept from drawing the focus out of the text.
   */
  onSelect: (option: SlashOption) => void;
}

/** Looks as the other menus do, but never takes the focus. */
function SlashOptionList({ options, index, query, onPoint, onSelect }: SlashOptionListProps) {
  // As no entry takes the focus, a screen reader would not notice the highlight moving. The live
  // region after the list therefore speaks the label of the current option.
  const label = useTexts().get(`${TEXTS}.ai`);
  return (
    <div className="ai-menu">
      <div id={`${NAME}-initial-options`} className="ai-menu-list" role="menu" aria-label={label}>
        {options.map((option, position) => (
          <div
            key={option.label}
            role="none"
            className={cx(option.startsGroup && options.length > 1 && 'starts-group')}
          >
            {/* biome-ignore lint/a11y: the keys are pressed in the text */}
            <div
              role="menuitem"
              className="ai-menu-item"
              aria-label={option.label}
              data-selected={position === index || undefined}
              onMouseEnter={() => onPoint(position)}
              onMouseDown={(event) => event.preventDefault()}
              // Not before the button is up: the text takes the focus then.
              onClick={() => onSelect(option)}
            >
              <MenuRow option={option} label={<HighlightedLabel text={option.label} highlight={query} />} />
            </div>
          </div>
        ))}
      </div>
      <span className="sr-only" aria-live="polite">
        {options[index]?.label}
      </span>
    </div>
  );
}

/** Every second part is what was typed. */
const HighlightedLabel = ({ text, highlight }: { text: string; highlight: string }) =>
  splitByQuery(text, highlight).map((part, position) =>
    // biome-ignore lint/suspicious/noArrayIndexKey: the parts have nothing else
    position % 2 === 1 && !['', '/'].includes(highlight) ? <b key={position}>{part}</b> : part,
  );

interface ResponseOptionsProps {
  /**
   * Changes the label of the third entry from 'regenerate' to 'try-again'. The insert entry stays
   * in the list, but its handler does nothing without an answer.
   */
  hasFailed: boolean;
  onInsert: () => void;
  /**
   * Leads back to the input with the last prompt still in it, since the parent keeps that text.
   */
  onChangePrompt: () => void;
  /**
   * Sends the stored prompt again unchanged.
   */
  onRegenerate: () => void;
  onClose: () => void;
  track: ReturnType<typeof trackerFor>;
}

function SlashResponseOptions(props: ResponseOptionsProps) {
  const texts = useTexts();
  const actions: AnswerAction[] = [
    {
      label: texts.get(`${TEXTS}.insert`),
      icon: <InsertIcon />,
      event: 'InsertDraft',
      act: props.onInsert,
    },
    {
      label: texts.get(`${TEXTS}.change-prompt`),
      icon: <AiIcon />,
      event: 'ChangePrompt',
      act: props.onChangePrompt,
    },
    {
      label: texts.get(props.hasFailed ? `${TEXTS}.try-again` : `${TEXTS}.regenerate`),
      icon: <RefreshIcon />,
      event: 'RegenerateDraft',
      act: props.onRegenerate,
    },
    {
      label: texts.get(`${TEXTS}.close`),
      icon: <CloseIcon />,
      startsGroup: true,
      event: 'CloseDraft',
      act: props.onClose,
    },
  ];
  // `onEscape` and the Close entry share one handler, which also takes the typed query out of the
  // text.
  return (
    <AnswerMenu
      id={`${NAME}-response-options`}
      actions={actions}
      track={props.track}
      onEscape={props.onClose}
    />
  );
}
