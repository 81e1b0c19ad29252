import type { ComponentPropsWithoutRef } from 'react';

interface Props extends ComponentPropsWithoutRef<'p'> {
  as?: 'p' | 'span' | 'h2';
  /** One of the client's own texts, with its markup. */
  text: string;
}

export function Markup({ as: Tag = 'p', text, ...attributes }: Props) {
  // biome-ignore lint/security/noDangerouslySetInnerHtml: written by the client's translators
  return <Tag {...attributes} dangerouslySetInnerHTML={{ __html: text }} />;
}
