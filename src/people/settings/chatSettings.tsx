/*
 * Loads the user's own settings for a chat and shows them as switches, one for taking part and one
 * for read receipts where the chat has them. Both save through one function that sends the changed
 * field alone and then updates the query cache, from which the switches take their state. Opting
 * out must first be confirmed in a dialog. A failed save is not caught here: it travels on to
 * `SwitchRow`, which reports it and shows the old state again.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useReducer, useState } from 'react';
import { segment } from '@/api/path';
import { RestApiBase } from '@/api/service/rest-api-base';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { showGrowl } from '@/design/legacy/Growl';
import { ConfirmDialog } from '@/design/shared/controls/ConfirmDialog';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import {
  type ChatInstallation,
  chatInstallationQuery,
  hasChat,
  participantSettingsQueryKey,
} from '../chatInstallation';
import { SwitchRow } from './SwitchRow';

const TEXTS = 'settings.account.chat';

/** How a person takes part in the chat. */
interface ParticipantSettings {
  optOut?: boolean;
  readReceiptsEnabled?: boolean;
}

class ChatParticipantSettingsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/chat' });
  }

  /**
   * The query passes its signal, so a request whose result is no longer wanted can be aborted.
   */
  getSettings(chatId: string, signal?: AbortSignal) {
    return this.get<ParticipantSettings>({ endpoint: endpointOf(chatId), signal });
  }

  upsertSettings(chatId: string, changes: ParticipantSettings) {
    return this.patch<ParticipantSettings>({ endpoint: endpointOf(chatId), body: changes });
  }
}

const endpointOf = (chatId: string) => `/${segment(chatId)}/participant-settings/me`;

const settingsApi = new ChatParticipantSettingsApi();

/** The company's chat, with its settings as they are now. */
export const useChatInstallation = () =>
  useQuery({ ...chatInstallationQuery, enabled: hasChat(), staleTime: 0 });

/** The user's settings for the chat; whoever has opted out can always come back. */
export function ChatSettings({ chat }: { chat: ChatInstallation }) {
  const texts = useTexts();
  const queries = useQueryClient();
  const queryKey = participantSettingsQueryKey(chat.id);
  const {
    data = {},
    isPending,
    isLoadingError,
    refetch,
  } = useQuery({
    queryKey,
    queryFn: ({ signal }) => settingsApi.getSettings(chat.id, signal),
  });
  // Settings that are not stored count as taking part without read receipts. The same defaults
  // hold during loading, but the rows then show a spinner in place of a switch.
  const { optOut = false, readReceiptsEnabled = false } = data;
  const save = async (changes: ParticipantSettings) => {
    const saved = await settingsApi.upsertSettings(chat.id, changes);
    // Later spreads win: known `optOut: false`, change `optOut: true` and an answer without that
    // field give true, while a value in the answer outranks both. If nothing is cached, spreading
    // undefined adds nothing.
    queries.setQueryData<ParticipantSettings>(queryKey, (known) => ({ ...known, ...changes, ...saved }));
    showGrowl(texts.get(`${TEXTS}.update`), { type: 'success' });
  };
  // Switches that nobody knows the state of would say something wrong.
  if (isLoadingError) return <FeedErrorDetail onReloadClick={() => refetch()} />;
  const details = texts.get(`${TEXTS}.read-receipts.details`);
  return (
    <>
      <ChatOptOutRow optOut={optOut} isLoading={isPending} save={save} />
      {chat.readReceiptsEnabled && (
        <>
          <SwitchRow
            title={texts.get(`${TEXTS}.read-receipts.title`)}
            className={App.isIOS ? undefined : 'with-details'}
            status={isPending ? undefined : readReceiptsEnabled}
            save={(isOn) => save({ readReceiptsEnabled: isOn })}
          />
          {App.isIOS && <div className="ma-list-descr">{details}</div>}
        </>
      )}
    </>
  );
}

interface RowProps {
  optOut: boolean;
  isLoading: boolean;
  save: (changes: ParticipantSettings) => Promise<unknown>;
}

function ChatOptOutRow({ optOut, isLoading, save }: RowProps) {
  const texts = useTexts();
  // The count itself is not used; raising it forces a render, in which the flags are read again.
  const [, followFlags] = useReducer((changes: number) => changes + 1, 0);
  useEffect(() => FlagMgr.on('flagsChanged', followFlags), []);
  /** Ends the question with the answer. */
  const [answer, setAnswer] = useState<(isSure: boolean) => void>();
  // The setter calls any function it is given, so `resolve` is wrapped in another one to be stored
  // and not run. The promise stays open until `settle`.
  const ask = () => new Promise<boolean>((resolve) => setAnswer(() => resolve));
  // Clearing the answer hides the dialog. If it both submits and closes, the first answer stands,
  // because a promise settles only once.
  const settle = (isSure: boolean) => {
    answer?.(isSure);
    setAnswer(undefined);
  };
  // Whoever has opted out keeps the row without the flag. The check comes after the hooks, which
  // must run in the same order at every render.
  if (!hasChat() || !(FlagMgr.has('CHAT_OPT_OUT') || optOut)) return null;
  return (
    <>
      <SwitchRow
        title={texts.get(`${TEXTS}.activate`)}
        status={isLoading ? undefined : !optOut}
        save={async (isOn) => {
          // Switching on skips the question. A refusal saves nothing and ends without an error, so
          // `SwitchRow` drops the wanted state and the switch goes back to on; until the answer
          // comes it is disabled.
          if (isOn || (await ask())) await save({ optOut: !isOn });
        }}
      />
      <ConfirmDialog
        isShown={answer !== undefined}
        title={texts.get(`${TEXTS}.deactivate.title`)}
        description={texts.get(`${TEXTS}.deactivate.text`)}
        cancelButtonTitle={texts.get(`${TEXTS}.deactivate.cancel`)}
        confirmButtonTitle={texts.get(`${TEXTS}.deactivate.disable`)}
        onClose={() => settle(false)}
        onSubmit={() => settle(true)}
      />
    </>
  );
}
