/*
 * Draws a searchable menu of pages and actions inside a cmdk Command. Choosing a page swaps the
 * list and clears the search, while choosing an action runs it, closes the menu and returns the
 * focus to the editor. Typing updates the search state and also tells the caller whether anything
 * fits. Pages with a fixed list are filtered on the spot; asynchronous ones are queried anew for
 * each search text.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import type { Editor } from '@tiptap/core';
import { Command, defaultFilter } from 'cmdk';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { LoadingSpinner } from '@/design/system';
import { isMacPlatform, keyLabel } from '../sidebar/keyLabel';
import {
  findQuickActionPages,
  type QuickAction,
  type QuickActionAsyncPage,
  type QuickActionPage,
} from '../storages';
import { designerText } from '../texts';
import './quickActions.css';

interface QuickActionsMenuProps {
  editor: Editor;
  /** In place of the list of all pages. */
  firstPage?: QuickActionPage;
  /** Called with what is looked for, and whether anything there fits. */
  onSearch?: (search: string, hasMatch: boolean) => void;
  /** Hands over what somebody who types fast has written before the menu could take it. */
  takeWritten?: () => string;
  onCancel: () => void;
}

type Choice = QuickAction | QuickActionPage;

/** Pages of actions that typing narrows; from each one the way leads only further in. */
export function QuickActionsMenu(props: QuickActionsMenuProps) {
  const { editor, firstPage, onSearch, takeWritten, onCancel } = props;
  const [pageId, setPageId] = useState<string>();
  const [search, setSearch] = useState('');
  // A ref, because follow needs the value of this moment and a change of it needs no new
  // rendering.
  const isComposing = useRef(false);
  const input = useRef<HTMLInputElement>(null);
  // The focus moves first, so that later keys reach the input; only then is the text written so
  // far taken out of the document and used as the search.
  const begin = useEffectEvent(() => {
    input.current?.focus();
    const written = takeWritten?.();
    if (written) lookFor(written);
  });
  useEffect(() => {
    // Taking the written text changes the document, so it must not happen for a menu that is
    // already gone: unmounting cancels the timer.
    const timer = setTimeout(() => begin());
    return () => clearTimeout(timer);
  }, []);

  const pages = editor.storage.quickActions?.pages ?? [];
  // Without a chosen id this falls back to firstPage; if that is absent too, page stays undefined
  // and the list of all pages is shown.
  const page = findQuickActionPages(pages).find(({ id }) => id === pageId) ?? firstPage;
  const choose = (choice: Choice) => {
    if (choice.type !== 'action') {
      setPageId(choice.id);
      // Set directly and not through lookFor, so onSearch hears nothing of this reset.
      setSearch('');
      input.current?.focus();
      return;
    }
    choice.doAction();
    onCancel();
    editor.commands.focus();
  };
  // An entry without an isAvailable function counts as available. The others are asked again at
  // each rendering.
  const available = (page?.type === 'sync-page' ? page.items : pages).filter(
    ({ isAvailable }) => !isAvailable || isAvailable(),
  );
  // Uses the same matcher and the same two keywords as the list, so what the caller hears agrees
  // with what the list shows.
  const follow = (text: string) => {
    const fits = ({ id, label }: Choice) => matchKeywords('', text, [id, label]) > 0;
    // Half a syllable fits nothing yet.
    onSearch?.(text, isComposing.current || available.some(fits));
  };
  const lookFor = (text: string) => {
    setSearch(text);
    follow(text);
  };
  // At the end of a composition the flag is cleared before follow runs; otherwise the finished
  // text would still be reported as fitting.
  const setComposing = (value: boolean) => () => {
    isComposing.current = value;
    if (!value) follow(input.current?.value ?? '');
  };
  return (
    <Command
      label={designerText('extensions.quick-actions.label')}
      data-testid="quick-actions"
      className="designer-quick-actions"
      filter={matchKeywords}
      loop
    >
      <Command.Input
        ref={input}
        value={search}
        onValueChange={lookFor}
        onCompositionStart={setComposing(true)}
        onCompositionEnd={setComposing(false)}
        aria-label={designerText('extensions.quick-actions.label')}
      />
      <Command.List label={designerText(page?.label ?? 'extensions.quick-actions.label')}>
        {page?.type === 'async-page' ? (
          <AsyncEntries page={page} search={search} onChoose={choose} />
        ) : (
          <>
            <Command.Empty role="status">{designerText('extensions.quick-actions.no-results')}</Command.Empty>
            <Entries label={page?.label} items={available} onChoose={choose} />
          </>
        )}
      </Command.List>
    </Command>
  );
}

/** What an entry is called in the code stays the same in every language. */
const matchKeywords = (_value: string, search: string, keywords: string[] = []) =>
  defaultFilter(keywords.join(' '), search);

interface EntriesProps {
  label: string | undefined;
  items: Choice[];
  onChoose: (choice: Choice) => void;
  /**
   * Shown in the group above the items, such as a spinner or an error message.
   */
  children?: ReactNode;
}

/**
 * The index makes values unique: one action registered at places 0 and 2 gets two values, so cmdk
 * can tell the entries apart. Searching ignores the value and looks at the keywords, which are id
 * and label.
 */
const Entries = ({ label, items, onChoose, children }: EntriesProps) => (
  <Command.Group heading={label && designerText(label)}>
    {children}
    {items.map((item, index) => (
      <Command.Item
        // The same action may be registered twice.
        // biome-ignore lint/suspicious/noArrayIndexKey: the order is that of the registrations
        key={`${index} ${item.id}`}
        value={`${index} ${item.id}`}
        keywords={[item.id, item.label]}
        onSelect={() => onChoose(item)}
      >
        {'preview' in item && item.preview && (
          <span className="designer-quick-actions__preview">{item.preview}</span>
        )}
        {designerText(item.label)}
        {item.type === 'action' && item.shortcut && (
          <kbd>{item.shortcut.map((key) => keyLabel(key, isMacPlatform())).join(' + ')}</kbd>
        )}
      </Command.Item>
    ))}
  </Command.Group>
);

interface AsyncEntriesProps extends Pick<EntriesProps, 'onChoose'> {
  page: QuickActionAsyncPage;
  search: string;
}

/** Entries that are looked up. Answers to an earlier search text no longer count. */
function AsyncEntries({ page, search, onChoose }: AsyncEntriesProps) {
  // The search text is part of the query key, so an answer for "he" is stored under "he" and
  // cannot appear once "hea" is looked for. Until there is data the list is empty, and without
  // retries a failure shows its message at once.
  const queryClient = useQueryClient();
  const {
    data = [],
    isFetching,
    isError,
  } = useQuery({
    queryKey: ['quick-actions', page.id, search],
    queryFn: () => page.getItems(queryClient, search),
    staleTime: 0,
    retry: false,
  });
  // The answers still pass through the filter of the surrounding Command: an item whose id and
  // label do not match the search text stays hidden.
  return (
    <Entries label={page.label} items={data} onChoose={onChoose}>
      {isFetching && (
        <Command.Loading>
          <LoadingSpinner sizing="24px" a11yDescription="page loading" />
        </Command.Loading>
      )}
      {isError && <p role="alert">{designerText('extensions.mention.request-failed')}</p>}
    </Entries>
  );
}
