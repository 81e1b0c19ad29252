/*
 * Draws one message of the conversation as list items, so it has to stand inside a list. A welcome
 * message has a layout of its own; any other gives up to two items, the user's prompt and the
 * assistant's answer, the latter with links to its sources. A click on a source is taken over from
 * the browser and routed by the kind of address.
 */
import type { MouseEvent } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { isPlatformAddress } from '@/core/images';
import { parseInternalLink, sanitizeURL } from '@/core/ui/links';
import { LinkIcon } from '@/design/system';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { Markup } from '@/navigation/pages/Markup';
import { openHit } from '../openHit';
import { plainTitle } from '../records';
import { type QuillmateMessage, QuillmateMessageType } from './conversation';
import { QuillmateSearchIcon } from './QuillmateSearchIcon';
import type { QuillmateSource } from './quillmateClient';

export function QuillmateMessageItem({ message }: { message: QuillmateMessage }) {
  const texts = useTexts();
  // The default covers messages that come without sources, so the length can be read below without
  // a check.
  const { key, type, prompt, answer, answerFormatting, additionalContent, sources = [] } = message;
  const label = texts.get('quillmateSearch.message.ariaLabel');
  // Returns early: a welcome message has neither bubbles nor sources, but an additional paragraph.
  // The hook call stays above this return, as React needs the same hooks on each render.
  if (type === QuillmateMessageType.Welcome) {
    return (
      <li className="message--welcome" data-testid="quillmate-search__welcome-message" aria-label={label}>
        <p data-testid="message-content">
          {answer} <span aria-hidden="true">👋</span>
        </p>
        <p data-testid="message-additional-content">{additionalContent}</p>
      </li>
    );
  }
  // Prompt and answer are independent: a message with a prompt but no answer yet shows one item,
  // and the second joins it under the same message key later. An answer goes through Markup only
  // if its formatting is "html"; otherwise React prints it as text, tags included.
  return (
    <>
      {prompt && (
        <li
          className="message--chat"
          data-testid={`quillmate-search__message-prompt-${key}`}
          aria-label={label}
        >
          <div className="message__bubble--user">
            <span className="a11y-description" data-testid="message__sender-user">
              {texts.get('quillmateSearch.message.senderLabel.you')}
            </span>
            <span data-testid="message-prompt" dir="auto">
              {prompt}
            </span>
          </div>
        </li>
      )}
      {answer && (
        <li className="message--chat" data-testid={`quillmate-search__message-${key}`} aria-label={label}>
          <span
            className="message__avatar--chatbot"
            data-testid="quillmate-search__avatar--chatbot"
            aria-hidden="true"
          >
            <QuillmateSearchIcon />
          </span>
          <div className="message__bubble--chatbot">
            <span className="a11y-description" data-testid="message__sender-bot">
              {texts.get('quillmateSearch.message.senderLabel.bot')}
            </span>
            {answerFormatting === 'html' ? (
              <Markup
                as="span"
                className="formatted-content--html"
                data-testid="message-answer"
                dir="auto"
                text={answer}
              />
            ) : (
              <span data-testid="message-answer" dir="auto">
                {answer}
              </span>
            )}
            {sources.length > 0 && <SourceLinks sources={sources} />}
          </div>
        </li>
      )}
    </>
  );
}

/** What the answer draws on. */
function SourceLinks({ sources }: { sources: QuillmateSource[] }) {
  const texts = useTexts();
  const open = (event: MouseEvent, link: string) => {
    // Keeps the browser from following the href itself, since the navigation is done below. The
    // href still serves whatever does not go through a click, such as copying the address.
    event.preventDefault();
    event.stopPropagation();
    // Internal links are tried first: a path found here is opened by the app's own navigation, as
    // an overlay on mobile. The check for platform addresses is reached only if there is no such
    // path.
    const path = parseInternalLink(null, link);
    if (path) NavigationMgr.goTo(path, { forceOverlay: App.isMobile });
    // The company's own files.
    else if (isPlatformAddress(link)) openHit(link, event);
  };
  // The heading is singular for one source and plural from two on. An entry is listed only if it
  // has both a link and a title, as the link is its target and key and the title its visible text.
  return (
    <div className="source-links" data-testid="message__related-links">
      <h3 data-testid="message__related-links-label">
        {texts.get(
          sources.length > 1
            ? 'quillmateSearch.message.relatedLinks.label'
            : 'quillmateSearch.message.relatedLink.label',
        )}
      </h3>
      <ol>
        {sources.map(
          ({ link, title }) =>
            link &&
            title && (
              <li key={link}>
                <a className="related-link" href={sanitizeURL(link)} onClick={(event) => open(event, link)}>
                  <LinkIcon aria-hidden="true" />
                  <span data-testid="message__related-links__link-title">{plainTitle(title)}</span>
                </a>
              </li>
            ),
        )}
      </ol>
    </div>
  );
}
