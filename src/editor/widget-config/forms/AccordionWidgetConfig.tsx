/*
 * Lets an editor name, add and reorder the panels of an accordion. The form state holds the panel
 * array, SortableListField draws one row for each entry, and the row's index builds the path under
 * which its title is stored. Only the title has an input here; the other parts of an item have
 * none.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { ConfigSection } from '../ConfigForm';
import { TextInputField } from '../fields';
import type { FieldRules } from '../rules';
import { newItem, SortableListField } from '../SortableListField';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';

interface AccordionPanelItem {
  id: string;
  title?: string;
  /** Markup, which is written in the text itself. */
  content?: string;
  /** The title as it was stored. */
  storedTitle?: string;
}

export interface AccordionForm extends CommonConfig {
  panels: AccordionPanelItem[];
}

const TEXTS = 'widgets.config.accordion';
/**
 * An empty list and an empty title have separate messages, since one belongs to the array and the
 * other to a row.
 */
const RULES: FieldRules<AccordionForm> = {
  panels: {
    emptyMessage: `${TEXTS}.errors.min-panels`,
    items: { title: { label: `${TEXTS}.panel-title.placeholder` } },
  },
};

/** Configures panels that open and close: their titles and their order. */
export function AccordionWidgetConfig(props: WidgetConfigProps<AccordionForm>) {
  const texts = useTexts();
  // Stored panels replace the single blank one as a whole; the two lists are not merged.
  const form = useWidgetForm<AccordionForm>({ panels: [newItem()], ...props.initialValues }, RULES);
  const title = texts.get(`${TEXTS}.panel-title.placeholder`);
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.heading`)} name="accordion" form={form}>
      <ConfigSection title={texts.get(`${TEXTS}.panels`)}>
        <SortableListField
          name="panels"
          addItemLabel={texts.get(`${TEXTS}.add-panel`)}
          renderItem={(_, index) => (
            <TitleBox>
              <TextInputField name={`panels.${index}.title`} aria-label={title} placeholder={title} />
            </TitleBox>
          )}
        />
      </ConfigSection>
    </WidgetForm>
  );
}

/**
 * Without the zero minimum a flex child would not shrink below the width of its content.
 */
const TitleBox = styled.div`
  flex: 1;
  min-width: 0;
`;
