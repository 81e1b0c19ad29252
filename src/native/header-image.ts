import { isOffline } from '@/core/connection';
import { SECURE_MEDIA_URL_REGEX } from '@/core/images';
import { Logger } from '@/core/logger';
import { getOfflineItem, hasOfflineItem, setOfflineItem } from './offline-store';

/** The logo of the mobile header, kept on the device for starts without a connection. */
interface HeaderImage {
  /** The file name, under which the logo is kept. */
  id: string;
  /** The picture as a data address. */
  data: string;
}

const IMAGE_FILE = /[^/]{1,100}\.(?:jpeg|svg|png|jpg|webp)(?=\?|$)/;

const keyOf = (fileName: string): string => `header_image_key_${fileName}`;

export const getHeaderImageFileName = (address: string): string => IMAGE_FILE.exec(address)?.[0] ?? '';

export const getHeaderImage = (fileName: string): Promise<string | undefined> =>
  getOfflineItem(keyOf(fileName));

/** Answers the logo unless the device already has one of that file name. */
export async function fetchHeaderImage(address?: string): Promise<HeaderImage | undefined> {
  if (!address) return undefined;
  const id = getHeaderImageFileName(address);
  if ((await hasOfflineItem(keyOf(id))).hasKey) return undefined;
  try {
    const credentials = SECURE_MEDIA_URL_REGEX.test(address) ? 'include' : 'omit';
    const reply = await fetch(address, { credentials });
    if (!reply.ok) throw new Error(`The logo answered with status ${reply.status}.`);
    return { id, data: await toDataAddress(await reply.blob()) };
  } catch (error) {
    Logger.error('The header image could not be fetched', error);
    return undefined;
  }
}

export async function storeHeaderImage(image?: Partial<HeaderImage>): Promise<void> {
  if (!image?.id || !image.data) return;
  try {
    if (await isOffline()) return;
    await setOfflineItem(keyOf(image.id), image.data, false, false);
  } catch (error) {
    Logger.error('The header image could not be stored', error);
  }
}

function toDataAddress(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(content);
  });
}
