/*
 * Draws one scrolling list of recipients out of the paged query state it is given, and leaves the
 * look of a row and the sort value to the caller. Loaded entries come first, then a failure notice
 * with a reload, a spinner or the end-of-list part, and last the words for an empty result. The
 * component keeps no state of its own: entries, fetching flags and the next page all come in with
 * `recipients`.
 */
import { Fragment, type ReactNode } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { EndOfList } from '@/design/shared/EndOfList';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import type { ChatRecipient, ChatUser } from '../data/types';
import { CenteredSpinner } from '../parts/states';
import { themeColor } from '../theme';
import type { Recipients } from './useRecipients';

interface RecipientListProps<Recipient> {
  recipients: Recipients<Recipient>;
  /** What an entry is sorted by; its first letter stands above it. */
  sectionHeaderValue: (recipient: Recipient) => string;
  recipientRender: (recipient: Recipient) => ReactNode;
}

/**
 * A person without a last name yields an empty text, which ends up under the "#" heading.
 */
export const byLastName = ({ lastName }: ChatUser): string => lastName ?? '';

/** The entries in the order of the platform, with a heading wherever the first letter changes. */
export function RecipientList<Recipient extends ChatRecipient>(props: RecipientListProps<Recipient>) {
  const texts = useTexts();
  const { recipients, sectionHeaderValue, recipientRender } = props;
  const { entries, isFetching, isError, isMissing, hasNextPage } = recipients;
  // useUsers filters entries after loading, so a page can arrive and still show nobody. The list
  // therefore counts as empty only once nothing is being fetched, nothing has failed and no
  // further page is left.
  const isEmpty = entries.length === 0 && !isFetching && !isError && !hasNextPage;
  // Spreading splits by code point, so a letter outside the basic plane stays whole. Entries are
  // not sorted here: initials A, A, B give headings at the first and third row, and a later A
  // would get a heading again. The first row has no predecessor and so always gets one.
  const letters = entries.map((entry) => [...sectionHeaderValue(entry).toUpperCase()][0] ?? '#');
  return (
    <List>
      {entries.map((entry, index) => (
        <Fragment key={entry.id}>
          {letters[index] !== letters[index - 1] && <LetterHeading>{letters[index]}</LetterHeading>}
          {recipientRender(entry)}
        </Fragment>
      ))}
      {isMissing && <FeedErrorDetail onReloadClick={() => recipients.refetch()} />}
      {isFetching && !isMissing && !hasNextPage && <CenteredSpinner />}
      <EndOfList query={recipients} loader={<CenteredSpinner />} />
      {isEmpty && <NothingFound>{texts.get('search.not-found-title')}</NothingFound>}
    </List>
  );
}

const List = styled.div`
  position: relative;
  display: flex;
  flex: 1;
  flex-direction: column;
  /* In a low or zoomed window the search above it scrolls away. */
  min-height: 144px;
  padding-bottom: 32px;
  overflow-y: auto;
`;

const NothingFound = styled.output`
  padding: 24px 16px;
  color: ${themeColor('textSecondary')};
  font-size: 14px;
  text-align: center;
`;

const LetterHeading = styled.h2`
  flex: none;
  margin: 0;
  padding: 0 16px;
  border-bottom: 1px solid ${themeColor('borderSolid')};
  background: ${themeColor('backgroundSecondary')};
  color: ${themeColor('textTertiary')};
  font-weight: 400;
  font-size: 12px;
  line-height: 30px;
`;
