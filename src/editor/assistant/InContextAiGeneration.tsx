/*
 * Renders the button that asks for a title or a teaser and, once a request has ended, the flyout
 * with its result. A click reduces the article to plain text, puts it behind the instruction for
 * the action and locale, and awaits the completion hook, whose state the flyout then receives.
 * Steps taken in either place are tracked, and only inserting writes to the field.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { stripTags } from '@/core/text/html-text';
import { AnalyticsMgr, type SimpleTrackingEvent, TrackingEvent } from '@/core/tracking';
import { plainText } from '@/core/util/html';
import { AiIcon, Flyout, GhostButton, LoadingSpinner } from '@/design/system';
import { useAiCompletion } from './completions';
import { InContextAiFlyout } from './InContextAiFlyout';
import { trackerFor } from './tracking';

/**
 * Value and type share one name. The type is drawn from the object, so a new entry widens it, and
 * `INSTRUCTIONS` does not compile until it has one for it too.
 */
export const GenerationAction = { TITLE: 'title', TEASER: 'teaser' } as const;
export type GenerationAction = (typeof GenerationAction)[keyof typeof GenerationAction];

interface InContextAiGenerationProps {
  action: GenerationAction;
  /** There is nothing yet from which a title could be made. */
  isEmpty: boolean;
  /** The article as it is written at the moment. */
  getContent: () => string;
  setFieldValue: (text: string) => void;
  /** The post, or its draft. */
  contentId?: string;
  currentLocale: string;
}

const TEXTS = 'editor.generate-with-AI';

const INSTRUCTIONS: Record<GenerationAction, (locale: string) => string> = {
  title: (locale) =>
    `Write a short and engaging news post title for the following text in language locale ${locale}. This is my post:`,
  teaser: (locale) =>
    `Write a short and engaging teaser text with less than 200 characters and maximum 3 sentences in language locale ${locale}. It needs to contain a stimulus, a thesis and a cliffhanger. This is my post:`,
};

/** Has a machine write the title or the teaser of an article. */
export function InContextAiGeneration(props: InContextAiGenerationProps) {
  const { action, isEmpty, getContent, setFieldValue, contentId, currentLocale } = props;
  const texts = useTexts();
  // Only permits the flyout, which also needs an answer or an error before it appears.
  const [isOpen, setIsOpen] = useState(false);
  const completion = useAiCompletion();
  const { isLoading } = completion;
  const track = trackStep(action, contentId);

  const generate = async () => {
    // Read when asked for, not when drawn, so a regeneration works from what the article says by
    // then.
    const text = toPlainText(getContent());
    await completion.generateAiResponse(`${INSTRUCTIONS[action](currentLocale)}\n"""\n${text}\n"""`);
    // A failure is told there, too.
    setIsOpen(true);
  };
  const label = texts.get(isLoading ? `${TEXTS}.button.loading` : `${TEXTS}.button`);
  const button = (
    <GhostButton
      type="button"
      className="tox-tbtn ai-generate-button"
      icon={isLoading ? <LoadingSpinner sizing="12px" a11yDescription={label} /> : <AiIcon />}
      disabled={isEmpty || isLoading}
      data-dropdown-open={isOpen}
      onClick={() => {
        // Not awaited, so the step is tracked at the click and not after the answer.
        void generate();
        track('Generate');
      }}
    >
      {label}
    </GhostButton>
  );
  return (
    <>
      {isEmpty ? (
        <Flyout placement="top-end" openOnFocus content={texts.get(`${TEXTS}.flyout-${action}`)}>
          <span className="ai-generate-hint">{button}</span>
        </Flyout>
      ) : (
        button
      )}
      {isOpen && (completion.aiResponse || completion.errorMessage) && (
        <InContextAiFlyout
          {...completion}
          action={action}
          onInsert={(text) => {
            setFieldValue(text);
            track('Insert');
            setIsOpen(false);
          }}
          onRegenerate={() => {
            // `isOpen` stays true here, unlike after inserting or closing, so the flyout can
            // remain for the next answer.
            track('Regenerate');
            void generate();
          }}
          onClose={(step) => {
            track(step);
            setIsOpen(false);
          }}
        />
      )}
    </>
  );
}

/** "Q&A" in place of "<p>Q&amp;A</p>". */
const toPlainText = (html: string): string =>
  plainText(stripTags(html, { keepOtherTags: true, cleanWhitespace: true })).trim();

export type GenerationStep = 'Generate' | 'Insert' | 'Regenerate' | 'ClickCloseAI' | 'CloseAI';

/**
 * The stem of the second event name for each step, and whether the field goes along with the
 * first.
 */
const STEPS: Record<
  GenerationStep,
  { simple: 'Generate' | 'Insert' | 'Regenerate' | 'ClickClose' | 'Close'; withField?: true }
> = {
  Generate: { simple: 'Generate', withField: true },
  Insert: { simple: 'Insert', withField: true },
  Regenerate: { simple: 'Regenerate', withField: true },
  ClickCloseAI: { simple: 'ClickClose' },
  CloseAI: { simple: 'Close' },
};

/**
 * Reports one step twice. 'ClickCloseAI' for a teaser goes to `AnalyticsMgr` with the type alone,
 * and to the tracker of the content as 'ClickCloseTeaser'.
 */
const trackStep = (action: GenerationAction, contentId?: string) => (step: GenerationStep) => {
  const { simple, withField } = STEPS[step];
  // Undefined for the closing steps, and spreading that adds nothing.
  const field = withField && { field: action };
  AnalyticsMgr.trackActivity(TrackingEvent[step], { type: 'news_ai_assistant', ...field });
  const name: SimpleTrackingEvent = `${simple}${action === 'title' ? 'Title' : 'Teaser'}`;
  trackerFor(contentId)(name);
};
