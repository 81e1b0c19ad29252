/*
 * Shows an icon, a short explanation and a button that opens the saved pages. `NotFoundPage`
 * chooses it over the error detail in offline mode when offline pages are enabled. The button
 * loads a new document, so state held in memory is lost.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { Button, ConnectionOffIcon } from '@/design/system';
import { openOfflinePages } from './OfflineSwitchBanner';

/** Without a connection a missing page leads to the saved ones. */
export function OfflineNotFoundContent() {
  const texts = useTexts();
  const action = texts.get('offline.not-found-page.action');
  return (
    <Column>
      <ConnectionOffIcon width={64} height={64} data-testid="not-found-offline-connection-icon" />
      <h2>{texts.get('offline.not-found-page.title')}</h2>
      <p>{texts.get('offline.not-found-page.body')}</p>
      <Button type="button" aria-label={action} onClick={openOfflinePages}>
        {action}
      </Button>
    </Column>
  );
}

const Column = styled.div`
  display: flex;
  flex-direction: column;
  align-items: center;
  padding: 48px 24px;
  text-align: center;

  button {
    max-width: 300px;
  }
`;
