import { type Editor, Node } from '@tiptap/core';
import { ReactNodeViewRenderer } from '@tiptap/react';
import type { ReactNode } from 'react';
import { createSuggestionPlugin } from '../suggestions/suggestionPlugin';
import { canStandAt, rangeWithBlank, stripNodeMarks } from './inlineNodes';
import { MentionSuggestionItem, MentionView } from './MentionView';

export interface MentionSuggestion {
  /** Of the person in the owner's system. */
  id: string;
  name: string;
  description?: string;
  imageUrl?: string;
}

export type MentionType = 'current-user' | 'other-user' | 'no-access-user';

export interface MentionOptions {
  /** Asked with every new query, also with the empty one right after "@". */
  getSuggestions: (query: string) => Promise<MentionSuggestion[]>;
  /** Stored mentions may have no id. */
  getMentionType: (id: string | null) => MentionType | Promise<MentionType>;
  suggestionsFooter?: ReactNode;
}

/** One object: chips ask again when the function is another one. */
const defaults: MentionOptions = {
  getSuggestions: async () => [],
  getMentionType: () => 'other-user',
};

/** "@" with one or more words, in the letters of any name; a second blank in a row ends it. */
const MENTION_TRIGGER_PATTERN = /(?:^|\s)(@)((?:[\p{L}\p{M}\d]+(?: [\p{L}\p{M}\d]+)* ?)?)$/u;
const MENTION_CONTINUATION_PATTERN = /^[\p{L}\p{M}\d]*/u;

/** Names a person in the text. Who there is, and what each may see, the owner knows. */
export const Mention = Node.create<MentionOptions>({
  name: 'mention',
  group: 'inline',
  inline: true,
  atom: true,
  selectable: true,
  marks: '',
  priority: 101,

  addOptions: () => defaults,

  addAttributes: () => ({
    name: { default: null, rendered: false },
    externalId: { default: null, rendered: false },
  }),

  renderHTML: () => ['div'],
  renderText: ({ node }) => (node.attrs.name ? `@${node.attrs.name}` : ''),
  addNodeView: () => ReactNodeViewRenderer(MentionView, { as: 'span' }),

  addKeyboardShortcuts: () => ({ Backspace: ({ editor }) => shortenMention(editor) }),

  addProseMirrorPlugins() {
    const { editor, name } = this;
    const { getSuggestions, getMentionType, suggestionsFooter } = this.options;
    return [
      stripNodeMarks(name),
      createSuggestionPlugin<MentionSuggestion>({
        key: 'mentionSuggestion',
        editor,
        preCursorRegexp: MENTION_TRIGGER_PATTERN,
        postCursorRegexp: MENTION_CONTINUATION_PATTERN,
        fetchSuggestions: getSuggestions,
        isAllowedAt: canStandAt(name),
        look: {
          texts: {
            instructions: 'extensions.mention.screen-reader.instructions',
            loading: 'extensions.mention.loading',
            empty: 'extensions.mention.no-results',
            failed: 'extensions.mention.request-failed',
          },
          toText: (person) => person.name,
          renderItem: (person) => <MentionSuggestionItem {...person} getMentionType={getMentionType} />,
          suggestionsFooter,
        },
        onSelect(person, range) {
          const mention = { type: name, attrs: { name: person.name, externalId: person.id } };
          editor
            .chain()
            .focus()
            .insertContentAt(rangeWithBlank(editor, range), [mention, { type: 'text', text: ' ' }])
            .run();
        },
      }),
    ];
  },
});

/** Takes the last word off the name before the cursor. With its only word the search begins anew. */
function shortenMention(editor: Editor): boolean {
  const { selection, tr, schema } = editor.state;
  const { nodeBefore } = selection.$from;
  if (!selection.empty || nodeBefore?.type.name !== 'mention') return false;
  const start = selection.from - nodeBefore.nodeSize;
  const name = String(nodeBefore.attrs.name ?? '');
  const end = name.lastIndexOf(' ');
  if (end < 0) tr.replaceWith(start, selection.from, schema.text('@'));
  else tr.setNodeAttribute(start, 'name', name.slice(0, end));
  editor.view.dispatch(tr.scrollIntoView());
  return true;
}
