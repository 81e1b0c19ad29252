import { memo, type ReactNode, useLayoutEffect, useRef } from 'react';
import { cx, LoadingSpinner } from '@/design/system';
import { keepSelection } from '../../frames/tools';
import { designerText } from '../../texts';
import './suggestions.css';

export type RequestStatus = 'loading' | 'success' | 'error';

/** How an owner shows what it suggests. */
export interface SuggestionLook<Item> {
  /** Text keys. A state without a text shows nothing. */
  texts: { instructions: string; loading?: string; empty?: string; failed?: string };
  renderItem: (item: Item) => ReactNode;
  /** What the item is called when it is read out. */
  toText: (item: Item) => string;
  suggestionsFooter?: ReactNode;
}

interface Found<Item> {
  requestStatus: RequestStatus;
  /** The last that were found; until there are newer ones, they stay. */
  items: Item[] | undefined;
}

export interface SuggestionPanelProps<Item> extends Found<Item> {
  look: SuggestionLook<Item>;
  query: string;
  selected: { index: number; isByKey: boolean };
  onSelect: (index: number) => void;
  onConfirm: (item: Item) => void;
}

/** What there is to see: the items, a text, or nothing. */
export function contentOf<Item>({ texts }: SuggestionLook<Item>, { requestStatus, items }: Found<Item>) {
  if (requestStatus === 'error' && texts.failed) return { text: texts.failed };
  if (items?.length) return { items };
  if (requestStatus === 'loading') return texts.loading ? { loading: texts.loading } : undefined;
  return texts.empty ? { text: texts.empty } : undefined;
}

/** Stands beside the text while somebody writes; the keys come from the editor. */
export function SuggestionPanel<Item>(props: SuggestionPanelProps<Item>) {
  const content = contentOf(props.look, props);
  return (
    <div ref={keepSelection} data-testid="suggestion-list" className="designer-suggestions">
      {content?.items && <SuggestionList {...props} items={content.items} />}
      {content?.text && (
        <p role="status" className="designer-suggestions__status">
          {designerText(content.text)}
        </p>
      )}
      {content?.loading && (
        <div data-testid="loading-spinner" className="designer-suggestions__status">
          <LoadingSpinner sizing="24px" a11yDescription={designerText(content.loading)} />
        </div>
      )}
    </div>
  );
}

function SuggestionList<Item>(props: SuggestionPanelProps<Item> & { items: Item[] }) {
  const { look, items, query, selected, onSelect, onConfirm } = props;
  const list = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (selected.isByKey) list.current?.children[selected.index]?.scrollIntoView({ block: 'nearest' });
  }, [selected]);
  const selectedItem = items[selected.index];
  const suggestionsLength = items.length;
  const texts = 'extensions.suggestions.screen-reader';
  return (
    <>
      <div ref={list} className="designer-suggestions__items">
        {items.map((item, index) => (
          <SuggestionButton
            // biome-ignore lint/suspicious/noArrayIndexKey: owners may suggest the same twice
            key={index}
            {...{ look, item, index, onSelect, onConfirm }}
            isSelected={index === selected.index}
          />
        ))}
      </div>
      {look.suggestionsFooter && <div className="designer-suggestions__footer">{look.suggestionsFooter}</div>}
      <div className="a11y-description">
        <output>{designerText(look.texts.instructions)}</output>
        <output>
          {designerText(`${texts}.${query ? 'query' : 'no-query'}`, { suggestionsLength, query })}
        </output>
        <output aria-live="assertive">
          {selectedItem !== undefined &&
            designerText(`${texts}.selected`, {
              selectedName: look.toText(selectedItem),
              selectedIndex: selected.index + 1,
              suggestionsLength,
            })}
        </output>
      </div>
    </>
  );
}

interface SuggestionButtonProps<Item>
  extends Pick<SuggestionPanelProps<Item>, 'look' | 'onSelect' | 'onConfirm'> {
  item: Item;
  index: number;
  isSelected: boolean;
}

/** Lists may be long: only what changes is drawn again. */
const SuggestionButton = memo(function SuggestionButton<Item>(props: SuggestionButtonProps<Item>) {
  const { look, item, index, isSelected, onSelect, onConfirm } = props;
  return (
    <button
      type="button"
      // The keys stay with the text.
      tabIndex={-1}
      aria-current={isSelected}
      className={cx('designer-suggestion', isSelected && 'designer-suggestion--selected')}
      onPointerMove={() => !isSelected && onSelect(index)}
      onClick={() => onConfirm(item)}
    >
      {look.renderItem(item)}
    </button>
  );
}) as <Item>(props: SuggestionButtonProps<Item>) => ReactNode;
