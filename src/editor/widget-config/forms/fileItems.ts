import { nanoid } from 'nanoid';
import { formatDisplayDate, parseDisplayDate, toStoredFiles } from '@/pages/blocks/markup/fileDates';
import type { FileListFile } from '@/pages/blocks/markup/fileList';

/** A file as the form of a list shows it, with the date as the reader's language writes it. */
export interface FileItem extends FileListFile {
  id: string;
  /** The date as it was stored. */
  storedDate?: string;
  /** The key of what went wrong. Such a file has no address. */
  uploadError?: string;
}

export const toFileItems = (files: FileListFile[]): FileItem[] =>
  files.map((file, index) => ({
    ...file,
    id: String(index),
    // Nobody could fill it in.
    type: file.type || typeOf(file.url.split('/').at(-1) || file.name),
    date: formatDisplayDate(file.date),
    storedDate: file.date,
  }));

/** A date that nobody has touched stays as it stood. */
export const fromFileItems = (items: FileItem[]): FileListFile[] =>
  toStoredFiles(items).map((file, index) => {
    const { date, storedDate } = items[index] as FileItem;
    return storedDate && formatDisplayDate(storedDate) === date ? { ...file, date: storedDate } : file;
  });

export function newFileItem(name: string, created: string | Date): FileItem {
  const date = typeof created === 'string' ? created : created.toISOString();
  return { id: nanoid(), name, type: typeOf(name), date: formatDisplayDate(date), url: '' };
}

/** What a file's name ends with. */
const typeOf = (fileName: string): string => fileName.slice(fileName.lastIndexOf('.') + 1).toLowerCase();

/** Some take the day for the year. */
export const isDate = (text: string): boolean => (parseDisplayDate(text)?.getFullYear() ?? 0) >= 1000;
