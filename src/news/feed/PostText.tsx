/**
 * A text of a post, as `PostModel` answers it: markup without tags, which may hold character references. It may be
 * written in the other direction than the interface.
 */
export function PostText({ text }: { text: string }) {
  // biome-ignore lint/security/noDangerouslySetInnerHtml: the model has sanitized it
  return <span dir="auto" dangerouslySetInnerHTML={{ __html: text }} />;
}
