/*
 * Builds the message part for each kind of file from fixed sample data. Most kinds go through one
 * helper that wraps name, address and type as an attachment; a voice message has a shape of its
 * own.
 */
import type { FileKind } from '../tenant/conversations';

/** A file as a part of a message. */
export function partOf(origin: string, kind: FileKind): object {
  // The type becomes a folder of the path, and the app lets paths with these folders through
  // without a session.
  const address = (type: string, file: string) =>
    `${origin}/api/media/halvern/${type}/upload/v1700000000/${file}`;
  // The format is what follows the last dot, so 'Valve replacement.pdf' gives 'pdf'.
  const attach = (
    name: string,
    info: { url: string; mimeType: string; [field: string]: unknown },
    preview?: string,
  ) => ({
    mimeType: info.mimeType,
    attachment: {
      name,
      resourceInfo: { format: name.split('.').at(-1), ...info },
      ...(preview && { preview: { url: address('image', preview) } }),
    },
  });
  switch (kind) {
    case 'picture':
      return attach('valve.jpg', {
        url: address('image', 'plant-valve.jpg'),
        mimeType: 'image/jpeg',
        bytes: 284_120,
        width: 1600,
        height: 900,
      });
    // Its address does without the folders of the others.
    case 'broken picture':
      return attach('gone.jpg', { url: `${origin}/api/media/gone.jpg`, mimeType: 'image/jpeg' });
    case 'film':
      return attach(
        'seal.mp4',
        {
          url: address('video', 'seal.mp4'),
          mimeType: 'video/mp4',
          bytes: 110_847,
          width: 1280,
          height: 720,
        },
        'so_10p/wind-seal.jpg',
      );
    case 'document':
      return attach(
        'Valve replacement.pdf',
        { url: address('raw', 'valve.pdf'), mimeType: 'application/pdf', bytes: 22_680 },
        'plant-pdf.jpg',
      );
    case 'sound':
      return attach('pump.mp3', { url: address('raw', 'pump.mp3'), mimeType: 'audio/mpeg', bytes: 36_433 });
    // Has neither `mimeType` nor `attachment`; readers must tell it by its `type`.
    case 'voice':
      return {
        type: 'VOICE_MESSAGE',
        voiceMessage: { mediumId: 'voice-sample', url: address('raw', 'voice.mp3'), size: 36_433 },
      };
  }
}
