import { useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { i18n } from '@/core/i18n';
import { decodeHTML, plainText, sanitize } from '@/core/util/html';
import { TranslationButton } from '../feed/ContentTranslationToggle';
import { isTranslationOnTop } from '../feed/canTranslate';
import { JourneyPostApi, type JourneyStepRecord, type JourneyStepTranslation } from './JourneysApi';

const journeyPostApi = new JourneyPostApi();

/** The texts of a step, and the button that changes them. */
export function useTranslatedStep(
  { id, title, content }: Pick<JourneyStepRecord, 'id' | 'title' | 'content'>,
  change = keepWindowInPlace,
) {
  const texts = useJourneyStepTranslation({ initialContent: content, initialTitle: decodeHTML(title) });
  const toggle = (
    <JourneyStepTranslationToggle
      stepId={id}
      isTranslated={texts.isTranslated}
      onTranslatedContent={(translation) => change(() => texts.handleTranslatedContent(translation))}
      onOriginalContent={() => change(texts.handleOriginalContent)}
    />
  );
  return { ...texts, toggle };
}

interface StepTexts {
  /** Markup. */
  initialContent: string;
  /** Plain text. */
  initialTitle: string;
}

/** The texts of a step as they are shown: as they were written, or translated for the reader. */
function useJourneyStepTranslation({ initialContent, initialTitle }: StepTexts) {
  const [translation, setTranslation] = useState<JourneyStepTranslation | null>(null);
  return {
    displayContent: translation?.content ?? initialContent,
    displayTitle: translation?.title ?? initialTitle,
    isTranslated: translation !== null,
    isContentRtl: i18n.getLanguage(i18n.getUserContentLocale())?.direction === 'rtl',
    handleTranslatedContent: ({ title, content }: JourneyStepTranslation) =>
      setTranslation({ title: plainText(title), content: sanitize(content) }),
    handleOriginalContent: () => setTranslation(null),
  };
}

interface JourneyStepTranslationToggleProps {
  stepId: string;
  isTranslated?: boolean;
  onTranslatedContent: (translation: JourneyStepTranslation) => void;
  onOriginalContent: () => void;
}

/** Shown where the branch translates by itself. */
function JourneyStepTranslationToggle(props: JourneyStepTranslationToggleProps) {
  const { stepId, isTranslated = false, onTranslatedContent, onOriginalContent } = props;
  const [isLoading, setIsLoading] = useState(false);
  if (AuthMgr.getBranchConfig()?.internalTranslationEnabled !== true) return null;

  const isBusy = isLoading && !isTranslationOnTop();
  const translate = async () => {
    if (isBusy) return;
    setIsLoading(true);
    try {
      const locale = i18n.getUserContentLocale() ?? '';
      onTranslatedContent(await journeyPostApi.getLocalizedJourneyStepContent(stepId, locale));
    } catch {
      // The text stays as it is, and the button can be pressed again.
    }
    setIsLoading(false);
  };
  const text = isBusy ? 'post.translating' : isTranslated ? 'post.show-original' : 'post.translate';
  return (
    <TranslationButton
      text={i18n.get(text)}
      isLoading={isLoading}
      onClick={isTranslated ? onOriginalContent : translate}
    />
  );
}

/** Another text may be longer or shorter; the reader's place stays the same. */
function keepWindowInPlace(change: () => void): void {
  const { scrollY } = window;
  change();
  requestAnimationFrame(() => window.scrollTo({ top: scrollY, behavior: 'instant' }));
}
