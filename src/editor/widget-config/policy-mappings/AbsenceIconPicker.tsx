/*
 * Shows the current icon on a button that opens a modal with a grid of the icons to choose from. A
 * choice hands its name to the parent and closes the modal, while cancelling only closes it. The
 * parent holds the chosen value; the component itself keeps just whether the modal is open.
 */
import { useId, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { IconButton, Modal } from '@/design/system';
import { ABSENCE_TYPE_ICONS, type AbsenceTypeIcon } from '@/integrations/hr/absenceTypeIcons';

interface AbsenceIconPickerProps {
  value: AbsenceTypeIcon;
  onChange: (icon: AbsenceTypeIcon) => void;
}

const TEXTS = 'widgets.config.user-absence';
/**
 * Object.entries gives the keys as plain strings, so the cast brings the icon names back for
 * onChange.
 */
const ICONS = Object.entries(ABSENCE_TYPE_ICONS) as Array<
  [AbsenceTypeIcon, (typeof ABSENCE_TYPE_ICONS)[AbsenceTypeIcon]]
>;

export function AbsenceIconPicker({ value, onChange }: AbsenceIconPickerProps) {
  const texts = useTexts();
  // An id of its own for each picker, so that the button is described by its own label when
  // several are on the page.
  const labelId = useId();
  const [isOpen, setIsOpen] = useState(false);
  // The value has to be a key of the table, as React cannot render an undefined component.
  const Icon = ABSENCE_TYPE_ICONS[value];
  return (
    <div>
      <Label id={labelId}>{texts.get(`${TEXTS}.icon`)}</Label>
      <IconButton
        type="button"
        variant="secondary"
        icon={<Icon />}
        title={texts.get(`${TEXTS}.select-icon`)}
        aria-describedby={labelId}
        onClick={() => setIsOpen(true)}
      />
      <NarrowModal
        isOpen={isOpen}
        title={texts.get(`${TEXTS}.select-icon`)}
        showHeaderCancelButton
        cancelButtonText={texts.get('cancel')}
        onCancel={() => setIsOpen(false)}
        hideFooter
      >
        <Grid>
          {ICONS.map(([name, Choice]) => (
            <IconButton
              key={name}
              type="button"
              variant={name === value ? 'primary' : 'secondary'}
              aria-pressed={name === value}
              icon={<Choice />}
              title={name}
              onClick={() => {
                onChange(name);
                setIsOpen(false);
              }}
            />
          ))}
        </Grid>
      </NarrowModal>
    </div>
  );
}

const Label = styled.div`
  margin-bottom: 4px;
  font-size: 14px;
  font-weight: 500;
`;

const NarrowModal = styled(Modal)`
  max-width: 400px;
`;

const Grid = styled.div`
  display: grid;
  grid-template-columns: repeat(6, 40px);
  gap: 12px;
  justify-content: space-between;
`;
