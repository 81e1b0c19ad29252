/*
 * Decides whether the chat may show, and draws what stands in its place otherwise: a loader, a
 * notice with a retry, or a notice that the person has opted out. `ChatOptOutGate` asks for the
 * participant's settings and chooses; behind it, the screens share one layout of header and
 * content. The `exits` pass through all of them unchanged to the header, which is drawn on mobile
 * only.
 */
import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { retryFocus } from '@/core/ui/retryFocus';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { participantSettingsQueryKey } from '@/people/chatInstallation';
import { useChatApi } from './data/ChatApi';
import { type ChatPageExits, ChatPageHeader } from './parts/ChatPageHeader';
import { ChatEmptyState } from './parts/states';
import { themeColor } from './theme';

/**
 * The frame of whatever replaces the chat; the gate takes the same props, with the chat itself as
 * `children`.
 */
interface StateScreenProps {
  exits: ChatPageExits;
  children: ReactNode;
}

/** Shows the chat to those who take part in it. */
export function ChatOptOutGate({ exits, children }: StateScreenProps) {
  const chatApi = useChatApi();
  // Without the flag the query is disabled and no request goes out.
  const hasOptOut = FlagMgr.has('chat_opt_out');
  const { installationId } = chatApi;
  const { data, isPending, refetch } = useQuery({
    queryKey: participantSettingsQueryKey(installationId),
    // The signal lets the query cancel a request that nobody waits for any more.
    queryFn: ({ signal }) => chatApi.getSettings(installationId, signal),
    enabled: hasOptOut,
    // Asked at each visit; the settings change it by themselves. Without a connection one finds the chat as one left it.
    refetchOnMount: 'always',
    // A good answer is not asked for again when the connection returns; only a failed one is.
    refetchOnReconnect: ({ state }) => state.status === 'error',
  });
  // Must come before the check for pending: a disabled query without data stays pending, and the
  // loader would never go.
  if (!hasOptOut) return children;
  // True only until there is a first answer or failure. On later visits the cached settings decide
  // at once while the new ones are on their way, so the chat does not give way to the loader.
  if (isPending) return <ChatLoading {...exits} />;
  // Reached when the request failed and nothing was cached. If a later request fails, the earlier
  // data remains and still decides. A retry makes the query pending again, so the loader stands
  // here until the next answer.
  if (!data) return <ChatDisabledScreen exits={exits} onRetry={() => void refetch()} />;
  return data.optOut ? <ChatOptOutScreen exits={exits} /> : children;
}

/** The chat on its way, with the header that it will have. */
export const ChatLoading = (exits: ChatPageExits) => (
  <ScreenStyled>
    {App.isMobile && <ChatPageHeader {...exits} />}
    <ContentStyled>
      <LoaderComponent />
    </ContentStyled>
  </ScreenStyled>
);

/** In place of the chat. Phones have no other header to leave it by. */
const StateScreen = ({ exits, children }: StateScreenProps) => (
  <ScreenStyled>
    {App.isMobile && <ChatPageHeader withLogo {...exits} />}
    <ContentStyled>{children}</ContentStyled>
  </ScreenStyled>
);

interface DisabledScreenProps extends Pick<StateScreenProps, 'exits'> {
  /** Asks again, where that may help. */
  onRetry?: () => void;
}

/**
 * Without `onRetry` the `action` is undefined and no button shows.
 */
export function ChatDisabledScreen({ exits, onRetry }: DisabledScreenProps) {
  const texts = useTexts();
  return (
    <StateScreen exits={exits}>
      <ChatEmptyState
        title={texts.get('chat.disabled.title')}
        description={texts.get('chat.disabled.description')}
        action={
          onRetry && (
            <button ref={retryFocus} type="button" className="default" onClick={onRetry}>
              {texts.get('feed.error.reload')}
            </button>
          )
        }
      />
    </StateScreen>
  );
}

function ChatOptOutScreen({ exits }: Pick<StateScreenProps, 'exits'>) {
  const texts = useTexts();
  const chatApi = useChatApi();
  return (
    <StateScreen exits={exits}>
      <OptOutStyled>
        <IconCircle data-testid="chat-deactivated-icon">
          <IconGlyph char={'\ue8a1'} />
        </IconCircle>
        <h2>{texts.get('chat.deactivated.title')}</h2>
        <p>{texts.get('chat.deactivated.description')}</p>
        <a
          className="button"
          href="/settings/account"
          onClick={(event) => {
            // The browser would otherwise follow the `href` and load the page anew. The event goes
            // to the `ChatApi` instead, while the `href` keeps this a real link that can take the
            // focus and be copied.
            event.preventDefault();
            chatApi.openLinkFromEvent(event);
          }}
        >
          {texts.get('chat.deactivated.go-to-settings')}
        </a>
      </OptOutStyled>
    </StateScreen>
  );
}

/**
 * Fills its parent: the header takes the height it needs, the content the rest.
 */
const ScreenStyled = styled.div`
  display: flex;
  flex-direction: column;
  height: 100%;
`;

/**
 * `min-height: 0` lets the content shrink to the height that is left, where it would otherwise
 * push the screen beyond its parent. The relative position makes it the box for children that are
 * placed absolutely.
 */
const ContentStyled = styled.div`
  position: relative;
  flex: 1;
  min-height: 0;
`;

/**
 * Full height with 24px of padding: `border-box` counts the padding in, or it would be 48px taller
 * than its place.
 */
const OptOutStyled = styled.div`
  display: flex;
  flex-direction: column;
  gap: 12px;
  align-items: center;
  justify-content: center;
  box-sizing: border-box;
  height: 100%;
  padding: 24px;
  color: ${themeColor('textPrimary')};
  text-align: center;

  h2 {
    margin: 8px 0 0;
    font-weight: 600;
    font-size: 18px;
  }

  p {
    max-width: 420px;
    margin: 0 0 12px;
    color: ${themeColor('textSecondary')};
    font-size: 14px;
    line-height: 1.5;
  }
`;

/**
 * Equal sides and a radius of half make the circle; it keeps its size whatever the icon measures.
 */
const IconCircle = styled.div`
  display: flex;
  align-items: center;
  justify-content: center;
  width: 96px;
  height: 96px;
  border-radius: 50%;
  background: ${themeColor('backgroundTertiary')};
  color: ${themeColor('textTertiary')};
  font-size: 40px;
`;
