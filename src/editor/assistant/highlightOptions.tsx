/*
 * Defines the menu for selected text and the wording of its prompts. An option with a prompt is
 * sent, one with children opens a further menu, and the last one has neither, which
 * TextHighlightMenu takes as closing. The list is built anew on each call, because its labels are
 * translated while it is built.
 */
import { i18n } from '@/core/i18n';
import type { SimpleTrackingEvent } from '@/core/tracking';
import { BulletListIcon, CloseIcon } from '@/design/system';
import { LongerIcon, ShorterIcon, SummaryIcon, ToneIcon } from './icons';
import type { MenuOption } from './OptionMenu';

const TEXTS = 'editor.field.rich-text.plugin.in-editor-ai-plugin';

/** What can be done with a selected text. Without a prompt it only opens or closes something. */
export interface HighlightOption extends MenuOption {
  /** Begins the prompt; language and text follow. */
  prompt?: string;
  event?: SimpleTrackingEvent;
  /**
   * The tones have their prompt and event here; the parent entry has no prompt, so choosing it
   * sends nothing.
   */
  children?: HighlightOption[];
}

/**
 * Each row holds the end of the text key, the word for the prompt and the event. Key and word are
 * separate because they can differ, as friendly and friendlier do.
 */
const TONES = [
  ['casual', 'casual', 'AI_Casual_Tone'],
  ['confident', 'confident', 'AI_Confident_Tone'],
  ['empathetic', 'empathetic', 'AI_Empathtic_Tone'],
  ['friendly', 'friendlier', 'AI_Friendly_Tone'],
  ['professional', 'professional', 'AI_Professional_Tone'],
] as const;

/** With their texts in the language of the moment. */
export const highlightOptions = (): HighlightOption[] => [
  {
    label: i18n.get(`${TEXTS}.adjust`),
    icon: <ToneIcon />,
    event: 'AI_Adjust_Tone',
    children: TONES.map(([name, word, event]) => ({
      label: i18n.get(`${TEXTS}.adjust.${name}`),
      prompt: `Adjust the tone of the following text to be more ${word}`,
      event,
    })),
  },
  {
    label: i18n.get(`${TEXTS}.shorter`),
    icon: <ShorterIcon />,
    prompt: 'Condense the following text and make it more concise',
    event: 'AI_Quillmate_MakeShorter',
  },
  {
    label: i18n.get(`${TEXTS}.longer`),
    icon: <LongerIcon />,
    prompt: 'Elaborate further on the following text and provide more context or background information',
    event: 'AI_Quillmate_MakeLonger',
  },
  {
    label: i18n.get(`${TEXTS}.bullet-points`),
    icon: <BulletListIcon />,
    prompt: 'Create a concise bulleted list outlining the key takeaways from the following text',
    event: 'AI_Quillmate_CreateBulletPoints',
  },
  {
    label: i18n.get(`${TEXTS}.summarize`),
    icon: <SummaryIcon />,
    prompt: 'Create a concise summary highlighting the most important information in the following text',
    event: 'AI_Quillmate_Summarize',
  },
  { label: i18n.get(`${TEXTS}.close`), icon: <CloseIcon />, startsGroup: true },
];

/**
 * The prompt must be a phrase without a full stop, as the language is joined to it: "Condense …
 * more concise in language locale en_US:". Lines of three quotes then set the text apart from the
 * instruction.
 */
export const highlightPrompt = (prompt: string, locale: string, text: string): string =>
  `${prompt} in language locale ${locale}:\n"""\n${text}\n"""`;
