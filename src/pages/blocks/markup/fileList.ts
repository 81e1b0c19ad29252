/*
 * Reads a list of links into file records and writes such records back as a plain list. A block
 * with a card is read from the rows drawn in it, any other from the entries of its first ul. Both
 * ways pass the address through sanitizeURL and give records of the same shape, so a caller need
 * not know which form the block had.
 */
import { sanitizeURL } from '@/core/ui/links';
import { type ContentFormat, cardOf } from './content';

export interface FileListFile {
  name: string;
  /** Usually the extension. */
  type: string;
  description?: string;
  /** When it was last changed, as it is stored. */
  date: string;
  url: string;
}

/** A list of links, which is of use even where nothing draws it. */
export const fileList: ContentFormat<FileListFile[]> = {
  read(block) {
    const card = cardOf(block);
    // Without a ul this gives an empty array, which write turns into an empty ul.
    if (!card) return [...(block.querySelector('ul')?.querySelectorAll('li') ?? [])].map(readEntry);
    return [...card.querySelectorAll('[data-filelist-item]')].map(readRow);
  },
  write(files) {
    const list = document.createElement('ul');
    for (const { name, type, description, date, url } of files) {
      const entry = document.createElement('li');
      const link = document.createElement('a');
      // Empty values leave no attribute; readEntry turns a missing one back into an empty string,
      // or undefined for the description.
      if (type) entry.dataset.type = type;
      if (date) entry.dataset.updateTime = date;
      if (url) link.setAttribute('href', url);
      if (description) link.title = description;
      // Set as text, so angle brackets in a name are escaped and make no element.
      link.textContent = name;
      entry.append(link);
      list.append(entry);
    }
    return list.outerHTML;
  },
};

function readEntry(entry: Element): FileListFile {
  const link = entry.querySelector('a');
  return {
    name: link?.textContent ?? '',
    type: entry.getAttribute('data-type') ?? '',
    description: link?.getAttribute('title') ?? undefined,
    date: entry.getAttribute('data-update-time') ?? '',
    url: sanitizeURL(link?.getAttribute('href') ?? ''),
  };
}

function readRow(row: Element): FileListFile {
  const text = (name: string) => {
    const part = row.querySelector(`[data-filelist-${name}]`);
    // Older drawings have cut the text, and kept the whole as a label.
    return part?.getAttribute('aria-label') ?? part?.textContent ?? '';
  };
  return {
    name: text('name'),
    type: row.getAttribute('data-filelist-type') ?? '',
    description: text('description') || undefined,
    date: row.querySelector('[data-filelist-date]')?.getAttribute('data-filelist-date') ?? '',
    url: sanitizeURL(row.getAttribute('data-filelist-url') ?? ''),
  };
}
