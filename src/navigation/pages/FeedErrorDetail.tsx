import { useEffect, useEffectEvent, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { retryFocus } from '@/core/ui/retryFocus';
import { LoginHintButton } from '@/design/shared/LoginHintButton';

interface Props {
  errorMessage?: string;
  /** Until what it answers has come, the button waits. */
  onReloadClick?: () => unknown;
}

/** Stands in place of content that cannot be loaded. Visitors are shown the way to the sign-in instead. */
export function FeedErrorDetail({ errorMessage, onReloadClick }: Props) {
  const texts = useTexts();
  const [isBusy, setBusy] = useState(false);
  const reload = async () => {
    if (isBusy) return;
    setBusy(true);
    try {
      await onReloadClick?.();
    } finally {
      setBusy(false);
    }
  };
  return (
    <NotFoundDetailStyled className="blank-slate">
      <p>{errorMessage || texts.get('feed.error')}</p>
      {App.isPublic && <p>{texts.get('feed.error.public')}</p>}
      {App.isPublic && <LoginHintButton text={texts.get('feed.public.login.button')} />}
      {!App.isPublic && onReloadClick && (
        <button ref={retryFocus} type="button" className="default" aria-busy={isBusy} onClick={reload}>
          {texts.get('feed.error.reload')}
        </button>
      )}
    </NotFoundDetailStyled>
  );
}

/** The same for what no query fetches: queries ask again by themselves when there is a connection again. */
export function HealingErrorDetail(props: Props) {
  const retry = useEffectEvent(() => props.onReloadClick?.());
  useEffect(() => {
    const heal = () => retry();
    window.addEventListener('online', heal);
    return () => window.removeEventListener('online', heal);
  }, []);
  return <FeedErrorDetail {...props} />;
}

const NotFoundDetailStyled = styled.div`
  padding: 24px;
  text-align: center;

  p {
    margin: 20px 0;
    font-size: 16px;
  }

  button {
    max-width: 300px;
    margin: 0 auto;
  }

  /* Switched off it would lose the focus. */
  button[aria-busy='true'] {
    opacity: 0.5;
    cursor: progress;
  }
`;
