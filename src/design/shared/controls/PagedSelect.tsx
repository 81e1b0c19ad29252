import { type KeyboardEvent, type UIEvent, useEffect, useRef, useState } from 'react';
import Select, {
  type ContainerProps,
  components,
  type GroupBase,
  type MenuListProps,
  type Props,
} from 'react-select';
import { useTexts } from '@/core/adapters';
import { defaultOnError } from '@/core/ui/forms';
import { selectComponentOverrides } from './selectStyles';
import { selectTexts } from './selectTexts';

interface OptionPage<Option, More> {
  options: Option[];
  hasMore: boolean;
  /** What the next page needs to know, such as a cursor. */
  additional?: More;
}

/** Finds options for a typed text; `loaded` are those that the menu has, `additional` comes from the last page. */
export type OptionLoader<Option, More = unknown> = (
  text: string,
  loaded: readonly Option[],
  additional?: More,
) => Promise<OptionPage<Option, More>>;

interface PagedSelectProps<Option, IsMulti extends boolean, More>
  extends Omit<Props<Option, IsMulti, GroupBase<Option>>, 'options' | 'isLoading' | 'filterOption'> {
  loadOptions: OptionLoader<Option, More>;
}

/** A select that asks for its options: a page at first, the next ones when the menu is scrolled to its end. */
export function PagedSelect<Option, IsMulti extends boolean = false, More = unknown>({
  loadOptions,
  components: ownParts,
  ...select
}: PagedSelectProps<Option, IsMulti, More>) {
  const { options, isLoading, search, loadMore, tryAgain } = useOptionPages(loadOptions);
  return (
    <Select
      {...selectTexts(useTexts())}
      options={options}
      isLoading={isLoading}
      filterOption={null}
      onInputChange={search}
      onMenuOpen={tryAgain}
      onMenuScrollToBottom={loadMore}
      tabSelectsValue={false}
      components={{ ...(selectComponentOverrides as object), SelectContainer, MenuList, ...ownParts }}
      {...select}
    />
  );
}

/** So many options fill a menu, which can then be scrolled. */
const FULL_MENU = 8;
const TYPING_PAUSE = 200;
const NO_OPTIONS = { options: [], hasMore: false };

function useOptionPages<Option, More>(loadOptions: OptionLoader<Option, More>) {
  const [page, setPage] = useState<OptionPage<Option, More>>(NO_OPTIONS);
  const [isLoading, setIsLoading] = useState(true);
  const request = useRef({ text: '', timer: 0 });

  /** Some loaders leave out a part of what they got: the pages go on until there is something to scroll. */
  const load = async (start: OptionPage<Option, More>) => {
    const current = request.current;
    const enough = start.options.length + FULL_MENU;
    setIsLoading(true);
    let found = start;
    try {
      do {
        const next = await loadOptions(current.text, found.options, found.additional);
        if (current !== request.current) return;
        found = { ...next, options: [...found.options, ...next.options] };
      } while (found.hasMore && found.options.length < enough);
    } catch (error) {
      if (current !== request.current) return;
      // What is there stays, and the end of the menu asks again. Nobody has opened the menu of the first page yet.
      if (found.options.length > 0) defaultOnError(error);
    }
    setPage(found);
    setIsLoading(false);
  };

  const search = (text: string) => {
    if (text === request.current.text) return;
    clearTimeout(request.current.timer);
    setPage(NO_OPTIONS);
    setIsLoading(true);
    request.current = { text, timer: window.setTimeout(load, TYPING_PAUSE, NO_OPTIONS) };
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: the first page is there before the menu opens
  useEffect(() => {
    void load(NO_OPTIONS);
    return () => {
      clearTimeout(request.current.timer);
      request.current = { text: '', timer: 0 };
    };
  }, []);

  return {
    ...page,
    isLoading,
    search,
    loadMore: () => page.hasMore && !isLoading && void load(page),
    /** There may be nothing, or too little to scroll, only because a request was lost. */
    tryAgain() {
      const { options, hasMore } = page;
      const isCutOff = options.length === 0 || (hasMore && options.length < FULL_MENU);
      if (isCutOff && !isLoading) void load(page);
    },
  };
}

/** While nothing is found yet, Enter would send the form around the control. */
function SelectContainer<Option, IsMulti extends boolean>(
  props: ContainerProps<Option, IsMulti, GroupBase<Option>>,
) {
  const { innerProps } = props;
  const onKeyDown = (event: KeyboardEvent<HTMLDivElement>) => {
    innerProps.onKeyDown?.(event);
    if (event.key === 'Enter') event.preventDefault();
  };
  return <components.SelectContainer {...props} innerProps={{ ...innerProps, onKeyDown }} />;
}

/** The control itself notices only wheel and touch; the arrow keys scroll, too. */
function MenuList<Option, IsMulti extends boolean>(props: MenuListProps<Option, IsMulti, GroupBase<Option>>) {
  const onScroll = ({ currentTarget, nativeEvent }: UIEvent<HTMLElement>) => {
    const { scrollTop, clientHeight, scrollHeight } = currentTarget;
    if (scrollTop + clientHeight > scrollHeight - 10)
      props.selectProps.onMenuScrollToBottom?.(nativeEvent as never);
  };
  return <components.MenuList {...props} innerProps={{ ...props.innerProps, onScroll }} />;
}
