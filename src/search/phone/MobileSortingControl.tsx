/*
 * Draws a pill that opens a bottom sheet with the sorting options of the open section. A choice in
 * the sheet is kept locally as a position in the list; only the apply button writes the option
 * into the shared sorting, under the id of the section. MobileSectionResults reads it from there
 * for its request, so closing the sheet any other way changes no results.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { ModalBottomSheet } from '@/design/shared/ModalBottomSheet';
import { Badge, Button, cx, RadioGroup, SortIcon } from '@/design/system';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { useMobileSearchState } from './mobileSearchState';
import { SheetHeader } from './SheetHeader';

/**
 * Links the sheet to its heading: the same id goes to aria-labelledby and to the h1 in
 * SheetHeader.
 */
const TITLE_ID = 'search-sorting-title';
/** The ids of the options are unique in the whole document. */
const OPTION = 'search-sorting-';

/** Sorts the open section. */
export function MobileSortingControl() {
  const texts = useTexts();
  const { sections } = useSearchDefinitions();
  const { activeSection, sorting, setSorting } = useMobileSearchState();
  const [isOpen, setIsOpen] = useState(false);
  // Its place, as two options may have one title. Nothing is sorted by it before it is applied.
  const [selected, setSelected] = useState(0);

  // Finds nothing while no single section is open. The options are then empty and the control is
  // not drawn.
  const section = sections.find(({ id }) => id === activeSection);
  const options = section?.sortingOptions ?? [];
  if (options.length === 0 || !section?.isAuthenticated) return null;
  // Stays in step with the options, one title for each, so that a position means the same in both
  // lists. A missing title becomes an empty text rather than dropping out.
  const titles = options.map(({ title }) => i18n.getContent(title) ?? '');
  const current = sorting[section.id];
  // Compares the direction as well, since one key may be offered both ascending and descending.
  // Gives -1 if nothing has been chosen for this section.
  const applied = options.findIndex(({ key, asc }) => key === current?.key && asc === current.asc);
  // The first option counts as the usual order: neither 0 nor -1 marks the pill, 1 and above do.
  const isApplied = applied > 0;
  const label = isApplied
    ? texts.get('searchResult.sorting.applied', titles[applied])
    : texts.get('searchResult.sorting.sort-by');
  const open = () => {
    // Each opening starts from what is applied, so a choice that was left without applying is
    // forgotten. An index of -1 becomes 0, the first option.
    setSelected(Math.max(applied, 0));
    setIsOpen(true);
  };
  const close = () => setIsOpen(false);
  const apply = () => {
    close();
    const option = options[selected];
    // Copies the record, so the other sections keep their sorting.
    if (option) setSorting({ ...sorting, [section.id]: option });
  };
  // The value of a radio button is the prefix and the position. The change handler cuts the prefix
  // off again: "search-sorting-2" leaves "2", which selects the third option.
  return (
    <>
      <button
        type="button"
        className={cx('search-pill sorting', isApplied && 'applied')}
        title={label}
        aria-label={label}
        aria-haspopup="dialog"
        onClick={open}
      >
        <SortIcon />
        {isApplied && <Badge variant="primary" />}
      </button>
      <ModalBottomSheet isOpen={isOpen} onClose={close} className="search-sheet" aria-labelledby={TITLE_ID}>
        <SheetHeader
          id={TITLE_ID}
          title={texts.get('searchResult.sorting')}
          sign={<SortIcon />}
          onClose={close}
        />
        <RadioGroup
          groupLabel={texts.get('searchResult.sorting.group-label')}
          options={titles.map((title, position) => ({
            value: `${OPTION}${position}`,
            label: title,
            name: 'sorting',
            checked: position === selected,
          }))}
          onChange={({ target }) => setSelected(Number(target.value.slice(OPTION.length)))}
        />
        <Button type="button" className="apply" onClick={apply}>
          {texts.get('searchResult.sorting.apply')}
        </Button>
      </ModalBottomSheet>
    </>
  );
}
