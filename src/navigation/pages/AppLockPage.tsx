import { useEffect } from 'react';
import styled, { keyframes } from 'styled-components';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { bridge } from '@/native/bridge';
import { Markup } from './Markup';
import { PageContent } from './PageContent';
import { usePageContext } from './PageContext';
import { PageHeader } from './PageHeader';

const DEFAULT_COLOR = '#00a4fd';

/** Explains that the tenant's data needs a device with a passcode. */
export function AppLockPage() {
  const { identify } = usePageContext();
  const texts = useTexts();
  useEffect(() => {
    identify({
      classes: ['lockPage'],
      attributes: { 'data-snap-ignore': 'true' },
      properties: { id: 'lockPage' },
    });
  }, [identify]);

  return (
    <>
      <PageHeader title={texts.get('lock.hint.title')} onBack={null} />
      <PageContent>
        <AppLockContent data-testid="lockPage">
          <LockIconContainer $color={AuthMgr.getBranch()?.colors?.backgroundColor || DEFAULT_COLOR}>
            <span className="we-icon" aria-hidden="true">
              [
            </span>
          </LockIconContainer>
          <h1 className="hint">{texts.get('lock.hint.title')}</h1>
          <Markup
            className="hint hint-description"
            text={texts.get('lock.hint.description', texts.get('app.title'))}
          />
          {App.isIOS && <Markup className="hint hint-settings" text={texts.get('lock.hint.ios-settings')} />}
          {App.isAndroid && (
            <button
              type="button"
              className="action-goto-settings clickable default light"
              onClick={() => bridge.openPasscodeSettings()}
            >
              {texts.get('lock.action.goto-settings')}
            </button>
          )}
        </AppLockContent>
      </PageContent>
    </>
  );
}

const pulse = keyframes`
  from { transform: scale(0.92); opacity: 0.35; }
  50% { transform: scale(1); opacity: 0.6; }
  to { transform: scale(0.92); opacity: 0.35; }
`;

const LockIconContainer = styled.div<{ $color: string }>`
  position: relative;
  display: grid;
  place-items: center;
  width: 160px;
  height: 160px;
  margin: 60px auto;

  &::before,
  &::after {
    position: absolute;
    width: 160px;
    height: 160px;
    border-radius: 50%;
    background: ${({ $color }) => $color};
    animation: ${pulse} 1.25s infinite;
    content: '';
  }

  &::after {
    width: 120px;
    height: 120px;
    animation-delay: -0.4s;
  }

  .we-icon {
    z-index: 1;
    color: #fff;
    font-size: 35px;
  }

  @media (prefers-reduced-motion: reduce) {
    &::before,
    &::after {
      animation: none;
      opacity: 0.6;
    }
  }
`;

const AppLockContent = styled.div`
  text-align: center;

  .hint {
    width: 80%;
    max-width: 300px;
    margin-inline: auto;
  }
`;
