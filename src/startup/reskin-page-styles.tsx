/*
 * Mounts one global stylesheet for content pages, phone or desktop, chosen once at the time of the
 * call. Its rules apply only while the html element carries the plugin id `page`.
 */
import { createGlobalStyle, css } from 'styled-components';
import { App } from '@/core/app';
import { renderInto } from '@/core/react/render';

/** Content pages of the renewed look; other pages keep their own widths and backgrounds. */
export function mountReskinPageStyles(): void {
  const root = document.createElement('div');
  document.body.append(root);
  void renderInto(root, App.isMobile ? <MobilePageStyles /> : <DesktopPageStyles />);
}

const blocks = css`
  .connected {
    margin-block: 24px;

    &:first-child { margin-block-start: 0; }
    &:last-child { margin-block-end: 0; }
  }
`;

/**
 * The order of the media queries matters: at 1100px both match, and the later one wins with no
 * maximum width and 24px of padding. At 1500px only the first applies, giving 1120px.
 */
const DesktopPageStyles = createGlobalStyle`
  html[data-plugin-id='page'] {
    ${blocks}
    #wrapper { background: #f7f7f8; }
    .page {
      box-sizing: border-box;
      max-width: 1440px;
      margin-inline: auto;
      padding: 32px 48px;
      background: transparent;
    }
    @media (max-width: 1700px) { .page { max-width: 1120px; padding: 32px; } }
    @media (max-width: 1140px) { .page { max-width: none; padding: 24px; } }
  }
`;

const MobilePageStyles = createGlobalStyle`
  html[data-plugin-id='page'] {
    ${blocks}
    .rich-text {
      padding-inline: 16px;
      background: #fff;
    }
  }
`;
