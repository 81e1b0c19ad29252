/*
 * Lets the user pick one of the ticket types, in a dropdown on wide screens and in a bottom sheet
 * on narrow ones. The dropdown reports a choice at once. The sheet keeps it as pending state and
 * reports it only when its button is pressed. Both call the same onChange, and the parent owns the
 * value.
 */
import { useId, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { ModalBottomSheet } from '@/design/shared/ModalBottomSheet';
import { Button, ChevronDownIcon, RadioGroup, SingleSelect } from '@/design/system';
import { ServiceNowSheetHeader } from './parts';
import { TICKET_TYPES, type TicketType } from './ticketTypes';

interface TicketTypeSelectProps {
  /**
   * Should be one of the objects in TICKET_TYPES: the sheet finds the checked radio by identity,
   * so an equal copy would leave none checked.
   */
  value: TicketType;
  onChange: (type: TicketType) => void;
}

/** Both forms are there; the style sheet hides the one that does not suit the width. */
export function TicketTypeSelect({ value, onChange }: TicketTypeSelectProps) {
  const texts = useTexts();
  return (
    <>
      <div className="service-now__type-select service-now__wide">
        <SingleSelect
          options={TICKET_TYPES}
          value={value}
          optionLabel={({ text }) => texts.get(text)}
          onChange={onChange}
        />
      </div>
      <div className="service-now__narrow">
        <TicketTypeSheet value={value} onChange={onChange} />
      </div>
    </>
  );
}

function TicketTypeSheet({ value, onChange }: TicketTypeSelectProps) {
  const texts = useTexts();
  // Ties the sheet's aria-labelledby to the header that carries the title.
  const id = useId();
  const [isOpen, setIsOpen] = useState(false);
  // The radio hands back only an id, which is looked up in TICKET_TYPES to get the object again.
  // An unknown id leaves the pending type as it was.
  const [pending, setPending] = useState(value);
  // Shared by the sheet, its header and the confirming button. It does not call onChange.
  const close = () => setIsOpen(false);
  return (
    <>
      <button
        type="button"
        className="service-now__type-trigger"
        aria-haspopup="dialog"
        onClick={() => setIsOpen(true)}
      >
        {texts.get(value.text)}
        <ChevronDownIcon width={12} height={12} />
      </button>
      <ModalBottomSheet isOpen={isOpen} onClose={close} className="service-now__sheet" aria-labelledby={id}>
        <ServiceNowSheetHeader
          id={id}
          title={texts.get('widgets.service-now.select.title')}
          onClose={close}
        />
        <RadioGroup
          groupDescription={texts.get('widgets.service-now.select.radio-title')}
          options={TICKET_TYPES.map((type) => ({
            name: 'ticket-type',
            value: type.id,
            label: texts.get(type.text),
            checked: type === pending,
          }))}
          onChange={({ target }) =>
            setPending(TICKET_TYPES.find((type) => type.id === target.value) ?? pending)
          }
        />
        <Button
          type="button"
          onClick={() => {
            close();
            // Hands over the whole type, not its id, and does so even if the choice equals the
            // current value.
            onChange(pending);
          }}
        >
          {texts.get('widgets.service-now.select.button-title')}
        </Button>
      </ModalBottomSheet>
    </>
  );
}
