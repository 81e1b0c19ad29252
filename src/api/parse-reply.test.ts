/*
 * Checks that nulls vanish from lists of records but stay as field values and among numbers.
 */
import { expect, test } from 'vitest';
import { parseReply } from './parse-reply';

test.each<[string, unknown]>([
  ['{"data": [null, {"id": 1, "tags": [null]}], "next": null}', { data: [{ id: 1, tags: [] }], next: null }],
  ['{"values": [1, null, 3]}', { values: [1, null, 3] }],
  ['null', null],
])('%s', (text, value) => expect(parseReply(text)).toEqual(value));
