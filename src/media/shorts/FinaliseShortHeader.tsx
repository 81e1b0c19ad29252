import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { ChevronLeftIcon } from '@/design/system';

interface FinaliseShortHeaderProps {
  titleId: string;
  onBackClick: () => void;
}

/** Looks like the header of the pages, as the device knows it. */
export function FinaliseShortHeader({ titleId, onBackClick }: FinaliseShortHeaderProps) {
  const texts = useTexts();
  const backLabel = texts.get('shorts-create.finalise.go-back');
  const iconSize = App.isIOS ? 18 : 14;
  return (
    <Header $isCentred={App.isIOS}>
      <button
        type="button"
        data-testid="shorts-back-button"
        title={backLabel}
        aria-label={backLabel}
        onClick={onBackClick}
      >
        <ChevronLeftIcon width={iconSize} height={iconSize} />
        {App.isIOS && texts.get('back')}
      </button>
      <h1 id={titleId}>{texts.get('shorts-create.finalise.heading')}</h1>
    </Header>
  );
}

const Header = styled.header<{ $isCentred: boolean }>`
  display: grid;
  grid-template-columns: ${({ $isCentred }) => ($isCentred ? '1fr auto 1fr' : 'auto 1fr')};
  flex: none;
  align-items: center;
  box-sizing: content-box;
  height: 52px;
  padding-top: var(--custom-safe-area-inset-top, 0px);
  background: var(--kx-background-header-appintranet, #081ddc);
  color: var(--kx-text-header-appintranet, #fff);

  button {
    display: flex;
    gap: 4px;
    align-items: center;
    justify-self: start;
    min-width: 48px;
    height: 100%;
    padding: 0 17px;
    border: 0;
    background: none;
    color: inherit;
    font-size: 16px;
    cursor: pointer;

    &:dir(rtl) svg {
      transform: scaleX(-1);
    }
  }

  h1 {
    overflow: hidden;
    margin: 0;
    color: inherit;
    font-weight: 600;
    font-size: 18px;
    text-overflow: ellipsis;
    white-space: nowrap;
  }
`;
