/*
 * Draws the emoji picker: tabs for a search and for the categories, above a line that previews the
 * emoji under pointer or focus. `EmojiPicker` owns the list and the preview; buttons report to it
 * through `onPreview` and hand the choice to `onChoose`. The list is long, so the parts between
 * are memoized and rely on getting the same arrays and functions again. `EmojiGrid` moves the
 * focus by arrow keys for whatever sections it holds.
 */
import { type KeyboardEvent, memo, type ReactNode, useEffect, useMemo, useState } from 'react';
import { readingKey } from '@/core/ui/arrowKeys';
import { useDebounce } from '@/design/shared/hooks';
import { IconButton, LoadingSpinner, SearchInput, TabGroup } from '@/design/system';
import { designerText } from '../../texts';
import {
  categoriesOf,
  type EmojiCategory,
  type EmojiRecord,
  getEmojis,
  getFrequentlyUsedEmojis,
  loadEmojis,
  searchEmojis,
} from './emojis';

const TEXTS = 'extensions.emoji';

interface ChoiceProps {
  onChoose: (emoji: EmojiRecord) => void;
  /** The emoji under the pointer. */
  onPreview: (emoji: EmojiRecord | undefined) => void;
}

export function EmojiPicker({ onChoose }: Pick<ChoiceProps, 'onChoose'>) {
  // A list loaded earlier is there on the first render, so no spinner flashes up.
  const [emojis, setEmojis] = useState(getEmojis);
  const [isFailed, setFailed] = useState(false);
  // Changes with each button the pointer crosses. `EmojiTabs` gets only the setter, which stays
  // the same, so it is not drawn again as long as `onChoose` stays the same too.
  const [preview, setPreview] = useState<EmojiRecord>();
  useEffect(() => {
    loadEmojis().then(setEmojis, () => setFailed(true));
  }, []);
  return (
    <div data-testid="emoji-picker" className="designer-emoji-picker">
      {emojis.length === 0 && !isFailed && (
        <LoadingSpinner sizing="24px" a11yDescription={designerText('extensions.mention.loading')} />
      )}
      {isFailed && <p role="alert">{designerText('extensions.mention.request-failed')}</p>}
      {emojis.length > 0 && <EmojiTabs emojis={emojis} onChoose={onChoose} onPreview={setPreview} />}
      <div className="designer-emoji-picker__preview">{preview && <EmojiLine {...preview} />}</div>
    </div>
  );
}

/** There are some two thousand buttons: they are drawn again only when they change. */
const EmojiTabs = memo(function EmojiTabs({ emojis, ...choice }: ChoiceProps & { emojis: EmojiRecord[] }) {
  const categories = useMemo(() => categoriesOf(emojis), [emojis]);
  // A category without `iconEmoji` gets no tab; its emojis are found in the first tab, which lists
  // all categories while nothing is searched.
  return (
    <TabGroup height={40} border tabIndexOnTabPanel={false}>
      <TabGroup.Tab title={<TabIcon label={designerText(`${TEXTS}.search-label`)}>🔍</TabIcon>}>
        <EmojiSearchView emojis={emojis} categories={categories} {...choice} />
      </TabGroup.Tab>
      {categories
        .filter(({ iconEmoji }) => iconEmoji)
        .map(({ id, iconEmoji, emojis: inCategory }) => (
          <TabGroup.Tab key={id} title={<TabIcon label={categoryName(id)}>{iconEmoji}</TabIcon>}>
            <EmojiGrid onPreview={choice.onPreview}>
              <EmojiCategorySection title={categoryName(id)} emojis={inCategory} {...choice} />
            </EmojiGrid>
          </TabGroup.Tab>
        ))}
    </TabGroup>
  );
});

/**
 * Each category id needs a text under this key, such as `extensions.emoji.categories.people`.
 */
const categoryName = (id: string) => designerText(`${TEXTS}.categories.${id}`);

const TabIcon = ({ label, children }: { label: string; children: ReactNode }) => (
  <span role="img" aria-label={label} title={label}>
    {children}
  </span>
);

interface SearchViewProps extends ChoiceProps {
  emojis: EmojiRecord[];
  categories: EmojiCategory[];
}

