/*
 * Ties the list and the dialog to one JSON string that the parent holds. Each render reads the
 * mappings from that string; moving, deleting and saving work out a new set from them and send it
 * back as JSON. The only state here is what the dialog has open: nothing, a new mapping, or the
 * outside value of an existing one.
 */
import { useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { Button, Divider, PlusIcon } from '@/design/system';
import {
  moveMapping,
  type PolicyMappings,
  putMapping,
  removeMapping,
  repairPolicyMappings,
} from '@/integrations/hr/policyMappings';
import { PolicyMappingDialog } from './PolicyMappingDialog';
import { PolicyMappingList } from './PolicyMappingList';

interface PolicyMappingsEditorProps {
  /** JSON, as the widget keeps it. */
  value?: string;
  onChange: (value: string) => void;
}

const TEXTS = 'widgets.config.user-absence.policy-type-settings';
/** Stands for a mapping that is still to be added. */
const NEW = Symbol('new');

/** Gives the kinds of absence of an outside system names, pictures and an order. */
export function PolicyMappingsEditor({ value, onChange }: PolicyMappingsEditorProps) {
  const texts = useTexts();
  // Reading alone does not call onChange, so a repaired value is stored only with the user's next
  // change.
  const mappings = repairPolicyMappings(value);
  // A symbol equals no string, so an outside value spelled "new" can still be edited.
  const [edited, setEdited] = useState<string | typeof NEW>();
  const store = (next: PolicyMappings) => onChange(JSON.stringify(next));
  return (
    // The form around it leaves Escape to an open dialog.
    <div data-state={edited === undefined ? undefined : 'open'}>
      <Divider fullWidth padding={12} />
      <Heading>{texts.get(`${TEXTS}.title`)}</Heading>
      <p>{texts.get(`${TEXTS}.description`)}</p>
      <PolicyMappingList
        mappings={mappings}
        onMove={(name, steps) => store(moveMapping(mappings, name, steps))}
        onEdit={setEdited}
        onDelete={(name) => store(removeMapping(mappings, name))}
      />
      <AddButton type="button" icon={<PlusIcon />} iconPosition="trailing" onClick={() => setEdited(NEW)}>
        {texts.get(`${TEXTS}.add-new-mapping`)}
      </AddButton>
      <Divider fullWidth padding={12} />
      {edited !== undefined && (
        <PolicyMappingDialog
          mappings={mappings}
          edited={edited === NEW ? undefined : edited}
          onSave={(name, mapping) => {
            store(putMapping(mappings, name, mapping));
            // This takes the dialog out of the tree, and with it its state, so the next opening
            // starts afresh.
            setEdited(undefined);
          }}
          onCancel={() => setEdited(undefined)}
        />
      )}
    </div>
  );
}

const Heading = styled.h4`
  margin: 0 0 8px;
  font-size: 16px;
  font-weight: 600;
`;

const AddButton = styled(Button)`
  width: 100%;
  margin-top: 16px;
`;
