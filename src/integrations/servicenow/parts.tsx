/*
 * Holds the pieces that the widget's views share: empty and failure states, count badge, sheet
 * header, record links and times. ServiceNowFailure is an empty state with a fixed picture and a
 * retry button. Texts are looked up by keys under one prefix, and links are built on the address
 * of the connected instance.
 */
import type { ReactNode } from 'react';
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { retryFocus } from '@/core/ui/retryFocus';
import { Badge, BellIcon, Button, CloseIcon, IconButton } from '@/design/system';
import { FormattedDate } from '../FormattedDate';
import { useServiceNowInstanceUrl } from './connection';
import { Clipboard, Lens, Warning } from './illustrations';

const TEXTS = 'widgets.service-now';

/**
 * The keys are the values that `iconType` accepts. They choose the picture alone; the texts depend
 * on `name`, so one picture can serve several messages.
 */
const PICTURES = {
  'no-incidents': <Clipboard mark="pencil" />,
  'no-tickets': <Clipboard mark="check" />,
  'no-results': <Lens />,
  error: <Warning />,
  'no-notifications': <BellIcon width={50} height={50} className="text-icon-neutral-weak" />,
};

interface EmptyStateProps {
  iconType: keyof typeof PICTURES;
  /** The part of the text keys that names what has happened. */
  name: string;
  button?: { text: string; onClick: () => void };
  /**
   * Put on the heading, so that a popup or sheet around it can take its name from there.
   */
  titleId?: string;
}

/** Stands in for a list that is empty or cannot be shown. */
export function ServiceNowEmptyState({ iconType, name, button, titleId }: EmptyStateProps) {
  const texts = useTexts();
  return (
    <div className="service-now__empty">
      <span aria-hidden="true">{PICTURES[iconType]}</span>
      <h3 id={titleId}>{texts.get(`${TEXTS}.empty-state.${name}.title`)}</h3>
      <p>{texts.get(`${TEXTS}.empty-state.${name}.description`)}</p>
      {button && (
        <Button ref={retryFocus} type="button" onClick={button.onClick}>
          {button.text}
        </Button>
      )}
    </div>
  );
}

/**
 * `void` drops what `retry` returns, often a promise, since nothing here waits for it; the outcome
 * shows through the query.
 */
export function ServiceNowFailure({ retry }: { retry: () => unknown }) {
  const text = useTexts().get('error.page.button');
  return (
    <ServiceNowEmptyState iconType="error" name="error" button={{ text, onClick: () => void retry() }} />
  );
}

/** How many, up to "9+". */
export const CountBadge = ({ count }: { count: number }) =>
  count > 0 && <Badge value={count} truncate variant="primary" position="inline" />;

interface ServiceNowSheetHeaderProps {
  id: string;
  title: ReactNode;
  count?: number;
  /** Before the title: an icon, or the way back. */
  lead?: ReactNode;
  onClose: () => void;
}

/**
 * The count starts at 0, for which CountBadge renders nothing, so a sheet without a count just
 * leaves it out. The `id` goes on the heading for the sheet to refer to.
 */
export function ServiceNowSheetHeader({ id, title, count = 0, lead, onClose }: ServiceNowSheetHeaderProps) {
  const label = useTexts().get(`${TEXTS}.close`);
  return (
    <header className="service-now__sheet-header">
      {lead}
      <h2 id={id}>{title}</h2>
      <CountBadge count={count} />
      <IconButton
        type="button"
        variant="secondary"
        className="service-now__round"
        title={label}
        icon={<CloseIcon />}
        onClick={onClose}
      />
    </header>
  );
}

/**
 * Only a link to a single record needs an id, and the union makes the compiler ask for it there.
 */
type LinkRequest = { type: 'single'; tableName: string; id: string } | { type: 'list'; tableName: string };

/** The addresses of records and lists on the instance. */
export function useServiceNowLink(): (request: LinkRequest) => string {
  const instanceUrl = useServiceNowInstanceUrl() ?? '';
  // For the table `incident`, a list request ends in `/incident_list.do`, and a single one with
  // the id `a1` in `/incident.do?sys_id=a1`. Both parts are encoded, so special characters in them
  // cannot change the shape of the address.
  return (request) => {
    const table = `${instanceUrl}/${encodeURIComponent(request.tableName)}`;
    return request.type === 'list'
      ? `${table}_list.do`
      : `${table}.do?sys_id=${encodeURIComponent(request.id)}`;
  };
}

const MINUTE: Intl.DateTimeFormatOptions = {
  year: 'numeric',
  month: '2-digit',
  day: '2-digit',
  hour: '2-digit',
  minute: '2-digit',
};

/** The instance writes its times without a zone, and means UTC. */
export function RecordDateTime({ date = '' }: { date?: string }) {
  // JavaScript reads a date and time without a zone as local time, so the space becomes `T` and a
  // `Z` is added. Anything of another form, which may name its zone already, is passed on as it
  // is.
  const isWithoutZone = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(date);
  const moment = isWithoutZone ? `${date.replace(' ', 'T')}Z` : date;
  return (
    <FormattedDate date={moment} format={MINUTE} locale={i18n.getClientLocaleForCorvantel() || 'en-US'} />
  );
}
