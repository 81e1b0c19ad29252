/*
 * Puts widgets of connected systems into blocks: payslips, absences, tasks, tickets and short
 * videos. Each exported view reads its settings from the block's attributes, turns them into what
 * the widget takes, and renders a component whose code is loaded on demand. A common wrapper gives
 * them the query client and the direction of the interface.
 */
import type { ComponentType } from 'react';
import { AppQueryProvider } from '@/api/query/client';
import { useTexts } from '@/core/adapters';
import { isInterfaceRtl } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { onDemand } from '@/core/react/onDemand';
import { parsePolicyMappings } from '@/integrations/hr/policyMappings';
import { WarningEmptyState } from '@/integrations/hr/WarningEmptyState';
import { parseTasksDataSource } from '@/integrations/tasks/tasksDataSource';
import { fillText } from '../../personalization';
import { parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';
import { parseShortsSource } from '../markup/shortsSource';
import { ComingWidget } from './ComingWidget';

// What employees see of connected systems lies with these systems. A block only hands its settings over.

const Payslips = onDemand(async () => (await load('userPayslips')).UserPayslips, ComingWidget);
/**
 * The loader answers a whole module, from which the one component is picked.
 */
const Absence = onDemand(async () => (await load('userAbsence')).UserAbsence, ComingWidget);
const Tasks = onDemand(async () => (await load('userTasks')).UserTasks, ComingWidget);
const Tickets = onDemand(async () => (await load('serviceNowWidget')).ServiceNowWidget, ComingWidget);
const Shorts = onDemand(async () => (await load('shortVideos')).ShortsVideo);

/**
 * Takes a view and returns one with the same props. The view is rendered as a component inside the
 * provider, not called as a function, so hooks within it find the query client.
 */
const connected =
  (View: ComponentType<ViewProps>): ComponentType<ViewProps> =>
  (props) => (
    <AppQueryProvider>
      {/* They speak the language of the interface, also in a text that runs the other way. */}
      <div dir={isInterfaceRtl() ? 'rtl' : 'ltr'}>
        <View {...props} />
      </div>
    </AppQueryProvider>
  );

export const UserPayslips = connected(({ isInEditor }) => <Payslips isInEditor={isInEditor} />);

export const UserAbsence = connected(({ block, isInEditor }) => {
  // The mappings are stored as text. They are taken out of the rest so that the widget receives
  // them in parsed form, while the other settings pass through as they are.
  const { policyMappings, ...shown } = parseAttributes(block, blockAttributes['user-absence-block']);
  return <Absence {...shown} policyMappings={parsePolicyMappings(policyMappings)} isInEditor={isInEditor} />;
});

export const UserTasks = connected(({ block, isInEditor }) => {
  const texts = useTexts();
  const source = parseTasksDataSource(block.getAttribute('tasks-data-source'));
  // Without a usable source there is nothing to ask for, so the warning takes the place of the
  // widget, for readers as well as in the editor.
  if (!source) return <WarningEmptyState title={texts.get('widgets.config.user-tasks.config-error')} />;
  return <Tasks dataSource={source} isInEditor={isInEditor} />;
});

/** Its title stands among the tickets. */
export const ServiceNow = connected(({ block, isInEditor }) => {
  const title = block.getAttribute('widget-title') ?? '';
  // The editor gets the title as it is stored; readers get it with the personal parts filled in. A
  // missing attribute counts as an empty title.
  return <Tickets title={isInEditor ? title : fillText(title)} isInEditor={isInEditor} />;
});

export const ShortVideos = connected(({ block, isInEditor }) => (
  <Shorts source={parseShortsSource(block.getAttribute('shorts-source'))} isInEditor={isInEditor} />
));
