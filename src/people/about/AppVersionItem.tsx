/*
 * Shows the running version on a button that counts its taps. From the fifth tap on,
 * `describeBuild` supplies a short build line for display and a longer report for the copy button.
 * The report joins the version, the build, the feedback body and the current flags.
 */
import { useState } from 'react';
import styled from 'styled-components';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { copyText } from '@/core/util/clipboard';
import { showGrowl } from '@/design/legacy/Growl';
import { CopyIcon } from '@/design/system';
import { buildFeedbackBody, ownFacts } from '../settings/FeedbackMailLink';

const TAPS_TO_DETAILS = 5;

/** The version. Whoever taps it five times sees what the support team asks for, and can copy it. */
export function AppVersionItem() {
  const texts = useTexts();
  const [taps, setTaps] = useState(0);
  // The native version is preferred inside the app; in a browser, or when it is empty, the version
  // of the web client is shown.
  const version = (App.isNative && App.extendedNativeVersion) || App.version;
  // The count is not reset, so the details stay until the component is unmounted.
  const details = taps >= TAPS_TO_DETAILS ? describeBuild(version) : null;
  const copy = async (text: string) => {
    try {
      await copyText(text);
    } catch {
      // A failed copy ends here, so that success is not announced.
      return;
    }
    showGrowl(texts.get('version.copied-to-clipboard'), { type: 'success' });
  };
  return (
    <AppVersionContainer className="item with-details app-version">
      <StyledVersionButton type="button" onClick={() => setTaps((count) => count + 1)}>
        <span className="item-title">{texts.get('about.version')}</span>
        <span className="item-details">{version}</span>
        {details && <span className="advanced-version">{details.build}</span>}
      </StyledVersionButton>
      {details && (
        <CopyToClipboardWrapper
          type="button"
          aria-label={texts.get('link.copy-to-clipboard')}
          data-testid="copyButton"
          data-clipboard-text={details.report}
          onClick={() => void copy(details.report)}
        >
          <CopyIcon width={16} height={16} />
        </CopyToClipboardWrapper>
      )}
    </AppVersionContainer>
  );
}

/**
 * For version `1.2.3` in a browser with backend `7.1`, `build` is the commit hash and `Backend
 * 7.1` in brackets. Inside the app `App.version` is added as the frontend, since `version` may
 * then be the native one.
 */
function describeBuild(version: string): { build: string; report: string } {
  const native = App.isNative ? `; C7; Frontend: ${App.version}` : '';
  const backend = AuthMgr.getSessionInfo()?.versions?.backend ?? 'unavailable';
  // The leading space joins the one in the report's template, so two spaces follow the version
  // there.
  const build = ` (${App.commitHash}; Backend ${backend}${native})`;
  const body = buildFeedbackBody({ ...ownFacts(), version: version + native });
  const flags = [...FlagMgr.currentFlags].join(', ');
  const report = `${version} ${build} ${body}\n----------\nFlags:\n${flags}`;
  return { build, report };
}

/**
 * The doubled `&&` raises the specificity, so that this padding wins over rules with a single
 * class.
 */
const AppVersionContainer = styled.div`
  && {
    padding: 0 12px;
  }
`;

/**
 * Title and version share the first row. The build line takes the full width, wraps below them and
 * is cut with an ellipsis if it is too long.
 */
const StyledVersionButton = styled.button`
  display: flex;
  flex-wrap: wrap;
  gap: 0 12px;
  justify-content: space-between;
  width: 100%;
  min-width: 0;
  min-height: 52px;
  align-content: center;
  padding: 0;
  border: 0;
  background: none;
  color: inherit;
  text-align: start;

  .advanced-version {
    flex: 100%;
    overflow: hidden;
    color: var(--app-text-quiet);
    font-size: 14px;
    text-overflow: ellipsis;
    white-space: nowrap;
  }
`;

const CopyToClipboardWrapper = styled.button`
  display: grid;
  flex: none;
  place-content: center;
  width: 32px;
  height: 32px;
  padding: 0;
  border: 0;
  border-radius: 6px;
  background: none;
  color: var(--app-primary-strong);
  cursor: pointer;

  &:hover {
    background: var(--app-ground-pressed);
  }
`;
