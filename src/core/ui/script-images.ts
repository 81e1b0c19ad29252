/* Only scripts of tenants use this. */
import { preloadImgProm } from './content-images';

/** Makes one try fewer than the count. */
export async function preloadImgWithRetry(address: string, count = 3): Promise<HTMLImageElement | undefined> {
  for (let attempt = 1; attempt < count; attempt++) {
    const image = await preloadImgProm(address).catch(() => undefined);
    if (image) return image;
  }
  return undefined;
}
