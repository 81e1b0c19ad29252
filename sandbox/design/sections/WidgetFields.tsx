/*
 * Opens the fields used in widget forms one by one, each from its own row, and prints the value
 * they report. A click starts the session, then opens a dialog around the field. The value is held
 * twice: in `KeptField` for the open dialog, and in `WidgetField` for the row and the next
 * opening.
 */
import { type ComponentType, useState } from 'react';
import { AppQueryProvider } from '@/api/query/client';
import { Button } from '@/design/system';
import { managedGroupsSource } from '@/editor/audience/groupEntitySources';
import { userEntitySource } from '@/editor/audience/userEntitySource';
import { AudienceEntitySelect, type AudienceOption } from '@/editor/widget-config/AudienceEntitySelect';
import { openConfigDialog } from '@/editor/widget-config/configDialog';
import { BaseConfigWrapper } from '@/editor/widget-config/frame';
import { PolicyMappingsEditor } from '@/editor/widget-config/policy-mappings/PolicyMappingsEditor';
import { ShortsSourcePicker } from '@/editor/widget-config/ShortsSourcePicker';
import { TasksSourcePicker } from '@/editor/widget-config/TasksSourcePicker';
import { UserPicker } from '@/editor/widget-config/UserPicker';
import { Row } from '../Row';
import { startSession } from '../session';

/**
 * What a field must accept to be listed: an optional string and a callback that may also report
 * `undefined`.
 */
type Field = ComponentType<{ value?: string; onChange: (value?: string) => void }>;

/**
 * The keys serve as row titles and as React keys.
 */
const FIELDS: Record<string, Field> = {
  'Kinds of absence': PolicyMappingsEditor,
  'Project of tasks': TasksSourcePicker,
  'Source of short videos': ShortsSourcePicker,
  Person: UserPicker,
  Audience: AudienceField,
};

const OTHERS: AudienceOption[] = [
  { value: 'token', label: 'Key of the intranet', type: 'token' },
  { value: 'tag', label: 'Everybody whose department begins with “Prod”', type: 'partialCsvTag' },
  { value: 'audience', label: 'Readers of the plant news', type: 'installationAudience' },
];

/**
 * Takes no props and holds a list of options instead of a string, so its choice stays inside the
 * dialog and begins with `OTHERS` whenever it is mounted.
 */
function AudienceField() {
  const [value, setValue] = useState<readonly AudienceOption[]>(OTHERS);
  // The initialiser function runs on the first render only, so the select keeps the same source
  // objects while the choice changes.
  const [sources] = useState(() => [managedGroupsSource(), userEntitySource()]);
  return (
    <AudienceEntitySelect
      entities={sources}
      defaultOptions
      aria-label="Audience"
      value={value}
      onChange={(next) => setValue(next as AudienceOption[])}
    />
  );
}

/** Each field in a dialog, as the forms of widgets have it. */
export const WidgetFields = () =>
  Object.entries(FIELDS).map(([title, Field]) => <WidgetField key={title} title={title} Field={Field} />);

function WidgetField({ title, Field }: { title: string; Field: Field }) {
  const [value, setValue] = useState<string>();
  const open = async () => {
    // The dialog waits for the session, so the field is not mounted before it.
    await startSession();
    openConfigDialog({
      form: () => (
        <AppQueryProvider>
          <BaseConfigWrapper>
            <KeptField Field={Field} start={value} onChange={setValue} />
          </BaseConfigWrapper>
        </AppQueryProvider>
      ),
    });
  };
  return (
    <Row title={title}>
      <Button variant="secondary" onClick={open}>
        Open
      </Button>
      <code style={{ overflowWrap: 'anywhere' }}>{value}</code>
    </Row>
  );
}

interface KeptFieldProps {
  Field: Field;
  start?: string;
  onChange: (value?: string) => void;
}

/**
 * The dialog's `form` closure holds the `value` of the moment it was opened, and later changes in
 * the row do not reach it. Without a state of its own the field would stay at that old value.
 * `start` counts only on mounting.
 */
function KeptField({ Field, start, onChange }: KeptFieldProps) {
  const [value, setValue] = useState(start);
  return (
    <Field
      value={value}
      onChange={(next) => {
        // The first call updates the open field, the second the row behind the dialog.
        setValue(next);
        onChange(next);
      }}
    />
  );
}
