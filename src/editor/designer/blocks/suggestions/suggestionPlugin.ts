import { type Editor, posToDOMRect } from '@tiptap/core';
import type { ResolvedPos } from '@tiptap/pm/model';
import { type EditorState, Plugin, PluginKey } from '@tiptap/pm/state';
import type { EditorView } from '@tiptap/pm/view';
import type { Range } from '../../editing';
import { openDesignerFlyout } from '../../quick-actions/flyout';
import {
  contentOf,
  type RequestStatus,
  type SuggestionLook,
  SuggestionPanel,
  type SuggestionPanelProps,
} from './SuggestionPanel';

interface SuggestionOptions<Item> {
  key: string;
  editor: Editor;
  /** Ends at the cursor. Its groups are the trigger and the query so far. */
  preCursorRegexp: RegExp;
  /** What follows the cursor and still belongs to the query. */
  postCursorRegexp: RegExp;
  fetchSuggestions: (query: string) => Promise<Item[]>;
  /** How long the query has to stand still before anything is asked, in milliseconds. */
  fetchDebounceTime?: number;
  /** Whether what one chooses could stand here. */
  isAllowedAt?: (place: ResolvedPos) => boolean;
  look: SuggestionLook<Item>;
  /** The range holds the trigger and the query. */
  onSelect: (item: Item, range: Range) => void;
}

interface Match {
  query: string;
  range: Range;
}

/** Suggests what may stand in the place of a text that begins with a sign, such as "@anna". */
export function createSuggestionPlugin<Item>(options: SuggestionOptions<Item>): Plugin {
  const { editor, look, fetchSuggestions, fetchDebounceTime = 0, onSelect } = options;
  let match: Match | undefined;
  let isDismissed = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let flyout: ReturnType<typeof openDesignerFlyout<SuggestionPanelProps<Item>>> | undefined;
  let items: Item[] | undefined;
  let shown: ReturnType<typeof contentOf<Item>>;
  let selected = { index: 0, isByKey: false };
  /** Where one goes on after a choice, until something is typed. */
  let chosenEnd: number | undefined;

  const close = () => {
    flyout?.close();
    flyout = undefined;
  };
  /** Until the query changes. */
  const dismiss = () => {
    isDismissed = true;
    close();
  };
  const end = () => {
    clearTimeout(timer);
    match = undefined;
    items = undefined;
    close();
  };
  const select = (index: number, isByKey = false) => {
    selected = { index, isByKey };
    flyout?.update({ selected });
  };
  const confirm = (item: Item | undefined) => {
    if (item === undefined || !match) return;
    const { range } = match;
    end();
    onSelect(item, range);
    chosenEnd = editor.state.selection.from;
  };

  const show = (query: string, requestStatus: RequestStatus) => {
    const props: SuggestionPanelProps<Item> = {
      look,
      query,
      requestStatus,
      items,
      selected,
      onSelect: select,
      onConfirm: confirm,
    };
    shown = contentOf(look, props);
    if (!shown) close();
    else if (flyout) flyout.update(props);
    else {
      flyout = openDesignerFlyout({
        component: SuggestionPanel<Item>,
        props,
        editor,
        getReferenceRect: () => posToDOMRect(editor.view, match?.range.from ?? 0, match?.range.to ?? 0),
        onClose: dismiss,
      });
    }
  };
  const request = async (query: string) => {
    let requestStatus: RequestStatus = 'success';
    let answer = items;
    try {
      answer = await fetchSuggestions(query);
    } catch {
      requestStatus = 'error';
    }
    // Whoever wrote on, or closed the list, no longer waits for this answer.
    if (match?.query !== query || isDismissed) return;
    if (answer?.length !== items?.length) selected = { index: 0, isByKey: false };
    items = answer;
    show(query, requestStatus);
  };

  const follow = ({ state, editable }: EditorView) => {
    if (!editable || !state.selection.empty) return;
    const earlier = match?.query;
    match = findMatch(state, options);
    if (!match) return end();
    const { query } = match;
    if (query === earlier) return;
    isDismissed = false;
    clearTimeout(timer);
    timer = setTimeout(request, fetchDebounceTime, query);
    if (earlier === undefined) show(query, 'loading');
  };

  const keys: Record<string, (listed: Item[]) => void> = {
    ArrowUp: ({ length }) => select((selected.index - 1 + length) % length, true),
    ArrowDown: ({ length }) => select((selected.index + 1) % length, true),
    Enter: (listed) => confirm(listed[selected.index]),
  };

  return new Plugin({
    key: new PluginKey(options.key),
    view: () => ({ update: follow, destroy: end }),
    props: {
      /** Who types a blank after a choice means the one that came with it. */
      handleTextInput({ state: { doc } }, from, to, text) {
        const isMeant = from === chosenEnd && from === to && text === ' ';
        chosenEnd = undefined;
        return isMeant && doc.textBetween(from - 1, from) === ' ';
      },
      handleKeyDown(_view, event) {
        if (!flyout) return false;
        const { key } = event;
        if (key === 'Tab' || key === 'Escape') dismiss();
        else if (shown?.items && Object.hasOwn(keys, key)) keys[key]?.(shown.items);
        else return false;
        // Tab goes on to where it leads.
        if (key === 'Tab') return false;
        // A form or a dialog around the text would act on it as well.
        event.stopPropagation();
        return true;
      },
    },
  });
}

function findMatch<Item>({ selection }: EditorState, options: SuggestionOptions<Item>): Match | undefined {
  const { $from, from } = selection;
  const [, trigger, typed] = options.preCursorRegexp.exec($from.nodeBefore?.textContent ?? '') ?? [];
  if (trigger === undefined || typed === undefined || options.isAllowedAt?.($from) === false)
    return undefined;
  const [continuation = ''] = options.postCursorRegexp.exec($from.nodeAfter?.textContent ?? '') ?? [];
  return {
    query: typed + continuation,
    range: { from: from - trigger.length - typed.length, to: from + continuation.length },
  };
}
