import { decode } from '@/core/util/url-parameters';

/** Hands a file of the platform to the device: through its share dialog, or as a download where it has none. */
export async function saveFile(url: string): Promise<void> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`The file could not be loaded: ${response.status}`);
  const content = await response.blob();
  const name = decode(new URL(url, location.href).pathname.split('/').at(-1) ?? '');
  const file = new File([content], name || 'file', { type: content.type });
  if (navigator.canShare?.({ files: [file] }) && (await share(file))) return;
  download(file);
}

/** False when the browser does not let the page share any more, because the file took too long. */
async function share(file: File): Promise<boolean> {
  try {
    await navigator.share({ files: [file] });
    return true;
  } catch (error) {
    return error instanceof DOMException && error.name === 'AbortError';
  }
}

function download(file: File): void {
  const href = URL.createObjectURL(file);
  Object.assign(document.createElement('a'), { href, download: file.name }).click();
  setTimeout(() => URL.revokeObjectURL(href), 60_000);
}
