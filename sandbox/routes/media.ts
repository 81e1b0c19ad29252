/*
 * Answers requests for media without any outside source. The extension in the address decides
 * whether a file from disk is sent or an SVG is drawn from the name and the asked transformations.
 * Other routes give fixed metadata and figures, describe films for embedding, and add reported
 * events to the tenant's `events`.
 */
import { readFile } from 'node:fs/promises';
import { drawPicture } from '../pictures';
import { elsewhere } from '../policy';
import { drawRendition } from '../renditions';
import { readRecord, refuse, router, sendBytes } from '../state';

/** Pictures are drawn when asked for, in the asked size, so that nothing has to be fetched from outside. */
export const media = router();

/** One small file of each other kind stands for all files of that kind. */
const FILES: Record<string, { file: string; type: string }> = {
  webm: { file: 'wind-film.webm', type: 'video/webm' },
  // The same film in four parts, for players of streams.
  mp4: { file: 'wind-film.mp4', type: 'video/mp4' },
  m3u8: { file: 'wind-film.m3u8', type: 'application/vnd.apple.mpegurl' },
  mpd: { file: 'wind-film.mpd', type: 'application/dash+xml' },
  mp3: { file: 'podcast.mp3', type: 'audio/mpeg' },
  pdf: { file: 'shift-plan.pdf', type: 'application/pdf' },
};

media.get('/api/media/:folder/:type/upload/*', async (c) => {
  const segments = c.req.path.split('/upload/')[1]?.split('/') ?? [];
  const file = decodeURIComponent(segments.at(-1) ?? '');
  // Only segments that begin with letters and an underscore are transformations. Of
  // "w_200,h_100/v1700000000/hall.jpg" the first is kept, while the version is dropped because
  // digits follow its letter.
  const steps = segments.slice(0, -1).filter((step) => /^[a-z]+_/.test(step));
  c.header('Cache-Control', 'public, max-age=86400');
  // The lookup minds upper and lower case, and every extension missing from the table, "jpg" or
  // "png" for instance, leads to a drawing.
  const stored = FILES[file.split('.').at(-1) ?? ''];
  // The path is relative to the working directory, so the server has to be started in the folder
  // that contains `sandbox`.
  if (stored)
    return sendBytes(c, new Uint8Array(await readFile(`sandbox/media/${stored.file}`)), stored.type);
  c.header('Content-Type', 'image/svg+xml');
  // Each frame of a film is another picture.
  const frame = /so_(\d+p)/.exec(steps.join())?.[1];
  return c.body(drawRendition(drawPicture(frame ? `${frame}-${file}` : file), steps));
});

media.get('/api/media/metadata', (c) => {
  const file = c.req.query('url')?.split('/').at(-1);
  if (!file) return refuse(c, 400, 'InvalidParameterException', 4003);
  const fileName = decodeURIComponent(file);
  // Only the name and the thumbnail depend on the address: "clip.webm" gets "clip.jpg". The rest
  // is the same for every file.
  return c.json({
    fileName,
    size: 109_621,
    duration: 14,
    created: '2026-11-20T09:30:00.000Z',
    createdBy: { firstName: 'Ingrid', lastName: 'Solberg' },
    referenceCount: 2,
    thumbnail: { url: c.req.query('url')?.replace(/\.\w+$/, '.jpg') },
  });
});

media.get('/api/media/mimetypes/video', (c) => c.json(['video/mp4', 'video/quicktime', 'video/webm']));

const FIGURES: Record<string, object> = {
  totalplays: { totalPlays: 1284 },
  uniqueplays: { uniquePlays: 871 },
  playtime: { durationInSeconds: 200, playTimeInPercent: 50 },
};

media.get('/api/media/analytics/:figure', (c) => {
  const figure = FIGURES[c.req.param('figure')];
  // The address must be given, although the figures do not depend on it.
  return figure && c.req.query('url') ? c.json(figure) : refuse(c, 400, 'InvalidParameterException', 4003);
});

media.post('/api/medialibrary/event', async (c) => {
  const record = await readRecord(c);
  if (typeof record?.eventType !== 'string') return refuse(c, 400, 'InvalidParameterException', 4003);
  c.get('visit').tenant.events.push({ path: c.req.path, ...record });
  return c.body(null, 204);
});

media.post('/api/media/track', async (c) => {
  const record = await readRecord(c);
  // The whole batch is stored as one entry with its `events` inside, not as one entry for each
  // event.
  if (!Array.isArray(record?.events)) return refuse(c, 400, 'InvalidParameterException', 4003);
  c.get('visit').tenant.events.push({ path: c.req.path, ...record });
  return c.body(null, 204);
});

media.get('/api/integrations/ms365-external/video-thumbnail', (c) => {
  c.header('Content-Type', 'image/svg+xml');
  // Sent as drawn, without the transformations that the upload route applies.
  return c.body(drawPicture(`team-${c.req.query('videoId')}`).bytes);
});

/** Describes how a film of another service is shown. An address with "private" in it may not be shown here. */
media.get('/api/iframely', (c) => {
  const url = c.req.query('url');
  // Checked before anything else looks at the address, so text that is no full URL is refused.
  if (!url || !URL.canParse(url)) return refuse(c, 400, 'InvalidParameterException', 4003);
  const { origin } = c.get('visit').tenant;
  const provider_name = /vimeo/.test(url) ? 'Vimeo' : 'YouTube';
  // A "link" carries no `html`, so the client has nothing to embed. This must come before the full
  // answer, which would contain the player.
  if (url.includes('private')) return c.json({ type: 'link', provider_name });
  return c.json({
    type: 'video',
    title: 'Wind & waves',
    provider_name,
    html: `<div><iframe src="${elsewhere('/sandbox/film', origin)}" title="Film"></iframe></div>`,
    width: 640,
    height: 360,
    thumbnail_url: `${origin}/api/media/halvern/image/upload/v1700000000/wind-film.jpg`,
    thumbnail_width: 640,
    thumbnail_height: 360,
  });
});

/** The other service's player. */
media.get('/sandbox/film', (c) => {
  // This address ends in "webm", so the upload route above answers it with the film from disk.
  const film = '/api/media/halvern/video/upload/v1700002000/wind-film.webm';
  return c.html(
    `<body style="margin:0;background:#123"><video src="${film}" controls style="width:100%;height:100vh"></video>`,
  );
});
