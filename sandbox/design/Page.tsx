/*
 * Shows the component sections below a header of switches. Locale, direction and brand are plain
 * links that change one query parameter and load the page anew, whereas the phone view is React
 * state and replaces the sections with a frame of the same address.
 */
import { useState } from 'react';
import { Button, MobileIcon } from '@/design/system';
import { sections } from './sections';

const BRANDS = { Teal: '#1f6f8b', Plum: '#7a2e6f', Sun: '#ffc933', Ink: '#20242c' };

/** Every component in its states. The address keeps the choice, so that a view can be shared. */
export function Page() {
  // Not in the address, so the page inside the frame starts without a frame of its own.
  const [showsPhone, setShowsPhone] = useState(false);
  const parameters = new URLSearchParams(location.search);
  const only = parameters.get('section');
  // An unknown id leaves the sheet empty.
  const shown = only ? sections.filter(({ id }) => id === only) : sections;

  return (
    <>
      <header className="sheet-header">
        <h1>Components</h1>
        <Choice name="locale" options={{ English: 'en_US', Deutsch: 'de_DE' }} />
        <Choice name="dir" options={{ 'Left to right': 'ltr', 'Right to left': 'rtl' }} />
        <Choice name="brand" options={BRANDS} />
        <Button
          variant="secondary"
          icon={<MobileIcon />}
          aria-pressed={showsPhone}
          onClick={() => setShowsPhone(!showsPhone)}
        >
          Phone
        </Button>
      </header>
      {showsPhone ? (
        <iframe className="sheet-phone" title="Phone" src={location.href} />
      ) : (
        <main className="sheet">
          {shown.map(({ id, title, Content }) => (
            <section key={id} id={id}>
              <h2>
                <a href={addressWith('section', only ? '' : id)}>{title}</a>
              </h2>
              <Content />
            </section>
          ))}
        </main>
      )}
    </>
  );
}

function Choice({ name, options }: { name: string; options: Record<string, string> }) {
  // With no parameter the first option counts as chosen, so it should match the default that the
  // page starts with.
  const chosen = new URLSearchParams(location.search).get(name) ?? Object.values(options)[0];
  return (
    <nav aria-label={name}>
      {Object.entries(options).map(([label, value]) => (
        <a key={value} href={addressWith(name, value)} aria-current={value === chosen || undefined}>
          {label}
        </a>
      ))}
    </nav>
  );
}

function addressWith(name: string, value: string): string {
  const parameters = new URLSearchParams(location.search);
  // An empty value removes the parameter: the title of a section shown alone leads back to all.
  // The others are kept.
  if (value) parameters.set(name, value);
  else parameters.delete(name);
  return `?${parameters}`;
}
