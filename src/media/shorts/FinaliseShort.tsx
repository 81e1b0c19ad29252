/*
 * Collects the caption, channel and options for a short film and passes them on as post data. The
 * draft belongs to the parent: each edit goes up through onDraftChange and comes back as a prop,
 * while the error marks stay local. The chosen channel governs the options, as it sets their first
 * values and, together with the admin rights, decides which toggles can be moved. Submitting
 * checks the caption and the channel, then either leads to the first one missing or calls
 * handleShortSubmit.
 */
import { type FormEvent, useState } from 'react';
import styled from 'styled-components';
import { ShortsNotificationChannel } from '@/api/typed/values';
import { useTexts } from '@/core/adapters';
import { Button, designTokens, SendIcon, SingleSelect, TextInput, Toggle } from '@/design/system';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import type { ShortsSource } from '@/pages/blocks/markup/shortsSource';
import { type ShortsChannelOption, useShortsChannels } from './channels';
import { FinaliseShortHeader } from './FinaliseShortHeader';
import { FlowScreen } from './FlowScreen';
import type { ShortsPostData } from './publishShort';
import { ShortVideoElement } from './ShortVideoElement';
import './shorts.css';

interface FinaliseShortProps {
  videoUrl: string;
  source: ShortsSource;
  draft: ShortDraft;
  onDraftChange: (draft: ShortDraft) => void;
  handleShortSubmit: (data: ShortsPostData) => void;
  onBackClick: () => void;
}

const TEXTS = 'shorts-create.finalise';

type Option = 'pushNotifications' | 'email' | 'reactions';

/**
 * Without channelId no channel has been chosen yet. The options hold a value for every toggle,
 * also for those that are locked.
 */
interface ShortDraft {
  title: string;
  channelId?: string;
  options: Record<Option, boolean>;
}

/**
 * Shared as the starting point of every film, so edits have to build new objects, as the handlers
 * below do, and never write into this one.
 */
export const NEW_DRAFT: ShortDraft = {
  title: '',
  options: { pushNotifications: true, email: false, reactions: false },
};

/**
 * Used twice: for the values a channel starts with, and as one of the two conditions for moving a
 * toggle.
 */
const ALLOWED: Record<Option, (channel: ShortsChannelOption) => boolean> = {
  pushNotifications: ({ notificationChannelsAllowed }) => notificationChannelsAllowed.includes('push'),
  email: ({ notificationChannelsAllowed }) => notificationChannelsAllowed.includes('email'),
  reactions: ({ likingAllowed }) => likingAllowed,
};

/**
 * The title also serves as the React key of its group, so no two groups may share one.
 */
const OPTION_SETS: Array<{ title: string; options: Array<{ name: Option; label: string }> }> = [
  {
    title: `${TEXTS}.notification.title`,
    options: [
      { name: 'pushNotifications', label: `${TEXTS}.notification.push-notification` },
      { name: 'email', label: `${TEXTS}.notification.email` },
    ],
  },
  { title: `${TEXTS}.post.title`, options: [{ name: 'reactions', label: `${TEXTS}.post.reactions` }] },
];

