/*
 * Draws a headline and a description from the app's texts and leaves the fitting to CSS: classes
 * on an ancestor decide the size of the type and whether the headline shows.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { colors } from '@/design/shared/theme';

/** Stands where a film from Microsoft 365 cannot play yet. */
export function Ms365LoginMessage() {
  const texts = useTexts();
  return (
    <Message>
      <strong>{texts.get('ms365.login-message.header')}</strong>
      <p>{texts.get('ms365.login-message.description')}</p>
    </Message>
  );
}

/**
 * It may stand below the component, which runs after the whole module is evaluated. In .ds-modal
 * the description alone remains, at 16px.
 */
const Message = styled.div`
  display: flex;
  flex-direction: column;
  justify-content: center;
  gap: 4px;
  color: ${colors.textSecondary};
  font-size: 14px;
  line-height: 1.4;

  & p {
    margin: 0;
  }

  /* Small boxes have room for one sentence only; a dialog has a headline of its own. */
  .ms365-sign-in--small &,
  .ds-modal & {
    & strong {
      display: none;
    }
  }

  .ms365-sign-in--small & {
    font-size: 12px;
  }

  .ds-modal & {
    font-size: 16px;
  }

  /* So has a slide, which is low on a phone. */
  @media (max-width: 799px) {
    .news-slider-media-wrapper & {
      font-size: 16px;

      & strong {
        display: none;
      }
    }
  }
`;
