import { designTokens, FileIcon } from '@/design/system';
import { MIME_TYPE_GLYPHS } from './glyphs';

interface MimeTypeIconProps {
  /** The file's extension in capitals. */
  type: string;
  width: number;
  height: number;
}

/** Stands for a file without a picture. */
export function MimeTypeIcon({ type, width, height }: MimeTypeIconProps) {
  const Glyph = MIME_TYPE_GLYPHS.get(type) ?? FileIcon;
  const style = { color: designTokens.color.neutralIconMedium };
  return <Glyph data-testid="mimeType-icon" width={width} height={height} style={style} />;
}