/** Asks for the caption and the channel of a short film, and publishes it. */
export function FinaliseShort(props: FinaliseShortProps) {
  const { videoUrl, source, draft, onDraftChange, handleShortSubmit, onBackClick } = props;
  const { title, channelId, options } = draft;
  const texts = useTexts();
  const { channels, isFetching, isError, retry } = useShortsChannels(source);
  // Starts without errors, so nothing is marked before the first attempt to publish. Going back to
  // the preview unmounts this screen and forgets the marks, though not the draft.
  const [missing, setMissing] = useState({ title: false, channel: false });
  // Stays undefined while the channels load, or if the list does not contain the chosen id;
  // submitting then treats the channel as missing.
  const channel = channels.find(({ id }) => id === channelId);
  // False for every option until a channel is found, so all toggles begin locked.
  const maySwitch = (name: Option) => Boolean(channel?.hasAdminRights && ALLOWED[name](channel));

  // Replaces all three options, including those switched by hand for another channel. A channel
  // that allows push but neither e-mail nor liking gives true, false, false. These values are
  // submitted even where missing admin rights keep the toggles locked.
  const choose = (chosen: ShortsChannelOption) => {
    setMissing({ ...missing, channel: false });
    onDraftChange({
      title,
      channelId: chosen.id,
      options: {
        pushNotifications: ALLOWED.pushNotifications(chosen),
        email: ALLOWED.email(chosen),
        reactions: ALLOWED.reactions(chosen),
      },
    });
  };
  const submit = (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault();
    const caption = title.trim();
    // Sets both marks anew, so fields that are fine lose theirs. A caption of blanks is trimmed to
    // an empty string and counts as missing.
    setMissing({ title: !caption, channel: !channel });
    // The caption comes first if both are missing, as its field stands above the channel's.
    if (!caption || !channel) {
      // On a phone that lies on its side it is out of view.
      const field = event.currentTarget.querySelector(caption ? '[role=combobox]' : 'input');
      field?.scrollIntoView({ block: 'center' });
      // The message of the channel goes when its field is reached.
      if (field instanceof HTMLInputElement) field.focus({ preventScroll: true });
      return;
    }
    // Turns the two switches into a list: email off and push on gives just push, and both off
    // gives an empty list, which is valid and does not stop the post.
    const notificationChannels = [
      ...(options.email ? [ShortsNotificationChannel.email] : []),
      ...(options.pushNotifications ? [ShortsNotificationChannel.push] : []),
    ];
    // Sends the id of the channel found in the list and the trimmed caption, not the raw values of
    // the draft.
    handleShortSubmit({
      channelId: channel.id,
      title: caption,
      likingEnabled: options.reactions,
      notificationChannels,
    });
  };
  return (
    <Screen onBack={onBackClick} className="finalize-shorts" aria-labelledby="finalise-short">
      <FinaliseShortHeader titleId="finalise-short" onBackClick={onBackClick} />
      {/* The film is nowhere else yet. */}
      <Form noValidate onSubmit={submit} data-filled-in>
        <Fields>
          <ShortVideoElement data-testid="thumbnail-video" src={videoUrl} muted />
          <div>
            <TextInput
              name="caption"
              label={texts.get(`${TEXTS}.caption.label`)}
              requiredLabel={texts.get(`${TEXTS}.caption.required`)}
              description={texts.get(`${TEXTS}.caption.description`)}
              errorMessage={missing.title && texts.get(`${TEXTS}.caption.error`)}
              width="100%"
              value={title}
              onChange={(event) => {
                // The parent replaces the whole draft, so the channel and the options have to be
                // carried along.
                onDraftChange({ ...draft, title: event.target.value });
                setMissing({ ...missing, title: false });
              }}
            />
          </div>
          <div>
            <SingleSelect
              options={channels}
              value={channel}
              optionLabel={({ label }) => label}
              loading={isFetching && channels.length === 0}
              label={texts.get(`${TEXTS}.channel.label`)}
              requiredLabel={texts.get(`${TEXTS}.channel.required`)}
              placeholder={texts.get(`${TEXTS}.channel.placeholder`)}
              error={missing.channel && texts.get(`${TEXTS}.channel.error`)}
              onTriggerFocus={() => setMissing({ ...missing, channel: false })}
              onChange={choose}
            />
            {isError && (
              <FeedErrorDetail
                errorMessage={texts.get(`${TEXTS}.channel.load-error`)}
                onReloadClick={retry}
              />
            )}
          </div>
          {OPTION_SETS.map(({ title: legend, options: toggles }) => {
            // One movable toggle is enough to keep the group at full strength. If an admin's
            // channel allows push but not e-mail, only the e-mail toggle is disabled; if neither
            // can be moved, the group fades and the hint appears.
            const isOpen = toggles.some(({ name }) => maySwitch(name));
            return (
              <fieldset key={legend}>
                <legend style={{ opacity: isOpen ? 1 : 0.5 }}>{texts.get(legend)}</legend>
                {!isOpen && <p>{texts.get(`${TEXTS}.options-permissions`)}</p>}
                {toggles.map(({ name, label }) => (
                  <Toggle
                    key={name}
                    name={name}
                    label={texts.get(label)}
                    spaceBetween
                    checked={options[name]}
                    disabled={!maySwitch(name)}
                    onChange={({ target }) =>
                      onDraftChange({ ...draft, options: { ...options, [name]: target.checked } })
                    }
                  />
                ))}
              </fieldset>
            );
          })}
        </Fields>
        <Foot>
          <Button type="submit" icon={<SendIcon />}>
            {texts.get(`${TEXTS}.publish-button.text`)}
          </Button>
        </Foot>
      </Form>
    </Screen>
  );
}

const { color } = designTokens;

const Screen = styled(FlowScreen)`
  background: #fff;
  color: ${color.neutralTextStrong};
`;

/**
 * A flex item does not shrink below its content by default. With min-height 0 the form can, so the
 * fields scroll inside it and the publish button stays in view.
 */
const Form = styled.form`
  display: flex;
  flex: 1;
  flex-direction: column;
  min-height: 0;
`;

/**
 * The scrolling part. Its children must not shrink, or they would be squeezed together before any
 * scrolling began; overscroll-behavior keeps a scroll that reaches the end from moving what lies
 * behind.
 */
const Fields = styled.div`
  display: flex;
  flex: 1;
  flex-direction: column;
  gap: 32px;
  overflow: hidden auto;
  padding: 24px 16px;
  overscroll-behavior: contain;

  > * {
    flex: none;
  }

  video {
    align-self: center;
    width: 79px;
    height: 140px;
    border-radius: 8px;
    background: #000;
    object-fit: cover;
  }

  fieldset {
    margin: 0;
    padding: 0;
    border: 0;
  }

  legend {
    padding: 0;
    font-weight: 600;
    font-size: 16px;
    line-height: 22px;
  }

  p {
    margin: 4px 0 0;
    color: ${color.neutralTextMedium};
    font-size: 14px;
    line-height: 18px;
  }

  .ds-toggle__container {
    margin-top: 16px;
  }
`;

/**
 * Adds the inset at the bottom of the screen to the usual 12px: an inset of 34px gives 46px, and
 * an unset variable counts as 0px.
 */
const Foot = styled.div`
  padding: 12px 16px calc(12px + var(--custom-safe-area-inset-bottom, 0px));
  border-top: 1px solid ${color.neutralBorderWeak};

  button {
    width: 100%;
    height: 44px;
  }
`;
