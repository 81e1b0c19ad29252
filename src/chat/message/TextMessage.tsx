import { memo, type ReactNode, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { findAddresses } from '@/core/text/written-addresses';
import { actInPlace } from '@/core/ui/keepPlace';
import { LinkButtonComponent } from '@/design/shared/controls/LinkButtonComponent';
import { useFollowLink } from './useFollowLink';

/** Fifty thousand accents on one letter would hold up the page: longer texts are drawn bit by bit. */
const SHOWN_AT_ONCE = 5_000;

/** Plain text with its line breaks; addresses in it are links. */
export const TextMessage = memo(({ text }: { text: string }) => {
  const texts = useTexts();
  const [length, setLength] = useState(SHOWN_AT_ONCE);
  const pieces: ReactNode[] = [];
  let drawn = 0;
  for (const { start, end, href } of findAddresses(text)) {
    if (start >= length) break;
    pieces.push(
      text.slice(drawn, start),
      <MessageLink key={start} url={href}>
        {text.slice(start, Math.min(end, start + length))}
      </MessageLink>,
    );
    drawn = end;
  }
  return (
    // An answer may be written in another direction than what it quotes.
    <Paragraph dir="auto">
      {pieces}
      {text.slice(drawn, Math.max(drawn, length))}
      {text.length > length && (
        <MoreButton
          text={texts.get('feed.load-more')}
          onAction={(event) => {
            // The balloon has an answer of its own.
            event.stopPropagation();
            actInPlace(() => setLength(length + SHOWN_AT_ONCE));
          }}
        />
      )}
    </Paragraph>
  );
});
TextMessage.displayName = 'TextMessage';

function MessageLink({ url, children }: { url: string; children: string }) {
  const followLink = useFollowLink();
  return (
    <a
      href={url}
      target="_blank"
      rel="noopener noreferrer"
      className={FlagMgr.has('chat_open_links_in_browser') ? 'default-link-handling' : undefined}
      onClick={url.startsWith('mailto:') ? undefined : (event) => followLink(event, url)}
    >
      {children}
    </a>
  );
}

const MoreButton = styled(LinkButtonComponent)`
  display: block;
  padding-top: 8px;
  color: inherit;
  font-weight: 600;
`;

const Paragraph = styled.p`
  margin: 0;
  padding: 8px 16px;
  font-size: 14px;
  line-height: 20px;
  white-space: pre-wrap;
  overflow-wrap: anywhere;

  a {
    text-decoration: underline;
  }
`;
