/** Blocks that draw for the first time. */
const underWay = new Map<Element, Promise<unknown>>();

export function noteDrawing(block: Element, drawing: Promise<unknown>): void {
  underWay.set(block, drawing);
  const end = () => {
    if (underWay.get(block) === drawing) underWay.delete(block);
  };
  drawing.then(end, end);
}

/** Resolves when all blocks in an element stand, also those that others have brought along. */
export async function blocksStand(root: Element): Promise<void> {
  const drawings = [...underWay].filter(([block]) => root.contains(block)).map(([, drawing]) => drawing);
  if (drawings.length === 0) return;
  await Promise.allSettled(drawings);
  await blocksStand(root);
}
