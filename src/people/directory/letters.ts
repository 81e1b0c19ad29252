interface Named {
  firstName?: string | null;
  lastName?: string | null;
}

/** People below the initials of their last names. Without one, the first name decides about the letter alone. */
export function groupByLetter<Person extends Named>(
  people: Person[],
): Array<[letter: string, people: Person[]]> {
  const { compare } = new Intl.Collator();
  const sections = new Map<string, Person[]>();
  const sorted = people
    .map((person) => ({ person, key: (person.lastName ?? '').toUpperCase() }))
    .sort((a, b) => compare(a.key, b.key));
  for (const { person } of sorted) {
    const letter = letterOf(person);
    const section = sections.get(letter);
    if (section) section.push(person);
    else sections.set(letter, [person]);
  }
  return [...sections].sort(([a], [b]) => compare(a, b));
}

function letterOf({ firstName, lastName }: Named): string {
  const [first = ''] = lastName ?? firstName ?? '?';
  return first.toUpperCase();
}
