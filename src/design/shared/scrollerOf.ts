/** What scrolls a list. A margin counts only around that. */
export function scrollerOf(list: Element): Element | Document {
  for (let element: Element | null = list; element; element = element.parentElement) {
    if (element === document.body) break;
    if (/auto|scroll/.test(getComputedStyle(element).overflowY)) return element;
  }
  // By its name: the window of a frame would have no margin.
  return document;
}
