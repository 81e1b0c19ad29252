import styled, { keyframes } from 'styled-components';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { i18n } from '@/core/i18n';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';
import { renderOver } from '@/design/shared/renderOver';
import { colorLuminance, parseHexColor } from '@/design/shared/theme';

const CHANGES: string =
  import.meta.env.VITE_CHANGES_ADDRESS ?? 'https://code.corvantel.example/client/changes/';
const ADMIN_COLOR = '#00a4fd';
const BRIGHT = 186;

/** Names the preview build that a test system serves, and leads back to the regular one. */
export function showPreviewBanner(version: string): void {
  renderOver((end) => <PreviewVersionBanner version={version} onDismiss={end} />, {
    id: 'preview-banner-wrap',
  });
}

function PreviewVersionBanner({ version, onDismiss }: { version: string; onDismiss: () => void }) {
  const background = AuthMgr.isAdminPanel()
    ? ADMIN_COLOR
    : (AuthMgr.getBranch()?.colors?.backgroundColor ?? '#ffffff');
  const reset = i18n.get('preview.banner.reset');
  const dismiss = i18n.get('preview.banner.dismiss');
  return (
    <Place>
      <Row className="preview-version-banner" $background={background} $text={textColorOn(background)}>
        <span>
          {i18n.get('preview.banner.title')}{' '}
          <a href={CHANGES + version} target="_blank" rel="noreferrer">
            #{version}
          </a>
        </span>
        <FlavorButton flavorLight char="reload" text={reset} title={reset} onClick={leavePreview} />
        <FlavorButton flavorLight char="checkmark" text={dismiss} title={dismiss} onClick={onDismiss} />
      </Row>
    </Place>
  );
}

/** The platform serves the regular build again to a page that asks for no version. */
function leavePreview(): void {
  const address = new URL(location.href);
  address.searchParams.set('_preview_version', '');
  location.assign(address);
}

function textColorOn(background: string): 'black' | 'white' {
  return colorLuminance(parseHexColor(background)) > BRIGHT ? 'black' : 'white';
}

const grow = keyframes`
  from { transform: scale(0); }
  to { transform: scale(1); }
`;

const Place = styled.div`
  position: fixed;
  inset: auto 0 0;
  z-index: 91;
  box-sizing: border-box;
  width: 100%;
  max-width: 620px;
  margin: 0 auto;
  padding: 8px;
`;

const Row = styled.div<{ $background: string; $text: string }>`
  display: flex;
  flex-wrap: wrap;
  gap: 8px;
  align-items: center;
  justify-content: center;
  padding: 8px 16px;
  border-radius: 8px;
  background: ${({ $background }) => $background};
  color: ${({ $text }) => $text};
  box-shadow: 0 4px 16px rgb(0 0 0 / 16%);
  -webkit-backdrop-filter: blur(8px);
  backdrop-filter: blur(8px);
  animation: ${grow} 400ms;

  a {
    color: inherit;
    text-decoration: underline;
  }
`;
