/*
 * Finds the channel to write in and opens the editor for it. ChannelDialog loads the channels and
 * decides: a single one is opened directly, several are offered in ChannelChoice, and an error or
 * an empty list ends the matter. The promise that the caller holds settles when the choice appears
 * or the dialog ends, not when a channel has been picked.
 */
import { FloatingOverlay } from '@floating-ui/react';
import { type SyntheticEvent, useEffect, useEffectEvent } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { isInterfaceRtl } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { useCloseOnNavigate } from '@/core/react/useOnNavigate';
import { defaultOnError } from '@/core/ui/forms';
import { whilePressed } from '@/core/ui/whilePressed';
import { flattenPages } from '@/core/util/lists';
import { DialogLayer } from '@/design/shared/DialogLayer';
import { EndOfList } from '@/design/shared/EndOfList';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { renderOver } from '@/design/shared/renderOver';
import { colors } from '@/design/shared/theme';
import { useContributableChannels } from '@/news/data/contributableChannels';
import { ChannelModel } from '@/news/model/ChannelModel';
import { openEditor } from '../entrances/openEditor';

const NAME = 'select-channel-dialog';

/**
 * Asks in which channel of a news page somebody wants to write. Resolves when there is something to choose from, or when
 * nobody has to choose.
 */
export function askForChannel(newsPageId: string): Promise<void> {
  return new Promise((resolve) => {
    renderOver(
      (end) => (
        <ChannelDialog
          newsPageId={newsPageId}
          onAnswer={resolve}
          hide={() => {
            // Covers the ends without a choice. If the choice was shown before, the promise is
            // settled already and this has no effect.
            resolve();
            end();
          }}
        />
      ),
      { class: `${NAME}-wrapper` },
    );
  });
}

interface ContentProps {
  newsPageId: string;
  onAnswer: () => void;
  hide: () => void;
}

/** With one channel there is nothing to choose, and with none nothing to show. */
function ChannelDialog({ newsPageId, onAnswer, hide }: ContentProps) {
  const list = useContributableChannels(newsPageId);
  const { data, error } = list;
  // Stays undefined until the first page is there, which tells "still loading" from "no channels".
  const channels = flattenPages(data?.pages)?.map((record) => new ChannelModel(record));
  const [only, ...others] = channels ?? [];
  // Two channels are a choice and not settled; one or none is settled. Without data only an error
  // settles it, and while neither has come both flags are false and nothing shows.
  const isSettled = channels ? others.length === 0 : Boolean(error);
  const hasChoice = others.length > 0;

  // An effect event sees the latest channel and error, so the effect below need not list them and
  // does not run again when they change.
  const end = useEffectEvent(async () => {
    // A single channel is opened before the dialog goes; an error is reported; an empty list just
    // closes.
    if (only) await open(only);
    else if (error) defaultOnError(error);
    hide();
  });
  // Of the channels that were known, all but one may be gone when the platform answers.
  useEffect(() => {
    if (isSettled) void end();
    else if (hasChoice) onAnswer();
  }, [isSettled, hasChoice, onAnswer]);
  // Leaving the page ends the dialog, which settles the promise too.
  useCloseOnNavigate(hide);
  if (!channels || isSettled) return null;

  /** The choice stays until the editor can open, and after a failure for another try. */
  const choose = (channel: ChannelModel, event: SyntheticEvent) => {
    // Read at once, because React clears currentTarget when the handler has returned, and the
    // button is needed after the wait.
    const { currentTarget: item } = event;
    return whilePressed(item, async () => {
      // Loaded while the dialog still stands. If this fails, hide() is not reached and the list
      // stays for another click.
      await load('postEditor');
      // Somebody has closed it meanwhile.
      if (!item.isConnected) return;
      // Hidden first, so that the dialog does not stand over the editor.
      hide();
      void open(channel, event);
    }).catch(defaultOnError);
  };
  return <ChannelChoice channels={channels} list={list} onChoose={choose} onClose={hide} />;
}

const open = ({ id, adminLink }: ChannelModel, event?: SyntheticEvent) =>
  openEditor({ kind: 'news', id, fullEditorLink: adminLink, event });

