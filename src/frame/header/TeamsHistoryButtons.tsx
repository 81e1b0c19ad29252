/*
 * Shows a back and a forward button and enables them from a history that it keeps itself. Each
 * change reported by browserHistory goes through followHistory, and the resulting lists decide
 * which button can be pressed. The buttons only press browserHistory; the lists change when its
 * listener is called.
 */
import { useEffect, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { getLogger } from '@/core/logger';
import { ChevronLeftIcon, ChevronRightIcon, type Icon } from '@/design/system';
import { browserHistory } from '@/navigation/history';
import { countNamed } from '@/navigation/LayerEntries';
import { followHistory, type TeamsHistory } from './teamsHistory';

/** Microsoft Teams shows the client without the browser's own buttons. */
export function TeamsHistoryButtons() {
  const texts = useTexts();
  // The back list includes the current page, so a single entry means there is nowhere to return
  // to. The forward list holds no such entry and is compared with zero.
  const { back, forward } = useTeamsHistory();
  return (
    <Section id="teams-app-history-buttons">
      <HistoryButton
        title={texts.get('ms365.teamsApp.navigateBack')}
        disabled={back.length < 2}
        Icon={ChevronLeftIcon}
        onClick={() => browserHistory.press(-1)}
      />
      <HistoryButton
        title={texts.get('ms365.teamsApp.navigateForward')}
        disabled={forward.length === 0}
        Icon={ChevronRightIcon}
        onClick={() => browserHistory.press(1)}
      />
    </Section>
  );
}

function useTeamsHistory(): TeamsHistory {
  const [history, setHistory] = useState(startHistory);
  useEffect(() => {
    // The listener is created once and would see only the first render's state. This variable
    // carries the latest lists from one call to the next, and the state merely repeats them for
    // rendering.
    let known = startHistory();
    return browserHistory.listen((place, action) => {
      // Windows have entries of their own.
      if (countNamed(place) > 0) return;
      const next = followHistory(known, { action, path: place.pathname });
      // If back shrinks from 3 entries to 2, steps is -1 and a step back is logged. Pushes are
      // tested first, so they are not logged as steps forward; an unchanged length without a push
      // logs nothing.
      const steps = next.back.length - known.back.length;
      if (action === 'push') log.debug('Pushed new history');
      else if (steps !== 0) log.debug(steps < 0 ? 'Navigated Back' : 'Navigated Forward');
      known = next;
      setHistory(next);
    });
  }, []);
  return history;
}

const log = getLogger('TeamsHistory');

const startHistory = (): TeamsHistory => ({ back: [browserHistory.location.pathname], forward: [] });

interface HistoryButtonProps {
  title: string;
  disabled: boolean;
  Icon: Icon;
  onClick: () => void;
}

/**
 * The button holds only an icon, so the title also serves as its accessible name.
 */
function HistoryButton({ title, Icon, ...attributes }: HistoryButtonProps) {
  return (
    <TeamsHistoryButton type="button" title={title} aria-label={title} {...attributes}>
      <Icon />
    </TeamsHistoryButton>
  );
}

/**
 * In right-to-left pages the flex row reverses the buttons but not the drawings, so the chevrons
 * are mirrored to keep pointing outwards.
 */
const Section = styled.section`
  display: flex;
  align-items: center;

  :dir(rtl) > & svg {
    transform: scaleX(-1);
  }
`;

/**
 * The disabled rule must stay below hover and active: all three weigh the same, and the last one
 * wins.
 */
const TeamsHistoryButton = styled.button`
  display: flex;
  align-items: center;
  justify-content: center;
  width: 32px;
  height: 40px;
  padding: 0;
  border: 0;
  border-radius: 8px;
  background: none;
  color: inherit;
  font-size: 16px;
  cursor: pointer;

  &:hover {
    background: var(--kx-background-header-appintranet-hover);
  }

  &:active {
    background: var(--kx-background-header-appintranet-pressed);
  }

  &:disabled {
    background: none;
    opacity: 0.4;
    cursor: default;
  }
`;
