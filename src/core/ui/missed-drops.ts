/** A file that misses what would take it does not take the place of the page, with all that was written there. */
export function catchMissedDrops(): void {
  for (const type of ['dragover', 'drop'] as const) document.addEventListener(type, keepPage);
}

function keepPage(event: DragEvent): void {
  const { dataTransfer } = event;
  // Texts, and pictures of a page, may be dropped into fields, and files where something takes them.
  if (event.defaultPrevented || !dataTransfer?.types.includes('Files')) return;
  if (dataTransfer.types.includes('text/html')) return;
  // A plain field for files takes them by itself, also within an element of a plugin.
  const [target] = event.composedPath();
  if (target instanceof Element && target.matches('input[type="file"]:enabled')) return;
  event.preventDefault();
  dataTransfer.dropEffect = 'none';
}