interface ChannelChoiceProps {
  channels: ChannelModel[];
  list: ReturnType<typeof useContributableChannels>;
  onChoose: (channel: ChannelModel, event: SyntheticEvent) => void;
  onClose: () => void;
}

/**
 * Draws the dialog and holds no state of its own. The last row gets the query while there are
 * further pages, and the channels of those pages come in through the props.
 */
function ChannelChoice({ channels, list, onChoose, onClose }: ChannelChoiceProps) {
  const texts = useTexts();
  return (
    <DialogLayer
      isOpen
      onClose={onClose}
      Ground={Overlay}
      ground={{
        'data-testid': `${NAME}-overlay`,
        className: isInterfaceRtl() ? 'interface-direction-rtl' : undefined,
      }}
      Box={Content}
      className={`${NAME}-content`}
      data-testid={`${NAME}-content`}
      aria-labelledby={`${NAME}-title`}
    >
      <Title id={`${NAME}-title`}>{texts.get('feed.create.select-channel.headline')}</Title>
      <CloseButton
        type="button"
        data-testid={`${NAME}-close-button`}
        aria-label={texts.get('close')}
        onClick={onClose}
      >
        <IconGlyph name="cancel" />
      </CloseButton>
      <List data-testid={`${NAME}-list`}>
        {channels.map((channel) => (
          <li key={channel.id}>
            <Item
              type="button"
              className="item"
              data-testid={`${NAME}-item`}
              onClick={(event) => onChoose(channel, event)}
            >
              {channel.title}
            </Item>
          </li>
        ))}
        {list.hasNextPage && (
          <li>
            <EndOfList query={list} />
          </li>
        )}
      </List>
    </DialogLayer>
  );
}

/** Above the overlay that may hold the page. */
const Overlay = styled(FloatingOverlay)`
  z-index: 310;
  display: grid;
  place-items: center;
  background: rgb(0 0 0 / 40%);
`;

const Content = styled.div`
  position: relative;
  box-sizing: border-box;
  width: 550px;
  max-width: calc(100vw - 8px);
  max-height: calc(100vh - 8px);
  overflow: hidden;
  border-radius: 12px;
  outline: none;
  background: ${colors.backgroundBase};
`;

/**
 * The wide side keeps a long headline clear of the close button, which takes 6 + 44 = 50 of the 56
 * pixels. These paddings are physical, so they are swapped for right-to-left.
 */
const Title = styled.h2`
  margin: 0;
  padding: 16px 56px 16px 20px;
  font-weight: 600;
  font-size: 18px;
  line-height: 24px;

  .interface-direction-rtl & {
    padding: 16px 20px 16px 56px;
  }
`;

const ButtonStyle = styled.button`
  border: 0;
  background: transparent;
  color: inherit;
  cursor: pointer;
`;

/**
 * Placed by logical insets, but the side it lands on has to match the wide padding of the title.
 */
const CloseButton = styled(ButtonStyle)`
  position: absolute;
  inset-block-start: 6px;
  inset-inline-end: 6px;
  width: 44px;
  height: 44px;
  font-size: 16px;
`;

/**
 * The 64 pixels are the title's 16 + 24 + 16 = 56 and the 8 that the box keeps free of the window.
 * A change to either has to be made here too, or the box cuts off the end of the list.
 */
const List = styled.ul`
  max-height: min(534px, calc(100vh - 64px));
  margin: 0;
  padding: 0;
  overflow-y: auto;
  overscroll-behavior: contain;
  list-style: none;

  > li {
    border-block-start: 1px solid ${colors.borderSolid};
  }
`;

/**
 * Long titles stay on one line and end in an ellipsis. The focus outline is drawn inwards because
 * the scrolling list would clip it at the edges.
 */
const Item = styled(ButtonStyle)`
  width: 100%;
  height: 54px;
  padding: 0 20px;
  overflow: hidden;
  font-size: 16px;
  text-align: start;
  text-overflow: ellipsis;
  white-space: nowrap;

  &:is(:hover, :focus-visible) {
    text-decoration: underline;
  }

  &:focus-visible {
    outline-offset: -2px;
  }
`;