function EmojiSearchView({ emojis, categories, ...choice }: SearchViewProps) {
  const [query, setQuery] = useState('');
  const settled = useDebounce(query, 300);
  // Read once, so the order stays put while the view is open.
  const [frequent] = useState(() => getFrequentlyUsedEmojis(emojis, 20));
  const label = designerText(`${TEXTS}.search-label`);
  // An emptied field shows everything at once.
  const searched = query && settled;
  // `undefined` means no search, an empty array a search without a hit. After typing "cat",
  // `settled` is still empty for 300 ms and the categories stay; after clearing the field, `query`
  // is empty and they return at once, although `settled` still holds "cat".
  const found = useMemo(() => (searched ? searchEmojis(searched, emojis) : undefined), [searched, emojis]);
  // Sections without emojis are filtered out below together with their titles, as the frequent
  // ones are before any use was counted.
  const sections = found
    ? [{ id: 'found', title: designerText(`${TEXTS}.search-results-label`), emojis: found }]
    : [
        { id: 'frequent', title: designerText(`${TEXTS}.frequently-used-label`), emojis: frequent },
        ...categories.map((category) => ({ ...category, title: categoryName(category.id) })),
      ];
  return (
    <>
      <div className="designer-emoji-picker__search">
        <SearchInput
          // On a phone the keyboard would cover half of them.
          autoFocus={matchMedia('(pointer: fine)').matches}
          width="100%"
          placeholder={label}
          aria-label={label}
          value={query}
          onChange={({ target }) => setQuery(target.value)}
          onClear={() => setQuery('')}
        />
      </div>
      <EmojiGrid onPreview={choice.onPreview}>
        {found?.length === 0 && <p role="status">{designerText(`${TEXTS}.no-results`)}</p>}
        {sections
          .filter((section) => section.emojis.length > 0)
          .map((section) => (
            <EmojiCategorySection
              key={section.id}
              title={section.title}
              emojis={section.emojis}
              {...choice}
            />
          ))}
      </EmojiGrid>
    </>
  );
}

interface SectionProps extends ChoiceProps {
  title: string;
  emojis: EmojiRecord[];
}

/**
 * While one types and the query has not settled, the sections get the same arrays as before, so
 * only the field is drawn again.
 */
const EmojiCategorySection = memo(function EmojiCategorySection(props: SectionProps) {
  const { title, emojis, onChoose, onPreview } = props;
  // The height is an estimate for a section laid out without its contents: 32px for the title and
  // 40px a row. With 20 emojis that is 3 rows of 8, so 32 + 120 = 152px; `auto` lets the browser
  // prefer a size it has already seen.
  return (
    <section
      className="designer-emoji-section"
      style={{ containIntrinsicHeight: `auto ${32 + 40 * Math.ceil(emojis.length / COLUMNS)}px` }}
    >
      <h3>{title}</h3>
      <div className="designer-emoji-section__emojis">
        {emojis.map((emoji, index) => (
          <IconButton
            key={emoji.id}
            type="button"
            variant="secondary"
            icon={emoji.value}
            title={emoji.name}
            // The arrows lead to the others.
            tabIndex={index === 0 ? 0 : -1}
            onClick={() => onChoose(emoji)}
            onPointerEnter={() => onPreview(emoji)}
            onFocus={() => onPreview(emoji)}
          />
        ))}
      </div>
    </section>
  );
});

export const EmojiLine = ({ id, name, value }: EmojiRecord) => (
  <>
    <span className="designer-emoji">{value}</span>
    <span className="designer-emoji-name">
      {name} <small>:{id}:</small>
    </span>
  </>
);

/**
 * Used for the estimated height and for the steps up and down, so it has to equal the number of
 * buttons the grid shows in a row.
 */
const COLUMNS = 8;
const STEPS: Record<string, number> = {
  ArrowRight: 1,
  ArrowLeft: -1,
  ArrowDown: COLUMNS,
  ArrowUp: -COLUMNS,
};

/** Tab leads to the first button of each category; the arrows go on from there. */
const EmojiGrid = ({ onPreview, children }: Pick<ChoiceProps, 'onPreview'> & { children: ReactNode }) => (
  <div
    role="none"
    className="designer-emoji-picker__grid"
    onKeyDown={moveFocus}
    onPointerLeave={() => onPreview(undefined)}
  >
    {children}
  </div>
);

function moveFocus(event: KeyboardEvent<HTMLElement>): void {
  const step = STEPS[readingKey(event)];
  // Other keys, Tab and Enter among them, keep their usual effect.
  if (!step) return;
  // The arrows would otherwise scroll the grid as well.
  event.preventDefault();
  // All buttons of the grid in page order, so the arrows cross from one section into the next.
  // There a step of 8 need not keep the column, as the last row of a section may be short.
  const buttons = [...event.currentTarget.querySelectorAll('button')];
  const index = buttons.indexOf(event.target as HTMLButtonElement) + step;
  // Steps beyond the ends stop at the first or last button: Up from index 3 gives -5, so 0; Down
  // from 98 of 100 gives 106, so 99.
  buttons[Math.max(0, Math.min(index, buttons.length - 1))]?.focus();
}
