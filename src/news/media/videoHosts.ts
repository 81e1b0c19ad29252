import { App } from '@/core/app';
import { ImageUtils, SECURE_MEDIA_URL_REGEX } from '@/core/images';

const YOUTUBE =
  /youtu\.be\/[\w-]{11}|youtube(?:-nocookie|education)?\.com\/(?:embed\/|v\/|watch\/|watch\?(?:.+&)?v=|shorts\/|live\/)[\w-]{11}|youtube\.com\/(?:playlist\?list=|user\/)/;
const VIMEO = /vimeo\.com\/(?!progressive_redirect)./;

/**
 * Video services for companies, whose films are embedded. The tenant's configuration names their hosts: whoever writes
 * one of them elsewhere in an address must not bring in a page of their own.
 */
export function isEmbeddedVideoHost(url = ''): boolean {
  const hosts = App.getWhitelabelOption('embeddedVideoHosts');
  if (!Array.isArray(hosts) || !URL.canParse(url, location.origin)) return false;
  const { hostname } = new URL(url, location.origin);
  return hosts.some((host) => `.${hostname}`.endsWith(`.${host}`));
}

/** Public services, whose films the media player knows how to play. */
export const isVideoServiceUrl = (url = ''): boolean => YOUTUBE.test(url) || VIMEO.test(url);

export const isMediaServerVideoUrl = (url = ''): boolean =>
  ImageUtils.mediaServerUrlRegex.test(url) || SECURE_MEDIA_URL_REGEX.test(url);
