/*
 * Shows the form fields of the design system in their variants, with live values. The variants of
 * one kind mostly share one piece of state held in Fields, so typing or ticking in one is seen at
 * once in its siblings. Fields that get no value or checked prop from here, such as the “Empty”
 * input, stay out of this and keep their own content. The upload examples are drawn last, by
 * Uploads.
 */
import { useState } from 'react';
import { Checkbox, LinkIcon, RadioGroup, SearchInput, TextArea, TextInput, Toggle } from '@/design/system';
import { Row } from '../Row';
import { Uploads } from './Uploads';

export function Fields() {
  const [text, setText] = useState('https://example.com/a-rather-long-address');
  const [query, setQuery] = useState('holiday');
  const [note, setNote] = useState('A few words');
  // Shared by the checkboxes and the toggles. “Not yet” and “Spread apart” show the opposite, so
  // one click flips the whole set.
  const [isOn, setIsOn] = useState(true);
  // Holds the plain value, such as “team”. The second radio group adds “!” to its values and has a
  // different name, so that the browser does not treat both groups as one and clear the choice in
  // one when the other is set. The change handler strips the first non-word character again:
  // “team!” is stored as “team”, and both groups then show it as checked. Values with other
  // punctuation would not survive this.
  const [choice, setChoice] = useState('all');
  // Spread into four of the inputs. It comes last in each, so a value or onChange written before
  // it would be overridden.
  const typing = {
    value: text,
    // The event type asks only for target.value, so the handler fits whatever element type the
    // input's own event names.
    onChange: (event: { target: { value: string } }) => setText(event.target.value),
  };

  // The lists that begin with undefined draw a field first without and then with an error message.
  // String() turns undefined into a usable key.
  return (
    <>
      <Row title="TextInput">
        <TextInput label="Address" icon={<LinkIcon />} description="Opens in a new tab." {...typing} />
        <TextInput label="Empty" placeholder="Type here" requiredLabel="required" />
        <TextInput label="With an error" errorMessage="This address does not exist." {...typing} />
        <TextInput label="Disabled" disabled {...typing} />
        <TextInput label="Ghost" variant="ghost" icon={<LinkIcon />} iconPosition="trailing" {...typing} />
      </Row>
      <Row title="TextArea">
        {[undefined, 'Please write a little more.'].map((errorMessage) => (
          <div key={String(errorMessage)} style={{ width: 320 }}>
            <TextArea
              label="Note"
              requiredLabel="required"
              description="Shown to your colleagues."
              errorMessage={errorMessage}
              limit={200}
              resizable
              value={note}
              handleValueChange={(event) => setNote(event.target.value)}
            />
          </div>
        ))}
      </Row>
      <Row title="SearchInput">
        {(['40px', '32px'] as const).map((height) => (
          <SearchInput
            key={height}
            height={height}
            placeholder="Search"
            value={query}
            onChange={(event) => setQuery(event.target.value)}
            onClear={() => setQuery('')}
          />
        ))}
      </Row>
      <Row title="Checkbox">
        <Checkbox
          label="Send me news"
          description="Once a week"
          checked={isOn}
          onChange={() => setIsOn(!isOn)}
        />
        <Checkbox label="Not yet" checked={!isOn} onChange={() => setIsOn(!isOn)} requiredLabel="required" />
        <Checkbox
          label="With an error"
          hasError
          errorMessage="Please agree."
          checked={isOn}
          onChange={() => setIsOn(!isOn)}
        />
        <Checkbox label="Disabled" disabled checked readOnly />
      </Row>
      <Row title="RadioGroup">
        {[undefined, 'Please choose one.'].map((groupErrorMessage) => (
          <RadioGroup
            key={String(groupErrorMessage)}
            groupLabel="Who can see this?"
            groupDescription="You can change it later."
            groupErrorMessage={groupErrorMessage}
            onChange={(event) => setChoice(event.target.value.replace(/\W/, ''))}
            options={[
              { value: 'all', label: 'Everyone' },
              { value: 'team', label: 'My team', description: 'Eleven people' },
              { value: 'none', label: 'Nobody', disabled: true },
            ].map((option) => ({
              ...option,
              value: option.value + (groupErrorMessage ? '!' : ''),
              checked: choice === option.value,
              name: `audience${groupErrorMessage}`,
            }))}
          />
        ))}
      </Row>
      <Row title="Toggle">
        <Toggle
          label="Comments"
          checked={isOn}
          onChange={() => setIsOn(!isOn)}
          description="Readers can answer."
        />
        <Toggle label="Disabled" disabled />
        <div style={{ width: 300 }}>
          <Toggle label="Spread apart" spaceBetween checked={!isOn} onChange={() => setIsOn(!isOn)} />
        </div>
      </Row>
      <Uploads />
    </>
  );
}
