/** What editors put into the text of a post or page, as their editor writes it. "{media}" stands for the host. */

const address = (type: 'image' | 'video' | 'raw', file: string) =>
  `{media}/${type}/upload/v1700002000/${file}`;

/**
 * The figures keep the order of the files, and an empty list gives a gallery without figures. The
 * addresses still contain "{media}", so the host has to be filled in later.
 */
export const gallery = (kind: 'thumbnails' | 'slideshow', files: string[]): string =>
  `<div class="picture-gallery" data-type="${kind}">${files
    .map(
      (file) =>
        `<figure class="gallery-image" data-src="${address('image', file)}" width="1600" height="900"></figure>`,
    )
    .join('')}</div>`;

/**
 * Percent-encoded, so that the angle brackets of these tags do not stand in the attribute that
 * film puts them into.
 */
const PLAYER = encodeURIComponent('<video><source></video>');

export const film = (title: string): string =>
  `<div class="video" title="${title}" data-url="${filmAddress()}" data-html="${PLAYER}" style="background-image:url('${posterAddress()}')"><span class="blocker"></span></div>`;

/**
 * film uses this and posterAddress above their definitions, which works because it calls them only
 * when it runs itself.
 */
export const filmAddress = () => address('video', 'wind-film.webm');
export const streamAddress = () => address('video', 'wind-film.m3u8');
export const posterAddress = () => address('video', 'wind-malmo.jpg');

export const attachment = (file: string, title: string): string => {
  // What follows the last dot: "shift-plan.pdf" gives "pdf", shown as "PDF" in the label and kept
  // in its own case as a class. A name without a dot counts as extension as a whole.
  const extension = file.split('.').at(-1) ?? '';
  const inner = [
    `<span class="type">${extension.toUpperCase()}</span>`,
    `<span class="title">${title}</span>`,
    `<small>${file}</small>`,
    '<span class="size">1.2 MB</span>',
  ].join('');
  return `<p><a class="attachment plugin with-size ${extension} with-title" target="_blank" href="${address('raw', file)}"><span class="inner">${inner}</span></a></p>`;
};

/** One of the widgets that the editor offers, with its options. */
export const widget = (name: string, title: string, options: Record<string, unknown> = {}): string =>
  `<div data-widget-src="internal://corvantel.content.widgets.${name}" data-widget-type="${name}" data-widget-title="${title}"${Object.entries(
    options,
  )
    .map(([option, value]) => ` data-widget-conf-${option}="${String(value).replaceAll('"', '&quot;')}"`)
    .join('')}></div>`;
