/*
 * Covers the place of a film with a Microsoft 365 login message and, where the layout leaves room,
 * a button that calls the integration's `signIn`. Until the integration query has data, a spinner
 * stands in the same wrapper, so border and background do not change when the message arrives.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { colors } from '@/design/shared/theme';
import { Button, cx, LoadingSpinner } from '@/design/system';
import { Ms365LoginMessage } from '@/media/ms365/Ms365LoginMessage';
import { useMs365Integration } from '@/media/ms365/queries';
import type { PostMediaLayout } from '../../model/records';

/** Asks readers to sign in to Microsoft 365 before a film that lies there can play. */
export function Ms365SignInPrompt({ layout }: { layout: PostMediaLayout }) {
  const { data: integration } = useMs365Integration();
  const texts = useTexts();
  const isSmall = layout === 'SMALL' || layout === 'MINIMAL';
  // The button reads `signIn` from the integration, so nothing below may be drawn before the data
  // is there.
  if (!integration) {
    return (
      <Wrapper>
        <LoadingSpinner a11yDescription={texts.get('loading')} />
      </Wrapper>
    );
  }
  return (
    <Wrapper className={cx(isSmall && 'ms365-sign-in--small')}>
      <Ms365LoginMessage />
      {!isSmall && (
        <Button type="button" onClick={integration.signIn}>
          {texts.get('ms365.login.sign-in')}
        </Button>
      )}
    </Wrapper>
  );
}

/**
 * With `inset: 0` it fills its nearest positioned ancestor. In a slide on screens up to 799px the
 * button is still rendered, but hidden by the last rule.
 */
const Wrapper = styled.div`
  position: absolute;
  inset: 0;
  display: flex;
  flex-direction: column;
  align-items: center;
  justify-content: center;
  gap: 16px;
  padding: 16px 64px;
  border: 1px solid ${colors.borderSolid};
  background: ${colors.backgroundBase};
  text-align: center;

  &.ms365-sign-in--small {
    padding: 8px;
  }

  /* A slide has its title below, and arrows at both sides. */
  .news-slider-media-wrapper & {
    justify-content: flex-start;
    padding: 5% 64px;
  }

  @media (max-width: 799px) {
    padding-inline: 16px;

    .news-slider-media-wrapper & button {
      display: none;
    }
  }
`;
