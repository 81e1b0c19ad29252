/*
 * Turns the raw kinds, statuses and amounts of absences into what people read: a label with an
 * icon, a coloured badge and a number with its unit. Known words are found in maps of translation
 * keys, and each lookup has a fallback, because the values come from outside systems and may be
 * words that no map holds.
 */
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { validLocale } from '../../FormattedDate';
import { ABSENCE_TYPE_ICONS } from '../absenceTypeIcons';
import type { PolicyMappings } from '../policyMappings';

const TEXTS = 'widgets.user-time-off';

const TYPES = new Map([
  ['VACATION', `${TEXTS}.vacation`],
  ['PERSONAL', `${TEXTS}.personal`],
  ['SICK', `${TEXTS}.sick`],
  ['JURY_DUTY', `${TEXTS}.jury-duty`],
  ['VOLUNTEERING', `${TEXTS}.volunteering`],
  ['GROWTH', `${TEXTS}.growth`],
  ['BEREAVEMENT', `${TEXTS}.bereavement`],
]);

/** A word of the outside system, or of an editor, stands for itself. */
const timeOffTypeLabel = (type: string): string => i18n.get(TYPES.get(type) ?? type);

const STATUSES = new Map<string, [label: string, look: string]>([
  ['REQUESTED', [`${TEXTS}.pending`, 'info']],
  ['APPROVED', [`${TEXTS}.approved`, 'success']],
  ['DECLINED', [`${TEXTS}.rejected`, 'critical']],
  ['CANCELLED', [`${TEXTS}.canceled`, 'critical']],
  ['DELETED', [`${TEXTS}.deleted`, 'critical']],
  ['ON_HOLD', ['merge-dev.tasks.status.ON_HOLD', 'neutral']],
]);

export function RequestStatusBadge({ status }: { status?: string | null }) {
  const texts = useTexts();
  if (!status) return null;
  // An unknown status is shown in the system's own word with the neutral look, so it is not lost.
  const [label, look] = STATUSES.get(status) ?? [undefined, 'neutral'];
  return (
    <span className={`ext-request-item-status ext-request-item-status--${look}`}>
      {label ? texts.get(label) : status}
    </span>
  );
}

/** How editors want a kind of absence to look, or how it looks without them. */
export function lookOf(mappings: PolicyMappings, type?: string | null) {
  // Only own keys count: a kind named "constructor" would otherwise find something inherited from
  // Object.
  const mapping = type && Object.hasOwn(mappings, type) ? mappings[type] : undefined;
  const name = mapping?.label ?? type ?? '';
  // An empty name stays empty and is not looked up as a text, which lets rows leave out the label.
  // Position 9999 sorts kinds without a mapping behind the others.
  return {
    Icon: ABSENCE_TYPE_ICONS[mapping?.icon ?? 'defaultIcon'],
    label: name && timeOffTypeLabel(name),
    position: mapping?.position ?? 9999,
  };
}

const UNITS = new Map([
  ['HOURS', ['widgets.user-time-off-hours.singular', 'widgets.user-time-off-hours.plural']],
  ['DAYS', ['widgets.user-time-off-days.singular', 'widgets.user-time-off-days.plural']],
]);

export function TimeOffAmount({ amount, units }: { amount: number; units: string }) {
  const texts = useTexts();
  // Rounds to two decimals: one hour as 0.125 days becomes 0.13. The singular is chosen by the
  // rounded value, so 0.999 is written as 1 and gets the singular as well.
  const rounded = Math.round((amount + Number.EPSILON) * 100) / 100;
  const written = new Intl.NumberFormat(validLocale(i18n.getClientLocaleForCorvantel())).format(rounded);
  const [singular, plural] = UNITS.get(units) ?? [];
  // Units that are not in the map are written after the number as they came.
  if (!singular || !plural) return `${written} ${units}`;
  return texts.get(rounded === 1 ? singular : plural, written);
}
