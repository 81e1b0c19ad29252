/*
 * Shows a floating menu that sends selected text to a model and offers the answer for use in the
 * editor. It moves through four views: a button, the options, loading, and the answer with its
 * actions. Which one shows follows from isExpanded and from the state of useAiCompletion, not from
 * a state of its own. A chosen option becomes a prompt through highlightPrompt; the answer leaves
 * as escaped markup through the callbacks of the caller, who also has to close the menu.
 */
import { useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import {
  AiIcon,
  CloseIcon,
  cx,
  GhostButton,
  InsertBelowIcon,
  InsertIcon,
  RefreshIcon,
  TextInput,
} from '@/design/system';
import {
  AiErrorNotice,
  AiLoadingView,
  type AnswerAction,
  AnswerBox,
  AnswerMenu,
  answerToHtml,
} from './answers';
import { useAiCompletion } from './completions';
import { type HighlightOption, highlightOptions, highlightPrompt } from './highlightOptions';
import { OptionMenu } from './OptionMenu';
import { type TrackAssistant, trackerFor } from './tracking';
import { usePressOutside } from './usePressOutside';

interface TextHighlightMenuProps {
  /** Where it stands below the line, in pixels. */
  x: number;
  y: number;
  width: number;
  highlightedText: string;
  /** Both take the markup of the answer. */
  onReplaceSelection: (markup: string) => void;
  onInsertBelow: (markup: string) => void;
  onClose: () => void;
  onBlur: () => void;
  contentId?: string;
  currentLocale: string;
  /** Opens at once; otherwise a button opens it. */
  skipButtonClick: boolean;
}

const NAME = 'editor-quillmate-text-highlight';
const TEXTS = 'editor.field.rich-text.plugin.in-editor-ai-plugin';

/** Has a machine rewrite what is selected. */
export function TextHighlightMenu(props: TextHighlightMenuProps) {
  const { x, y, width, highlightedText, onClose, onBlur, contentId, currentLocale, skipButtonClick } = props;
  const texts = useTexts();
  const element = useRef<HTMLDivElement>(null);
  // The prop only gives the first value; changing it later neither opens nor closes a mounted
  // menu.
  const [isExpanded, setIsExpanded] = useState(skipButtonClick);
  // Kept so that regenerating can repeat the same option after the option menu has gone.
  const [chosen, setChosen] = useState<HighlightOption>();
  const { isLoading, aiResponse, errorMessage, generateAiResponse } = useAiCompletion();
  const track = trackerFor(contentId);
  // The ref spans the whole container, so pressing an option or the answer does not count as
  // outside. Without watchFrames, a press into a frame is not reported.
  usePressOutside(element, onBlur);

  const run = (option: HighlightOption) => {
    // Tracked before the prompt is checked, so an option that has only children is counted
    // although it sends nothing.
    if (option.event) track(option.event);
    if (!option.prompt) return;
    setChosen(option);
    // The promise can be dropped, because complete turns its failures into errorMessage instead of
    // rejecting. The text is read at this moment, so a repeat uses the highlightedText of the
    // latest render.
    void generateAiResponse(highlightPrompt(option.prompt, currentLocale, highlightedText));
  };
  // An option with neither prompt nor children is the closing entry. This path tracks no event.
  const select = (option: HighlightOption) => {
    if (option.prompt || option.children) run(option);
    else onClose();
  };
  // A first failure leaves aiResponse undefined, so the options return with the error above them.
  // When a repeat fails, the earlier answer is still there and its actions show instead.
  const isIdle = !isLoading && aiResponse === undefined;
  const hint = texts.get(`${TEXTS}.desc`);
  return (
    <div
      ref={element}
      id={NAME}
      className="in-editor-ai-container"
      style={{ left: x, top: y, width: isExpanded ? width : undefined }}
    >
      {!isExpanded && (
        <GhostButton
          type="button"
          className="ai-open-button"
          icon={<AiIcon />}
          onClick={() => {
            setIsExpanded(true);
            track('AI_Quillmate_ClickAIButton');
          }}
        >
          {texts.get(`${TEXTS}.ai`)}
        </GhostButton>
      )}
      {isExpanded && isIdle && (
        <>
          <div className={cx('ai-header', errorMessage && 'with-error')}>
            <TextInput disabled width="100%" icon={<AiIcon />} label={hint} placeholder={hint} />
            {errorMessage && <AiErrorNotice errorMessage={errorMessage} />}
          </div>
          <OptionMenu
            id={`${NAME}-initial-options`}
            label={hint}
            options={highlightOptions()}
            onSelect={select}
            onEscape={() => setIsExpanded(false)}
          />
        </>
      )}
      {aiResponse !== undefined && <AnswerBox answer={aiResponse} />}
      {isLoading && <AiLoadingView />}
      {aiResponse !== undefined && !isLoading && (
        <TextHighlightResponseOptions
          {...props}
          hasFailed={Boolean(errorMessage)}
          markup={answerToHtml(aiResponse)}
          onRegenerate={() => chosen && run(chosen)}
          track={track}
        />
      )}
    </div>
  );
}

/**
 * Picks the callbacks from the outer props, which TextHighlightMenu spreads into this component; a
 * changed signature there carries over to here.
 */
interface ResponseOptionsProps
  extends Pick<TextHighlightMenuProps, 'onReplaceSelection' | 'onInsertBelow' | 'onClose'> {
  hasFailed: boolean;
  markup: string;
  onRegenerate: () => void;
  track: TrackAssistant;
}

function TextHighlightResponseOptions(props: ResponseOptionsProps) {
  const { markup, onReplaceSelection, onInsertBelow, onRegenerate, onClose, track } = props;
  const texts = useTexts();
  // Regenerating yields two events: its own from AnswerMenu, then that of the chosen option from
  // run. Closing from here is tracked, unlike the closing entry among the options.
  const actions: AnswerAction[] = [
    {
      label: texts.get(`${TEXTS}.replace`),
      icon: <InsertIcon />,
      event: 'AI_Quillmate_ReplaceSelection',
      // The markup comes from answerToHtml, so it is already escaped and must not be escaped
      // again.
      act: () => onReplaceSelection(markup),
    },
    {
      label: texts.get(`${TEXTS}.insert-below`),
      icon: <InsertBelowIcon />,
      event: 'AI_Quillmate_InsertBelow',
      act: () => onInsertBelow(markup),
    },
    {
      label: texts.get(props.hasFailed ? `${TEXTS}.try-again` : `${TEXTS}.regenerate`),
      icon: <RefreshIcon />,
      event: 'AI_Quillmate_Regenerate',
      act: onRegenerate,
    },
    {
      label: texts.get(`${TEXTS}.close`),
      icon: <CloseIcon />,
      startsGroup: true,
      event: 'AI_Quillmate_Close',
      act: onClose,
    },
  ];
  return <AnswerMenu id={`${NAME}-response-options`} actions={actions} track={track} />;
}
