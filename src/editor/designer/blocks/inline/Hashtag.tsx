/*
 * Keeps a hashtag as an inline node that holds its own text, "#" included. Pasted text is turned
 * into such nodes by the paste rule, and a chosen suggestion by `onSelect`; the plugin from
 * `hashtagTyping` comes last, so that an open suggestion list gets the keys first.
 */
import { Node, PasteRule } from '@tiptap/core';
import { createSuggestionPlugin } from '../suggestions/suggestionPlugin';
import { hashtagAt, hashtagTyping, plainWhatIsNone } from './hashtagTyping';
import { canStandAt, rangeWithBlank, stripNodeMarks } from './inlineNodes';
import './hashtag.css';

interface HashtagOptions {
  /** Asked with the text from "#" on. */
  getSuggestions: (query: string) => Promise<string[]>;
}

/** A word by which the text is found later, such as "#safety". */
export const Hashtag = Node.create<HashtagOptions>({
  name: 'hashtag',
  group: 'inline',
  inline: true,
  content: 'text*',
  marks: '',
  selectable: false,
  priority: 101,

  // Without a source of suggestions the list is simply empty.
  addOptions: () => ({ getSuggestions: async () => [] }),
  renderHTML: () => ['span', { class: 'designer-hashtag', 'data-testid': 'hashtag' }, 0],

  addPasteRules() {
    const isAllowedAt = canStandAt(this.name);
    return [
      new PasteRule({
        find: /(?:^|\s)#[a-z\d]+/gi,
        handler: ({ state, range, match }) => {
          const tag = match[0].trimStart();
          // The match may include the blank before "#". For " #safety" `tag` has 7 characters, so
          // counting back from the end leaves the blank outside the node.
          const start = range.to - tag.length;
          // Where a hashtag may not stand, the pasted words remain plain text.
          if (!isAllowedAt(state.doc.resolve(start))) return null;
          state.tr.replaceWith(start, range.to, this.type.create(null, state.schema.text(tag)));
        },
      }),
    ];
  },

  addProseMirrorPlugins() {
    const { editor, name, type } = this;
    const { getSuggestions } = this.options;
    return [
      stripNodeMarks(name),
      plainWhatIsNone(type),
      // Before the next one: Enter belongs to an open list first.
      createSuggestionPlugin<string>({
        key: 'hashtagSuggestion',
        editor,
        preCursorRegexp: /(?:^|\s)(#)([a-z\d]*)$/i,
        postCursorRegexp: /^[a-z\d]*/i,
        // The "#" is matched apart from the query, so it is put back for the source.
        fetchSuggestions: (query) => getSuggestions(`#${query}`),
        // The first test lets suggestions open inside an existing hashtag too, so that it can be
        // changed.
        isAllowedAt: (place) => place.parent.type === type || canStandAt(name)(place),
        look: {
          texts: {
            instructions: 'extensions.hashtag.screen-reader.instructions',
            loading: 'extensions.hashtag.loading',
          },
          toText: (tag) => tag,
          renderItem: (tag) => <bdi>{tag}</bdi>,
        },
        onSelect(tag, range) {
          // Inside a hashtag the whole of it is replaced, not just the typed part, which would put
          // one node into another.
          const whole = hashtagAt(editor.state.doc.resolve(range.to)) ?? range;
          // Suggestions may come with or without "#": "safety" and "#safety" both give "#safety".
          const text = tag.startsWith('#') ? tag : `#${tag}`;
          editor
            .chain()
            .focus()
            .insertContentAt(rangeWithBlank(editor, whole), [
              { type: name, content: [{ type: 'text', text }] },
              { type: 'text', text: ' ' },
            ])
            .run();
        },
      }),
      hashtagTyping(type),
    ];
  },
});
