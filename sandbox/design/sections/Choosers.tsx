/*
 * Shows the components for choosing: selects, a filter and two kinds of tabs. The selects share
 * one city and one search text, so a choice made in one of them appears in the others, too. The
 * filter keeps its own options.
 */
import { useState } from 'react';
import { Filter, type FilterOption, GlobeIcon, SingleSelect, TabGroup, Tabs } from '@/design/system';
import { Row } from '../Row';

/**
 * The second line of an option comes from its position: Berlin has 1, Vienna 11.
 */
const CITIES = [
  'Berlin',
  'Bologna',
  'Lisbon',
  'London',
  'Lyon',
  'Oslo',
  'Paris',
  'Porto',
  'Riga',
  'Rome',
  'Vienna',
].map((name, index) => ({ id: name, population: `${index + 1} offices` }));
type City = (typeof CITIES)[number];

export function Choosers() {
  // Undefined until the first choice.
  const [city, setCity] = useState<City>();
  const [text, setText] = useState('');
  // Starts with Finance and Legal selected, at positions 1 and 2. What the filter applies replaces
  // this whole list.
  const [departments, setDepartments] = useState<FilterOption[]>(
    ['Design', 'Finance', 'Legal', 'People', 'Sales', 'Support', 'Warehouse'].map((label, index) => ({
      id: label,
      label,
      selected: index === 1 || index === 2,
    })),
  );
  // The props common to all selects; each example spreads them first and then adds or overrides
  // its own. Their labels serve as keys and must differ.
  const select = {
    options: CITIES,
    optionLabel: ({ id }: City) => id,
    value: city,
    placeholder: 'Choose a city',
    // Any select also writes the name into the search text. After Rome is chosen, the searchable
    // one offers only Rome until the text changes.
    onChange: (chosen: City) => {
      setCity(chosen);
      setText(chosen.id);
    },
  };
  // Matches anywhere in the name and ignores case: "lo" finds Bologna, London and Oslo. An empty
  // text finds all cities.
  const found = CITIES.filter(({ id }) => id.toLowerCase().includes(text.toLowerCase()));

  return (
    <>
      <Row title="SingleSelect">
        {[
          { ...select, label: 'City', description: 'Where you work', icon: <GlobeIcon /> },
          { ...select, label: 'With offices', optionDescription: ({ population }: City) => population },
          { ...select, label: 'With an error', error: 'Please choose a city.', requiredLabel: 'required' },
          { ...select, label: 'Disabled', disabled: true },
          { ...select, label: 'Loading', loading: true },
          {
            ...select,
            label: 'Search',
            searchable: true,
            options: found,
            inputValue: text,
            onInputChange: setText,
            emptyResultText: 'No such city',
          },
        ].map((props) => (
          <div key={props.label} style={{ width: 220 }}>
            <SingleSelect {...props} />
          </div>
        ))}
      </Row>
      <Row title="Filter">
        <Filter
          options={departments}
          onApply={setDepartments}
          triggerLabel="Department"
          badgeA11yDescription="chosen"
          searchInputPlaceholder="Search"
          emptyResultText="Nothing found"
          clearButtonText="Clear"
          applyButtonText="Apply"
        />
      </Row>
      <Row title="TabGroup">
        <TabGroup border>
          <TabGroup.Tab title="English" showBadge badgeProps={{ value: 3, variant: 'secondary' }}>
            <p>Good morning</p>
          </TabGroup.Tab>
          <TabGroup.Tab title="Deutsch">
            <p>Guten Morgen</p>
          </TabGroup.Tab>
          <TabGroup.Tab title="Français" disabled />
        </TabGroup>
      </Row>
      <Row title="Tabs">
        <Tabs.Root defaultValue="content">
          <Tabs.List>
            <Tabs.Trigger value="content">Content</Tabs.Trigger>
            <Tabs.Trigger value="design">Design</Tabs.Trigger>
            <Tabs.Trigger value="more" disabled>
              More
            </Tabs.Trigger>
          </Tabs.List>
          <Tabs.Content value="content">
            <p>What it says</p>
          </Tabs.Content>
          <Tabs.Content value="design">
            <p>How it looks</p>
          </Tabs.Content>
        </Tabs.Root>
      </Row>
    </>
  );
}
