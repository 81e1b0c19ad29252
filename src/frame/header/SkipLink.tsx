import styled from 'styled-components';
import { useTexts } from '@/core/adapters';

/** Lets the keyboard pass over header and menus. Seen only while it has the focus. */
export function SkipLink() {
  const texts = useTexts();
  return (
    <SkipLinkWrapper data-testid="skip-link-wrapper">
      <a className="ds-button ds-button--primary" href="#content">
        {texts.get('skipLink.navigation')}
      </a>
    </SkipLinkWrapper>
  );
}

const SkipLinkWrapper = styled.div`
  position: fixed;
  top: 56px;
  left: 24px;
  z-index: 999;

  &:not(:focus-within) {
    width: 1px;
    height: 1px;
    overflow: hidden;
    clip-path: inset(50%);
  }
`;
