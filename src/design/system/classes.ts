/** Joins class names; what is empty or false adds nothing. */
export function cx(...names: (string | false | null | undefined)[]): string {
  return names.filter(Boolean).join(' ');
}

/**
 * Names a component for the developer tools and hangs its parts on it.
 * Free of side effects, so that a page carries only the components it uses.
 */
/* @__NO_SIDE_EFFECTS__ */
export function named<Component extends object, Parts extends object = object>(
  displayName: string,
  component: Component,
  parts?: Parts,
): Component & Parts & { displayName: string } {
  return Object.assign(component, parts, { displayName });
}
