/** What the media host does with a picture: an address names the steps, and each applies to what the last one gave. */

interface Size {
  width: number;
  height: number;
}

interface Box extends Size {
  x: number;
  y: number;
}

export interface Picture extends Size {
  bytes: Uint8Array<ArrayBuffer>;
  mimeType: string;
}

/** The part of a picture that is shown, the part that is left of it, and the size of both on the page. */
interface View {
  shown: Box;
  left: Box;
  size: Size;
  /** What fills the room around it. */
  padding?: 'white' | 'blurred';
}

/** The picture as the steps of an address make it, such as ["c_crop,w_400,h_300", "c_pad,w_240,h_135"]. */
export function drawRendition(picture: Picture, steps: string[]): string {
  const whole = { x: 0, y: 0, width: picture.width, height: picture.height };
  const start: View = { shown: whole, left: whole, size: picture };
  const { shown, left, size, padding } = steps.reduce((view, step) => apply(view, readStep(step)), start);
  const source = `data:${picture.mimeType};base64,${Buffer.from(picture.bytes).toString('base64')}`;
  const attributes = ({ x, y, width, height }: Box) =>
    `x="${x}" y="${y}" width="${width}" height="${height}"`;
  const image = (box: Box, more: string) =>
    `<image ${attributes(box)} preserveAspectRatio="none" href="${source}" ${more}/>`;
  const grounds = {
    none: () => '',
    white: () => `<rect ${attributes(shown)} fill="#fff"/>`,
    blurred: () => {
      const filter = `<filter id="blur"><feGaussianBlur stdDeviation="${shown.width / 50}"/></filter>`;
      // A blurred picture fades at its edges, which are not to be seen.
      const cover = inRatio(wider(shown), whole.width / whole.height, Math.max);
      return filter + image(cover, 'filter="url(#blur)"');
    },
  };
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${Math.round(size.width)}" height="${Math.round(size.height)}" viewBox="${shown.x} ${shown.y} ${shown.width} ${shown.height}" preserveAspectRatio="none"><clipPath id="left"><rect ${attributes(left)}/></clipPath>${grounds[padding ?? 'none']()}${image(whole, 'clip-path="url(#left)"')}</svg>`;
}

const wider = ({ x, y, width, height }: Box): Box => ({
  x: x - width / 10,
  y: y - height / 10,
  width: width * 1.2,
  height: height * 1.2,
});

function readStep(step: string): Record<string, string> {
  return Object.fromEntries(step.split(',').map((parameter) => parameter.split(/_(.*)/)));
}

function apply(view: View, { c: mode, w, h, x, y }: Record<string, string>): View {
  const { shown, size } = view;
  const ratio = size.width / size.height;
  const width = Number(w) || (Number(h) || size.height) * ratio;
  const height = Number(h) || width / ratio;
  switch (mode) {
    case 'crop': {
      const scale = shown.width / size.width;
      // A number with a point is a part of the whole.
      const pixels = (value: string | undefined, whole: number) =>
        Number(value ?? 0) * (value?.includes('.') ? whole : 1);
      const cropped = { width: pixels(w, size.width) || width, height: pixels(h, size.height) || height };
      const part = {
        x: shown.x + pixels(x, size.width) * scale,
        y: shown.y + pixels(y, size.height) * scale,
        width: cropped.width * scale,
        height: cropped.height * scale,
      };
      return { shown: part, left: part, size: cropped };
    }
    case 'limit': {
      const scale = Math.min(1, width / size.width, height / size.height);
      return { ...view, size: { width: size.width * scale, height: size.height * scale } };
    }
    case 'pad':
    case 'blurpad': {
      const padded = inRatio(shown, width / height, Math.max);
      const padding = mode === 'pad' ? 'white' : 'blurred';
      return { ...view, shown: padded, size: { width, height }, padding };
    }
    case 'fill':
    case 'lfill':
    case 'thumb':
      return { ...view, shown: inRatio(shown, width / height, Math.min), size: { width, height } };
    default:
      return { ...view, size: { width, height } };
  }
}

/** The box with another ratio around the same middle: the smallest around it, or the largest within. */
function inRatio(box: Box, ratio: number, choose: typeof Math.max): Box {
  const width = choose(box.width, box.height * ratio);
  const height = width / ratio;
  return { x: box.x + (box.width - width) / 2, y: box.y + (box.height - height) / 2, width, height };
}

/** The size that stands at the beginning of a PNG, GIF or JPEG file. */
export function readPictureSize(bytes: Uint8Array): Size | undefined {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  if (bytes.length < 24) return undefined;
  if (view.getUint32(0) === 0x89504e47) return { width: view.getUint32(16), height: view.getUint32(20) };
  if (view.getUint32(0) === 0x47494638) {
    return { width: view.getUint16(6, true), height: view.getUint16(8, true) };
  }
  if (view.getUint16(0) !== 0xffd8) return undefined;
  for (let position = 2; position + 9 < bytes.length; position += 2 + view.getUint16(position + 2)) {
    const marker = view.getUint8(position + 1);
    const isFrame = marker >= 0xc0 && marker <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(marker);
    if (isFrame) return { width: view.getUint16(position + 7), height: view.getUint16(position + 5) };
  }
  return undefined;
}
