/*
 * Draws a small mark with up to four letters of a file's type on a matching colour, or a file icon
 * when the type is empty.
 */
import { colors } from '@/design/shared/theme/colors';
import { FileIcon } from '@/design/system/icons';

const { pdf, doc, xls, ppt, img } = colors.fileTypes;
const COLOURS: Record<string, string> = {
  pdf,
  doc,
  docx: doc,
  xls,
  xlsx: xls,
  ppt,
  pptx: ppt,
  png: img,
  jpg: img,
  gif: img,
};

/** A file's extension on the colour of its kind. */
export function FileTypeMark({ type }: { type: string }) {
  const name = type.toLowerCase();
  // "DOCX" is lowered to "docx" and gets the colour of doc. Checking own keys keeps a type such as
  // "constructor" from finding an inherited property.
  const background = Object.hasOwn(COLOURS, name) ? COLOURS[name] : colors.fileTypes.default;
  return (
    <span className="file-type-mark" style={{ background }} aria-hidden="true">
      {name.slice(0, 4) || <FileIcon />}
    </span>
  );
}
