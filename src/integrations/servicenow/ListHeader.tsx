/*
 * Draws the controls above the tickets: the title, the choice of the kind, the inbox, a menu and
 * the filters. It keeps no state of its own. Values come down as props, and what the user does
 * goes back up through the callbacks, so the owner of the list decides what is read again.
 */
import { useTexts } from '@/core/adapters';
import {
  ActionMenu,
  ActionMenuContent,
  ActionMenuItem,
  ActionMenuLinkItem,
  ActionMenuTrigger,
  EllipsisIcon,
  IconButton,
  PlusIcon,
  RefreshIcon,
} from '@/design/system';
import { Filters } from './filters/Filters';
import type { TableFiltering, TableSorting } from './filters/useTicketFilters';
import { InboxControl } from './inbox/InboxControl';
import { useServiceNowLink } from './parts';
import { TicketTypeSelect } from './TicketTypeSelect';
import type { TicketType } from './ticketTypes';

/**
 * The owner creates filtering and sorting with its hooks and also builds the list's query from
 * them. They have to be the same objects here, or the controls would show something other than the
 * list.
 */
interface ListHeaderProps {
  type: TicketType;
  onTypeChange: (type: TicketType) => void;
  /**
   * When empty, no heading is drawn.
   */
  widgetTitle: string;
  filtering: TableFiltering;
  sorting: TableSorting;
  onRefresh: () => void;
  /**
   * Handed on to the filters; the owner puts the text into its query.
   */
  onSearchChange: (text: string) => void;
}

/** Stands above the list in all of its states. */
export function ListHeader(props: ListHeaderProps) {
  const { type, onTypeChange, widgetTitle, filtering, sorting, onRefresh, onSearchChange } = props;
  return (
    <div className="service-now__header">
      <div className="service-now__actions">
        <div>
          {widgetTitle && <h1>{widgetTitle}</h1>}
          <TicketTypeSelect value={type} onChange={onTypeChange} />
        </div>
        <InboxControl />
        <TicketsMenu type={type} onRefresh={onRefresh} />
      </div>
      <Filters {...{ filtering, sorting, onSearchChange }} />
    </div>
  );
}

/**
 * Refreshing is offered for each kind, adding only where the table is 'incident'.
 */
function TicketsMenu({ type, onRefresh }: Pick<ListHeaderProps, 'type' | 'onRefresh'>) {
  const texts = useTexts();
  // Makes an address from a description: { type: 'list', tableName: 'incident' } becomes the one
  // that the add item opens in a new tab.
  const link = useServiceNowLink();
  // The trigger shows just an icon, so this title is the only text that it is given.
  const title = texts.get('widgets.service-now.action-menu-title');
  return (
    <ActionMenu placement="bottom-end">
      <ActionMenuTrigger>
        <IconButton
          type="button"
          variant="secondary"
          className="service-now__control"
          title={title}
          icon={<EllipsisIcon />}
        />
      </ActionMenuTrigger>
      <ActionMenuContent className="service-now__menu">
        <ActionMenuItem icon={<RefreshIcon />} onClick={onRefresh}>
          {texts.get('widgets.service-now.refresh-button-title')}
        </ActionMenuItem>
        {/* Incident tasks are not for everybody to add. */}
        {type.table === 'incident' && (
          <ActionMenuLinkItem
            icon={<PlusIcon />}
            href={link({ type: 'list', tableName: type.table })}
            target="_blank"
            rel="noopener noreferrer"
          >
            {texts.get('widgets.service-now.add-button-title')}
          </ActionMenuLinkItem>
        )}
      </ActionMenuContent>
    </ActionMenu>
  );
}
