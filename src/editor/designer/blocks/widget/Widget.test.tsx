/*
 * Drives the widget block through a rendered Designer: picking a widget from the toolbar, filling
 * in its form, editing it again, and meeting one that the configuration does not offer. `open`
 * renders the designer with two definitions and hands back the page queries together with
 * `stored`, which reads the widget settings out of the last document given to onChange. The tests
 * act through clicks and typing, and then compare those settings.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Logger } from '@/core/logger';
import { Designer } from '../../Designer';
import type { BlockDocument } from '../../document/types';
import { ToolBar } from '../../toolbar/ToolBar';
import type { WidgetDefinition } from './definitions';
import { Widget } from './Widget';

const WEATHER: WidgetDefinition = {
  name: 'weather',
  version: '2',
  label: 'Weather',
  configurationSchema: {
    type: 'object',
    properties: { city: { type: 'string', title: 'City' }, days: { type: 'integer', default: 3 } },
  },
};
/**
 * With an empty schema the dialog skips the form, so Continue saves this one directly.
 */
const CANTEEN: WidgetDefinition = { name: 'canteen', version: '1', configurationSchema: {} };

async function open(initialDocument: BlockDocument) {
  vi.spyOn(Logger, 'warn').mockReturnValue();
  const onChange = vi.fn<(document: BlockDocument) => void>();
  const screen = await render(
    <Designer
      extensions={[ToolBar, Widget.configure({ widgets: [WEATHER, CANTEEN] })]}
      initialDocument={initialDocument}
      onChange={onChange}
    />,
  );
  await expect.element(screen.getByRole('textbox').first()).toBeVisible();
  // Yields an empty list as long as onChange has not been called. Wrapping each config in an array
  // keeps a widget block without config in the result, as undefined.
  const stored = () =>
    Object.values(onChange.mock.lastCall?.[0].blocks ?? {}).flatMap(({ type, config }) =>
      type === 'widget' ? [config] : [],
    );
  return { ...screen, stored };
}

test('a widget is chosen, set up and changed; one without settings goes in at once', async () => {
  const { getByRole, getByText, stored } = await open({ content: [], blocks: {} });
  const press = (name: string, role: 'button' | 'menuitem' | 'option' = 'button') =>
    userEvent.click(getByRole(role, { name, exact: true }));
  await press('Widget picker');
  await press('Continue');
  await userEvent.fill(getByRole('textbox', { name: 'City' }), 'Kassel');
  await press('Save');
  // Nobody typed the days: 3 is the default in the schema, which the form adds to its data.
  expect(stored()).toEqual([{ name: 'weather', version: '2', properties: { city: 'Kassel', days: 3 } }]);

  await press('Widget options');
  await press('Edit', 'menuitem');
  await userEvent.fill(getByRole('textbox', { name: 'City' }), 'Malmö');
  await press('Save');
  expect(stored()).toEqual([{ name: 'weather', version: '2', properties: { city: 'Malmö', days: 3 } }]);

  await press('Widget picker');
  await userEvent.click(getByRole('combobox'));
  await press('canteen', 'option');
  await press('Continue');
  await expect.element(getByText('canteen')).toBeVisible();
  // The first one was selected, and stays.
  expect(stored().map((config) => config?.name)).toEqual(['weather', 'canteen']);
});

test('a widget that is no longer on offer is kept as it is', async () => {
  // Stored as version 1 while the list offers version 2. Name and version must both match, so the
  // card finds no definition.
  const config = { name: 'weather', version: '1', properties: { city: 'Kassel' } };
  const { getByRole, getByText, stored } = await open({
    content: ['old'],
    blocks: { old: { type: 'widget', config } },
  });
  await userEvent.click(getByText('Unknown widget'));
  expect(stored()).toEqual([config]);
  await userEvent.click(getByRole('button', { name: 'Widget options' }));
  // The locator has to resolve to one element, so an additional Edit entry would fail here.
  await expect.element(getByRole('menuitem')).toHaveTextContent('Remove');
});
