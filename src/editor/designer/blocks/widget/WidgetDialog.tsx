/*
 * Keeps the chosen widget, the current step and the entered values in one component and draws one
 * of two modals from them. Continue leads to the form or, for a widget with an empty schema, saves
 * at once; the form reports its values into the state, and Save hands them to the caller. The
 * state takes its start from the props at mounting only, so a fresh dialog needs a fresh mount.
 */
import { useState } from 'react';
import { onDemand } from '@/core/react/onDemand';
import { LoadingSpinner, Modal, SingleSelect } from '@/design/system';
import { designerText } from '../../texts';
import { labelOf, type WidgetDefinition, type WidgetProperties } from './definitions';

/**
 * The dynamic import lets the form load apart from this dialog.
 */
const WidgetForm = onDemand(
  async () => (await import('./WidgetForm')).WidgetForm,
  () => <LoadingSpinner />,
);

const TEXTS = 'extensions.widget';

interface WidgetDialogProps {
  isOpen: boolean;
  onCancel: () => void;
  widgets: WidgetDefinition[];
  /** The settings of the only widget: they are changed, and nothing is to be chosen. */
  edited?: WidgetProperties;
  onSave: (widget: WidgetDefinition, properties?: WidgetProperties) => void;
}

/** Asks for a widget, and then for its settings. */
export function WidgetDialog({ isOpen, onCancel, widgets, edited, onSave }: WidgetDialogProps) {
  // Undefined for an empty list; the picker's footer button is then disabled.
  const [widget, setWidget] = useState(widgets[0]);
  // An empty object counts as edited too and leads straight to the form.
  const [isConfiguring, setConfiguring] = useState(edited !== undefined);
  const [properties, setProperties] = useState(edited);
  const save = (chosen: WidgetDefinition, values?: WidgetProperties) => {
    // Closes through the same callback as cancelling, before the caller gets the result.
    onCancel();
    onSave(chosen, values);
  };

  if (widget && isConfiguring) {
    // The two modals have different keys, so React replaces one with the other instead of updating
    // it in place. Save stays disabled until there are values, either edited ones or those the
    // form has reported.
    return (
      <Modal
        key="form"
        title={designerText(`${TEXTS}.form.title`, { widgetName: labelOf(widget) })}
        isOpen={isOpen}
        onCancel={onCancel}
        cancelButtonText={designerText(`${TEXTS}.form.cancel-button`)}
        footerButtonText={designerText(`${TEXTS}.form.footer-button`)}
        disableFooterButton={!properties}
        onFooterButtonClick={() => properties && save(widget, properties)}
        scroll
      >
        <WidgetForm widget={widget} properties={properties} onChange={setProperties} />
      </Modal>
    );
  }
  // The position serves as id, since two versions of a widget share their name.
  const options = widgets.map((definition, id) => ({
    id,
    name: definition.name,
    label: labelOf(definition),
  }));
  return (
    <Modal
      key="picker"
      title={designerText(`${TEXTS}.picker.title`)}
      isOpen={isOpen}
      onCancel={onCancel}
      cancelButtonText={designerText(`${TEXTS}.picker.cancel-button`)}
      footerButtonText={designerText(`${TEXTS}.picker.footer-button`)}
      disableFooterButton={!widget}
      onFooterButtonClick={() => {
        if (!widget) return;
        // `{}` has no keys and is saved without properties; `{ type: 'object' }` has one and leads
        // to the form, even if it describes no fields.
        if (Object.keys(widget.configurationSchema).length > 0) setConfiguring(true);
        else save(widget);
      }}
    >
      <div data-cy="widget-picker-modal">
        <span id="designer-widget-picker" className="a11y-description">
          {designerText(`${TEXTS}.picker.title`)}
        </span>
        <SingleSelect
          ariaLabelledBy="designer-widget-picker"
          options={options}
          value={options.find(({ id }) => widgets[id] === widget)}
          optionLabel={({ label }) => label}
          // Of two versions the first one counts.
          onChange={({ name }) => setWidget(widgets.find((candidate) => candidate.name === name))}
        />
      </div>
    </Modal>
  );
}
