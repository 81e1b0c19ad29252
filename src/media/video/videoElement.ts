import { DomUtil } from '@/core/util/dom';
import type { VideoValue } from '../values';
import type { EmbedReply } from './embed';

const DEFAULT_HEIGHT = 270;

/** The element that stands for a film in a text. Texts are read back by its attributes. */
export function getVideoHtml(video: Partial<VideoValue>, reply: EmbedReply = {}): string {
  const { url = '', title, height, thumbnail } = video;
  const provider = reply.provider_name?.toLowerCase() ?? '';
  const picture = thumbnail?.url ? `background-image:url('${quotable(thumbnail.url)}');` : '';
  const blocker = '<span class="blocker"></span>';
  return DomUtil.createEl('div', `mceNonEditable video ${provider}`, blocker, {
    title: title || url,
    style: `height: ${height || DEFAULT_HEIGHT}px; ${picture}`,
    'data-url': url,
    'data-html': reply.html && encodeURIComponent(reply.html),
    'data-mce-contenteditable': false,
    contenteditable: false,
  }).outerHTML;
}

/** Another service names the picture: what would end the quoted address is encoded, so that no style follows. */
function quotable(address: string): string {
  return address.replace(/["'\\\n\r\f]/g, (character) =>
    character === "'" ? '%27' : encodeURIComponent(character),
  );
}
