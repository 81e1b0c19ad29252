import { type ApiResult, call, rejected } from '../call';

type Params = Record<string, unknown>;

/** Form data with the kind of its content, which travels in a header. */
type Upload = FormData & { type?: string };

export function uploadImage(data?: Upload | null, raw?: boolean): ApiResult {
  if (!data) return rejected();
  data.type ??= 'simple';
  const meta = { imageType: data.type, fileName: fileNameIn(data, 'image') };
  return call('images', data, { type: 'POST', apiPath: 'upload/', headers: raw ? mediaMeta(meta) : {} });
}

/** With `raw` the payload is what is sent; otherwise it describes the data and travels beside it. */
export function uploadMedia(
  data?: Upload | null,
  raw?: boolean,
  payload?: Upload | Params | null,
): ApiResult {
  const upload = raw ? (payload as Upload | null | undefined) : data;
  if (!upload) return rejected();
  if (raw) {
    const meta = { type: upload.type, fileName: fileNameIn(upload, 'file') };
    return call('media', upload, { type: 'POST', headers: mediaMeta(meta) });
  }
  const description = JSON.stringify({ ...payload, type: payload?.type || 'raw' });
  upload.append('metadata', new Blob([description], { type: 'application/json' }));
  return call('media', upload, { type: 'POST' });
}

function fileNameIn(data: Upload, field: string): string | undefined {
  const file = data.get(field);
  return (file instanceof File && file.name) || data.type || undefined;
}

/** Headers hold no characters beyond Latin: the JSON writes them, such as those of a Greek name, as escapes. */
function mediaMeta(meta: Params): Record<string, string> {
  const escaped = (character: string) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`;
  return { 'Corvantel-Media-Meta': JSON.stringify(meta).replace(/[\u0080-\uffff]/g, escaped) };
}
