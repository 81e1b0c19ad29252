import { i18n } from '@/core/i18n';
import type { SimpleTrackingEvent } from '@/core/tracking';
import { AiIcon, CloseIcon } from '@/design/system';
import { DraftIcon, IdeaIcon } from './icons';
import type { MenuOption } from './OptionMenu';

const TEXTS = 'editor.field.rich-text.plugin.in-editor-ai-plugin';

export interface SlashOption extends MenuOption {
  /** Begins the prompt. */
  promptText?: string;
  /** Absent for what closes the menu. */
  event?: SimpleTrackingEvent;
}

/** With their texts in the language of the moment. */
const slashOptions = (): SlashOption[] => [
  { label: i18n.get(`${TEXTS}.custom-prompt`), icon: <AiIcon />, event: 'UsePrompt' },
  {
    label: i18n.get(`${TEXTS}.draft`),
    promptText: i18n.get(`${TEXTS}.draft-prompt`),
    icon: <DraftIcon />,
    event: 'CreateDraft',
  },
  {
    label: i18n.get(`${TEXTS}.ideas`),
    promptText: i18n.get(`${TEXTS}.ideas-prompt`),
    icon: <IdeaIcon />,
    event: 'GenerateIdeas',
  },
  { label: i18n.get(`${TEXTS}.close`), icon: <CloseIcon />, startsGroup: true },
];

/** Those that hold what somebody has typed behind the slash. */
export const matchSlashOptions = (query: string): SlashOption[] =>
  slashOptions().filter(({ label }) => splitByQuery(label, query).length > 1);

/** A label with the places of the query as parts of their own. */
export function splitByQuery(label: string, query: string): string[] {
  const searched = query.replace(/^\//, '');
  if (searched === ' ') return [label];
  if (searched === '') return ['', label];
  const literal = searched.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');
  return label.split(new RegExp(`(${literal})`, 'gi'));
}
