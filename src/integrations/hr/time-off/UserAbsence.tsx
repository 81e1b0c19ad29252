/*
 * Puts together the absence widget from two independent parts, the balances and the requests, each
 * switched on by its own flag. Each part gets its account id from a gate for its feature and
 * passes it, with the editors' mappings, down to the lists, which do the fetching. In the editor,
 * explanations and the configuration status take the place of both parts.
 */
import { useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { AnalyticsMgr } from '@/core/tracking';
import { MergeDevConfigurationStatus } from '../ConfigurationStatus';
import { ScrollableTabs } from '../kit/ScrollableTabs';
import { TitleWithActions } from '../kit/TitleWithActions';
import { LinkedAccountGate } from '../LinkedAccountGate';
import type { PolicyMappings } from '../policyMappings';
import { TimeOffBalanceList } from './TimeOffBalanceList';
import { TimeOffHistoryList, UpcomingTimeOffList } from './TimeOffRequestLists';
import './timeOff.css';

interface UserAbsenceProps {
  renderTimeOffBalance: boolean;
  renderTimeOff: boolean;
  policyMappings: PolicyMappings;
  isInEditor: boolean;
}

/** What somebody has left of each kind of leave, and when they are away. */
export function UserAbsence(props: UserAbsenceProps) {
  const { renderTimeOffBalance, renderTimeOff, policyMappings: mappings, isInEditor } = props;
  // Returns before the gates and sections are mounted, so in the editor the lists' queries do not
  // run and no view event is sent.
  if (isInEditor) return <EditorView {...props} />;
  return (
    <section className="ext-user-absence">
      {renderTimeOffBalance && (
        <LinkedAccountGate feature="Time-Off Balance">
          {(accountId) => <TimeOffBalancesSection accountId={accountId} mappings={mappings} />}
        </LinkedAccountGate>
      )}
      {renderTimeOff && (
        <LinkedAccountGate feature="Time-Off">
          {(accountId) => <TimeOffRequestsSection accountId={accountId} mappings={mappings} />}
        </LinkedAccountGate>
      )}
    </section>
  );
}

/**
 * Follows the same two flags as the widget itself, so editors see a block for each part they
 * switched on. The rule in the middle appears only when both blocks do.
 */
function EditorView({ renderTimeOffBalance, renderTimeOff }: UserAbsenceProps) {
  const texts = useTexts();
  return (
    <section>
      {renderTimeOffBalance && (
        <>
          <h2>{texts.get('widgets.user-time-off-balance.absence-balance')}</h2>
          <p>{texts.get('widgets.user-time-off-balance.in-editor.body')}</p>
          <hr />
          <MergeDevConfigurationStatus featureName="Time-Off Balance" />
        </>
      )}
      {renderTimeOffBalance && renderTimeOff && <hr />}
      {renderTimeOff && (
        <>
          <h2>{texts.get('widgets.user-time-off.absences')}</h2>
          <p>{texts.get('widgets.user-time-off.in-editor.body')}</p>
          <hr />
          <MergeDevConfigurationStatus featureName="Time-Off" />
        </>
      )}
    </section>
  );
}

/**
 * The name is the only dependency, so the event is sent when a section mounts and not again when
 * it renders anew. It does not wait for the list below to have loaded.
 */
const useViewEvent = (name: string) =>
  useEffect(() => AnalyticsMgr.trackSimpleEvent({ name, scope: 'merge-dev' }), [name]);

/** What every part of the widget gets. */
export interface AbsenceListProps {
  /** Null while it is being looked up. */
  accountId: string | null;
  /**
   * Looked up by the kind of absence in lookOf, which falls back to a default look for kinds that
   * are not in it.
   */
  mappings: PolicyMappings;
}

/**
 * The event belongs to the section and not to the list, because the list returns early in several
 * states while the section mounts once.
 */
function TimeOffBalancesSection(props: AbsenceListProps) {
  const texts = useTexts();
  useViewEvent('MergeDev_ContentWithTimeOffBalanceViewed');
  return (
    <div className="ext-time-off-balances">
      <TitleWithActions title={texts.get('widgets.user-time-off-balance.absence-balance')} />
      <TimeOffBalanceList {...props} />
    </div>
  );
}

/**
 * Both tabs get the same account and mappings but run separate queries. The year in the subtitle
 * comes from the local clock, as does the year by which the history query selects absences, so the
 * two agree.
 */
function TimeOffRequestsSection(props: AbsenceListProps) {
  const texts = useTexts();
  useViewEvent('MergeDev_ContentWithTimeOffListViewed');
  return (
    <div className="ext-time-off">
      <TitleWithActions
        title={texts.get('widgets.user-time-off.absences')}
        subTitle={new Date().getFullYear()}
      />
      <ScrollableTabs
        renderHiddenToDOM="lazy"
        contents={[
          {
            id: 'upcoming',
            name: texts.get('widgets.user-time-off.your-requests'),
            content: <UpcomingTimeOffList {...props} />,
          },
          {
            id: 'history',
            name: texts.get('widgets.user-time-off.history-of-absences'),
            content: <TimeOffHistoryList {...props} />,
          },
        ]}
      />
    </div>
  );
}
