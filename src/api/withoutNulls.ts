/** A record as most of the client knows it: what is not there is absent, and never null. */
export const withoutNulls = <Value extends object>(record: Value): Value =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null)) as Value;
