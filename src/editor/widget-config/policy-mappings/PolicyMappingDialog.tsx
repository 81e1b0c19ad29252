/*
 * Edits one mapping, or makes a new one, in a modal. What is typed stays in local state and
 * reaches the parent only through onSave, so cancelling drops it. The outside value can be entered
 * only for a new mapping; for an existing one it is the fixed key under which the changes are
 * saved.
 */
import { useRef, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { Modal, TextArea, TextInput } from '@/design/system';
import type { PolicyMapping, PolicyMappings } from '@/integrations/hr/policyMappings';
import { AbsenceIconPicker } from './AbsenceIconPicker';

type Mapping = Omit<PolicyMapping, 'position'>;

interface PolicyMappingDialogProps {
  mappings: PolicyMappings;
  /** The outside system's word for the kind of absence; a new mapping has none yet. */
  edited?: string;
  onSave: (value: string, mapping: Mapping) => void;
  onCancel: () => void;
}

const TEXTS = 'widgets.config.user-absence.policy-type-settings';
const NEW_MAPPING: Mapping = { icon: 'defaultIcon', label: '', description: '' };

export function PolicyMappingDialog({ mappings, edited, onSave, onCancel }: PolicyMappingDialogProps) {
  const texts = useTexts();
  const isNew = edited === undefined;
  const [value, setValue] = useState(edited ?? '');
  // Read on the first render only: a later change of edited does not reach the state, so the
  // parent has to mount the dialog anew for each mapping. A value without an entry starts from
  // NEW_MAPPING.
  const [mapping, setMapping] = useState<Mapping>((isNew ? undefined : mappings[edited]) ?? NEW_MAPPING);
  // False until the first typing in the value field or the first try to save, so that a fresh
  // dialog does not open with an error.
  const [isChecked, setIsChecked] = useState(false);
  const valueField = useRef<HTMLInputElement>(null);
  const change = (changes: Partial<Mapping>) => setMapping({ ...mapping, ...changes });
  // An existing mapping is not checked, since its own key would count as a duplicate.
  const fault = isNew ? findFault(value, mappings) : undefined;
  const error = isChecked && fault ? texts.get(`${TEXTS}.error.${fault}`) : undefined;
  const save = () => {
    setIsChecked(true);
    // The first try with an empty value ends here: the error appears, the field gets the focus,
    // and the save button stays disabled until the value is a valid one.
    if (fault) {
      valueField.current?.focus();
      return;
    }
    // Picked one by one because a mapping taken from the stored ones still carries its position at
    // run time, whatever the type says.
    const { icon, label, description } = mapping;
    onSave(value, { icon, label, description });
  };
  return (
    <MappingModal
      isOpen
      title={isNew ? texts.get(`${TEXTS}.add-mapping`) : texts.get(`${TEXTS}.edit-mapping`, edited)}
      keepOnBackdropClick
      cancelButtonText={texts.get('cancel')}
      onCancel={onCancel}
      footerButtonText={texts.get('save')}
      disableFooterButton={Boolean(error)}
      onFooterButtonClick={save}
    >
      <Fields>
        <AbsenceIconPicker value={mapping.icon} onChange={(icon) => change({ icon })} />
        {isNew && (
          <TextInput
            ref={valueField}
            label={texts.get(`${TEXTS}.original-value`)}
            requiredLabel="*"
            width="100%"
            errorMessage={error}
            value={value}
            onChange={({ target }) => {
              setValue(target.value);
              setIsChecked(true);
            }}
          />
        )}
        <TextInput
          label={texts.get(`${TEXTS}.mapped-value`)}
          width="100%"
          value={mapping.label}
          onChange={({ target }) => change({ label: target.value })}
        />
        <TextArea
          label={texts.get(`${TEXTS}.mapping-description`)}
          value={mapping.description}
          handleValueChange={({ target }) => change({ description: target.value })}
        />
      </Fields>
    </MappingModal>
  );
}

/**
 * Gives the last part of a text key, or undefined if the value can be used. Object.hasOwn keeps
 * inherited names such as "constructor" from counting as taken.
 */
function findFault(value: string, mappings: PolicyMappings) {
  if (value.trim() === '') return 'mapping-original-value-required';
  return Object.hasOwn(mappings, value) ? 'mapping-for-this-value-already-exists' : undefined;
}

const MappingModal = styled(Modal)`
  max-width: 480px;
`;

const Fields = styled.div`
  display: grid;
  gap: 20px;
`;
