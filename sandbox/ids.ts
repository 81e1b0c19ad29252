/** An id as the platform makes them, 24 hexadecimal digits: the kind's letters in code, then the number. */
export function objectId(kind: string, number: number): string {
  const letters = Array.from(kind, (letter) => letter.charCodeAt(0).toString(16)).join('');
  return letters + String(number).padStart(24 - letters.length, '0');
}
