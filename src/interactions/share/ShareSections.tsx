/*
 * Lays out the ways to share in up to two sections, one for colleagues and one for the networks,
 * depending on what the post allows. Both hand their ShareItems to the same ItemList, which
 * handles the keys, and each item becomes a link or a button that starts its run. Closing is left
 * to the parent: close is called here on Escape and also handed to useColleagueItems.
 */
import type { KeyboardEvent, MouseEvent } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { colors } from '@/design/shared/theme';
import { usePostAuthor } from '@/news/data/authors';
import type { PostModel } from '@/news/model/PostModel';
import { ChannelContentType } from '@/news/model/records';
import { moveInMenu } from '../menuKeys';
import { networkItems, type ShareItem, useColleagueItems } from './shareItems';

interface ShareSectionsProps {
  post: PostModel;
  close: () => void;
}

/** All ways to share a post, as far as it may go. */
export function ShareSections({ post, close }: ShareSectionsProps) {
  // Updates are named after their author.
  const { fullName } = usePostAuthor(post.id, post.contentType === ChannelContentType.Updates);
  return (
    <>
      {post.internalShareActive && <Colleagues {...{ post, close }} authorName={fullName} />}
      {post.externalShareActive && (
        <Section>
          <Title>{i18n.get('post.share.on-social-media')}</Title>
          <div data-testid="share-external-buttons-container">
            <ItemList id="share-on-social-media" items={networkItems(post, fullName)} close={close} />
          </div>
        </Section>
      )}
    </>
  );
}

/**
 * A component of its own, so that the hook for the items runs only for posts that may be shared
 * internally; hooks cannot be called behind a condition.
 */
function Colleagues({ post, authorName, close }: ShareSectionsProps & { authorName?: string }) {
  const items = useColleagueItems(post, authorName, close);
  return (
    <Section>
      <Title>{i18n.get('post.share.with-colleagues')}</Title>
      <ItemList
        id={App.isMobile ? 'share-with-colleagues-mobile' : 'share-with-colleagues'}
        data-testid="share-internal-buttons-container"
        items={items}
        close={close}
      />
    </Section>
  );
}

interface ItemListProps {
  id: string;
  'data-testid'?: string;
  items: ShareItem[];
  close: () => void;
}

function ItemList({ items, close, ...attributes }: ItemListProps) {
  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    // Of the card and the pages below nobody shall react.
    event.stopPropagation();
    // Escape has to be handled here, since the event goes no further up the React tree. The other
    // keys are left to moveInMenu.
    if (event.key === 'Escape') close();
    else moveInMenu(event);
  };
  return (
    <List role="menu" {...attributes} onKeyDown={onKeyDown}>
      {items.map((item) => (
        <li key={item.id} role="none" {...item.place}>
          <ShareMenuItem {...item} />
        </li>
      ))}
    </List>
  );
}

function ShareMenuItem({ id, text, icon, link, isUnlabelled, hasPopup, run }: ShareItem) {
  const press = (event: MouseEvent) => {
    // The action opens what the link leads to.
    event.preventDefault();
    // Nobody waits for the action, and the list is not closed here; an action that should end the
    // menu has to see to that itself.
    void run();
  };
  const content = (
    <>
      <IconCircle aria-hidden="true">{icon}</IconCircle>
      {!isUnlabelled && text}
    </>
  );
  // An item with an address becomes a real link. A plain click goes through press, while a middle
  // click, which causes no click event, still opens the href in a new tab.
  if (!link) {
    return (
      <ItemButton type="button" role="menuitem" id={id} aria-haspopup={hasPopup} onClick={press}>
        {content}
      </ItemButton>
    );
  }
  // The label names the link even where isUnlabelled leaves the text out, as the icon is hidden
  // from screen readers.
  return (
    <ItemButton
      as="a"
      role="menuitem"
      id={id}
      href={link}
      aria-label={text}
      target="_blank"
      rel="noreferrer"
      onClick={press}
    >
      {content}
    </ItemButton>
  );
}

const Section = styled.section`
  display: flex;
  flex-direction: column;
  gap: 16px;
`;

const Title = styled.h3`
  margin: 0;
  color: ${colors.textSecondary};
  font-weight: 600;
  font-size: 14px;
  line-height: 20px;
`;

/**
 * Up to three items share a row. Where a third of the width is less than 108px, the minimum wins
 * over the maximum: in 288px a third would be 96px, so two items of 108px fit and the next one
 * wraps.
 */
const List = styled.ul`
  display: flex;
  flex-wrap: wrap;
  row-gap: 16px;
  margin: 0;
  padding: 0;
  list-style: none;

  li {
    flex: 1 0 auto;
    min-width: 108px;
    max-width: 33.33%;
  }

  .desktop & li {
    flex-basis: 33.33%;
  }
`;

/**
 * Serves both the button and the link, hence the resets for either. The weight, size and line
 * height must follow 'font: inherit', which would otherwise override them.
 */
const ItemButton = styled.button`
  display: flex;
  flex-direction: column;
  gap: 8px;
  align-items: center;
  box-sizing: border-box;
  width: 100%;
  padding: 4px;
  border: 0;
  border-radius: 8px;
  background: none;
  color: ${colors.text};
  font: inherit;
  font-weight: 500;
  font-size: 12px;
  line-height: 16px;
  text-decoration: none;
  cursor: pointer;
`;

/**
 * Reacts to the pointer over its direct parent, the whole item, and not just over the circle.
 */
const IconCircle = styled.span`
  display: grid;
  place-items: center;
  width: 48px;
  height: 48px;
  border-radius: 50%;
  background: ${colors.backgroundLevel1};

  .mouse :hover > & {
    background: ${colors.backgroundLevel2};
  }
`;
