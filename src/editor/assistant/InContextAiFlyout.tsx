/*
 * Draws the panel that shows a generated title or teaser, or the error notice, above a menu of
 * what can be done next. It keeps no state of its own: the answer, the loading flag and the
 * handlers come in as props, and a chosen entry simply runs its own `act`. Inserting and
 * regenerating are offered only while there is an answer, closing in each case.
 */
import { useRef } from 'react';
import { useTexts } from '@/core/adapters';
import { CloseIcon, InsertIcon, LoadingSpinner, RefreshIcon } from '@/design/system';
import { AiErrorNotice } from './answers';
import type { GenerationAction, GenerationStep } from './InContextAiGeneration';
import { type MenuOption, OptionMenu } from './OptionMenu';
import { usePressOutside } from './usePressOutside';

interface InContextAiFlyoutProps {
  action: GenerationAction;
  aiResponse?: string;
  errorMessage?: string;
  isLoading: boolean;
  onInsert: (text: string) => void;
  onRegenerate: () => void;
  onClose: (step: GenerationStep) => void;
}

const TEXTS = 'editor.generate-with-AI';

/** The answer, or why there is none, and what can be done with it. */
export function InContextAiFlyout(props: InContextAiFlyoutProps) {
  const { action, aiResponse, errorMessage, isLoading, onInsert, onRegenerate, onClose } = props;
  const texts = useTexts();
  const element = useRef<HTMLDivElement>(null);
  // A press outside reports 'CloseAI', the Close entry and Escape report 'ClickCloseAI', so that
  // tracking can tell the two ways apart.
  usePressOutside(element, () => onClose('CloseAI'), { watchFrames: true });

  // The action is part of the key: 'title' reads `editor.generate-with-AI.options.insert-title`,
  // so a further action needs a text of its own.
  const insert = texts.get(`${TEXTS}.options.insert-${action}`);
  const loading = texts.get(`${TEXTS}.button.loading`);
  const answers: Array<MenuOption & { act: () => void }> = aiResponse
    ? [
        {
          label: insert,
          accessibleName: `${insert}: ${aiResponse}`,
          icon: <InsertIcon />,
          act: () => onInsert(aiResponse),
        },
        {
          label: texts.get(`${TEXTS}.options.regenerate`),
          icon: isLoading ? <LoadingSpinner sizing="12px" a11yDescription={loading} /> : <RefreshIcon />,
          isDisabled: isLoading,
          act: onRegenerate,
        },
      ]
    : [];
  const options = [
    ...answers,
    {
      label: texts.get(`${TEXTS}.options.close`),
      icon: <CloseIcon />,
      startsGroup: true,
      act: () => onClose('ClickCloseAI'),
    },
  ];
  return (
    <div ref={element} className="ai-flyout">
      {errorMessage && <AiErrorNotice errorMessage={errorMessage} />}
      {aiResponse && <div className="ai-box">{aiResponse}</div>}
      <OptionMenu
        id={`ai-${action}-options`}
        label={texts.get(`${TEXTS}.button`)}
        options={options}
        onSelect={({ act }) => act()}
        onEscape={() => onClose('ClickCloseAI')}
      />
    </div>
  );
}
