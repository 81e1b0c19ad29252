/*
 * Shows the sort in use on a button and offers the others in a menu of two parts: the groups, and
 * the options of the current group. The state is the caller's: a choice goes out through setSortBy
 * and comes back as sortBy, from which the marked items and the lower part are derived.
 */
import {
  ActionMenu,
  ActionMenuContent,
  ActionMenuItem,
  ActionMenuTrigger,
  cx,
  Divider,
  GhostButton,
  SortIcon,
} from '@/design/system';
import { defaultOptionOf, type SortGroup, type SortOption } from '../data/sorting';
import { t } from '../texts';

interface SortMenuProps {
  sortBy: SortOption;
  setSortBy: (option: SortOption) => void;
  options: SortGroup[];
}

/** First by what to sort, then in which direction. */
export function SortMenu({ sortBy, setSortBy, options: groups }: SortMenuProps) {
  // If no group contains sortBy, none is marked and the lower part stays empty.
  const currentGroup = groups.find(({ options }) => options.includes(sortBy));
  // Spread into the items of both parts, so that assistive technology learns the current choice in
  // each. Picking a group sets its default option, so pressing the current group also undoes a
  // changed direction.
  const choice = (isCurrent: boolean) => ({
    role: 'menuitemradio',
    'aria-checked': isCurrent,
    className: cx(isCurrent && 'my-files-sort-current'),
  });
  return (
    <ActionMenu placement="bottom-start">
      <ActionMenuTrigger>
        <GhostButton type="button" variant="secondary" icon={<SortIcon />}>
          {t(`control-bar.sort.selected.${sortBy}`)}
        </GhostButton>
      </ActionMenuTrigger>
      <ActionMenuContent>
        {groups.map((group) => (
          <ActionMenuItem
            key={group.name}
            {...choice(group === currentGroup)}
            onClick={() => setSortBy(defaultOptionOf(group))}
          >
            {t(`control-bar.sort.group.${group.name}`)}
          </ActionMenuItem>
        ))}
        <Divider fullWidth padding={7} />
        <span className="my-files-sort-caption">{t('control-bar.sort.order')}</span>
        {currentGroup?.options.map((option) => (
          <ActionMenuItem key={option} {...choice(option === sortBy)} onClick={() => setSortBy(option)}>
            {t(`control-bar.sort.options.${option}`)}
          </ActionMenuItem>
        ))}
      </ActionMenuContent>
    </ActionMenu>
  );
}
