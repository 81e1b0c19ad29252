import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { LoginHintButton } from '@/design/shared/LoginHintButton';

interface Props {
  errorMessage?: string;
  onReloadClick?: () => void;
}

/** Stands in place of content that cannot be loaded. Visitors are shown the way to the sign-in instead. */
export function FeedErrorDetail({ errorMessage, onReloadClick }: Props) {
  const texts = useTexts();
  return (
    <NotFoundDetailStyled className="blank-slate">
      <p>{errorMessage || texts.get('feed.error')}</p>
      {App.isPublic && <p>{texts.get('feed.error.public')}</p>}
      {App.isPublic && <LoginHintButton text={texts.get('feed.public.login.button')} />}
      {!App.isPublic && onReloadClick && (
        <button type="button" className="default" onClick={onReloadClick}>
          {texts.get('feed.error.reload')}
        </button>
      )}
    </NotFoundDetailStyled>
  );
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
`;
