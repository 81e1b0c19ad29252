/*
 * Draws the mappings as rows with buttons to move, edit and delete them. It keeps no state: each
 * button reports the outside value of its row to the parent, and a new order shows once the parent
 * passes changed mappings. Without mappings it draws nothing, not even an empty list.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { colors } from '@/design/shared/theme';
import { ArrowDownIcon, ArrowUpIcon, BinIcon, EditIcon, IconGhostButton } from '@/design/system';
import { ABSENCE_TYPE_ICONS } from '@/integrations/hr/absenceTypeIcons';
import { type PolicyMappings, sortedMappings } from '@/integrations/hr/policyMappings';

interface PolicyMappingListProps {
  mappings: PolicyMappings;
  /**
   * Minus one moves the mapping towards the start of the list, one towards its end.
   */
  onMove: (value: string, steps: 1 | -1) => void;
  onEdit: (value: string) => void;
  onDelete: (value: string) => void;
}

const TEXTS = 'widgets.config.user-absence.policy-type-settings';

export function PolicyMappingList({ mappings, onMove, onEdit, onDelete }: PolicyMappingListProps) {
  const texts = useTexts();
  // The buttons below go by the index in this sorted array, not by a stored position. Of three
  // entries, index 0 cannot move up and index 2 cannot move down; a single entry can do neither.
  const entries = sortedMappings(mappings);
  if (entries.length === 0) return null;
  return (
    <List aria-label={texts.get(`${TEXTS}.mappings-list`)}>
      {entries.map(([value, { icon, label }], index) => {
        // Needs a capital letter, or JSX would take it for an HTML tag.
        const Icon = ABSENCE_TYPE_ICONS[icon];
        return (
          <li key={value}>
            <Icon width={20} height={20} />
            <Names>
              {label}
              <small>{value}</small>
            </Names>
            <IconGhostButton
              type="button"
              variant="secondary"
              icon={<ArrowUpIcon />}
              title={texts.get(`${TEXTS}.move-up`)}
              disabled={index === 0}
              onClick={() => onMove(value, -1)}
            />
            <IconGhostButton
              type="button"
              variant="secondary"
              icon={<ArrowDownIcon />}
              title={texts.get(`${TEXTS}.move-down`)}
              disabled={index === entries.length - 1}
              onClick={() => onMove(value, 1)}
            />
            <IconGhostButton
              type="button"
              variant="secondary"
              icon={<EditIcon />}
              title={texts.get(`${TEXTS}.edit`)}
              onClick={() => onEdit(value)}
            />
            <IconGhostButton
              type="button"
              variant="critical"
              icon={<BinIcon />}
              title={texts.get(`${TEXTS}.delete`)}
              onClick={() => onDelete(value)}
            />
          </li>
        );
      })}
    </List>
  );
}

/**
 * Safari with VoiceOver no longer announces a list whose list-style is none; the explicit role
 * brings that back.
 */
const List = styled.ul.attrs({ role: 'list' })`
  margin: 16px 0 0;
  padding: 0;
  list-style: none;

  li {
    display: flex;
    align-items: center;
    padding-block: 4px;
    border-bottom: 1px solid ${colors.hairline};
  }

  li > svg {
    flex: none;
  }
`;

/**
 * A flex item does not shrink below its content by default. With min-width at 0 and breaks allowed
 * anywhere, a long value wraps instead of pushing the buttons out of the row.
 */
const Names = styled.span`
  flex: 1;
  min-width: 0;
  margin-inline: 12px;
  overflow-wrap: anywhere;

  small {
    display: block;
    color: ${colors.textTertiary};
    font-size: 12px;
    line-height: 16px;
  }
`;
