/** A file or link that misses what would take it does not take the place of the page, with all that was written there. */
export function catchMissedDrops(): void {
  for (const type of ['dragover', 'drop'] as const) document.addEventListener(type, keepPage);
}

function keepPage(event: DragEvent): void {
  const { dataTransfer } = event;
  if (event.defaultPrevented || !dataTransfer) return;
  const { types } = dataTransfer;
  // Pictures of another page come as links, too.
  const isLink = types.includes('text/uri-list');
  if (!isLink && (!types.includes('Files') || types.includes('text/html'))) return;
  // A plain field takes them by itself, also within an element of a plugin.
  const [target] = event.composedPath();
  const isField =
    target instanceof HTMLElement &&
    (isLink
      ? target.isContentEditable || target.matches('input, textarea')
      : target.matches('input[type="file"]:enabled'));
  if (isField) return;
  event.preventDefault();
  dataTransfer.dropEffect = 'none';
}
