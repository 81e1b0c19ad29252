/** What plays the streams that a browser has no support for. */
const DECODERS = [
  {
    address: /\.m3u8($|\?)/i,
    type: 'application/vnd.apple.mpegurl',
    load: async () => ({ Hls: (await import('hls.js')).default }),
  },
  {
    address: /\.mpd($|\?)/i,
    type: 'application/dash+xml',
    load: async () => ({ dashjs: await import('dashjs') }),
  },
];

const findDecoder = (url: string) => DECODERS.find(({ address }) => address.test(url));

/** Whether the browser needs help with a stream. */
export function needsDecoder(url: string): boolean {
  const decoder = findDecoder(url);
  return decoder !== undefined && !document.createElement('video').canPlayType(decoder.type);
}

/** The media player finds a decoder among the page's globals. It would fetch one that is missing from a public server. */
export async function provideDecoder(url: string): Promise<void> {
  Object.assign(window, await findDecoder(url)?.load());
}
