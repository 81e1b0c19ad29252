/** Object ids of the platform have 24 letters or digits; these stay readable and the same at every start. */
export function objectId(kind: string, number: number): string {
  return kind + String(number).padStart(24 - kind.length, '0');
}
