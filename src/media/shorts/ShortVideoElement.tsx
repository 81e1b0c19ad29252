import type { ComponentPropsWithRef } from 'react';

/** A picked film. Its subtitles come later, with the post. */
export const ShortVideoElement = (props: ComponentPropsWithRef<'video'>) => (
  <video autoPlay loop playsInline {...props} />
);
