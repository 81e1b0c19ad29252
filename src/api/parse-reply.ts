const GAP = /[[,]\s*null\s*[,\]]/;

/** Reads a reply. Where a list held what is gone by now, it may have a gap: no view has a use for that. */
export const parseReply = (text: string) => JSON.parse(text, GAP.test(text) ? withoutGaps : undefined);

/** Only of lists of records: in others, such as the values of a chart, the places count. */
const withoutGaps = (_key: string, value: unknown): unknown =>
  Array.isArray(value) && value.every((entry) => typeof entry === 'object') ? value.filter(Boolean) : value;
