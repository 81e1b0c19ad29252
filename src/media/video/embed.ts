import { DomUtil } from '@/core/util/dom';
import { plainText } from '@/core/util/html';
import type { VideoValue } from '../values';

/** What the platform finds out about an address elsewhere. */
export interface EmbedReply {
  type?: string;
  title?: string;
  description?: string;
  url?: string;
  provider_name?: string;
  /** The player. */
  html?: string;
  width?: number;
  height?: number;
  thumbnail_url?: string;
  thumbnail_width?: number;
  thumbnail_height?: number;
}

interface Embedded {
  video: VideoValue;
  /** With the player as it is stored. */
  reply: EmbedReply;
}

const PLAYABLE_FILES = ['ogg', 'ogv', 'mp4', 'webm'];

/** The film behind an address, or nothing when there is none that could be played. */
export function embed(film: Partial<VideoValue>, answer: EmbedReply): Embedded | undefined {
  const url = film.url || answer.url || '';
  const isFilm = answer.type === 'video' || (answer.type === 'link' && answer.title === 'Video');
  const isFile = PLAYABLE_FILES.includes(url.slice(url.lastIndexOf('.') + 1).toLowerCase());
  if (!isFilm && !isFile) return undefined;

  const video: VideoValue = { ...film, url };
  if (!isFilm) {
    video.width ||= answer.width;
    video.height ||= answer.height;
  }
  const { thumbnail_url, thumbnail_width, thumbnail_height } = answer;
  if (thumbnail_url) {
    const thumbnail = { url: thumbnail_url, width: thumbnail_width, height: thumbnail_height };
    video.thumbnail = { ...thumbnail, ...film.thumbnail };
  }
  const title = plainText(answer.title || answer.description);
  if (title) video.title = title;
  const player = isFilm
    ? answer.html
    : DomUtil.createEl('video', 'video', null, { controls: '', src: url }).outerHTML;
  return { video, reply: { ...answer, html: player && storedPlayer(player, video.thumbnail?.url) } };
}

/** Readers find the player by its class; an address without a scheme would not work in the apps. */
function storedPlayer(markup: string, poster?: string): string {
  const content = DomUtil.parseInert(markup);
  content.querySelector('iframe')?.setAttribute('class', 'video');
  const schemeless = content.querySelector('[src^="//"]');
  schemeless?.setAttribute('src', `https:${schemeless.getAttribute('src')}`);
  const film = content.firstElementChild;
  if (poster && film?.matches('video:not([poster])')) film.setAttribute('poster', poster);
  return content.innerHTML;
}
