/**
 * A filter as the analytics and the user search read it: `channel eq "c1" and (type eq "news" or type eq "event")`.
 * Absent values and empty lists say nothing.
 */
export function encodeFilterExpression(filter: Readonly<Record<string, unknown>>): string {
  const equals = (field: string, value: unknown) => `${field} eq ${JSON.stringify(value)}`;
  return Object.entries(filter)
    .filter(([, value]) => value !== undefined && !(Array.isArray(value) && value.length === 0))
    .map(([field, value]) =>
      Array.isArray(value)
        ? `(${value.map((element) => equals(field, element)).join(' or ')})`
        : equals(field, value),
    )
    .join(' and ');
}
