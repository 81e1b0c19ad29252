/*
 * Turns the content of a message into elements, one for each part in the order given. A part is
 * tested for voice, then reply, then plain text; what remains is an attachment, shown by its kind.
 * The sending status is worked out only for attachments.
 */
import { useTexts } from '@/core/adapters';
import type { ChatMessage, MessagePart, PendingMessage } from '../data/types';
import { isAttachmentPart, isMessageDeleted, isReplyPart, isVoicePart, kindOf } from '../format/messages';
import { FileAttachment, ImageAttachment, VideoAttachment } from './attachments';
import { MessagePlayer } from './MessagePlayer';
import { getMessageStatus } from './messageActions';
import { QuotedMessage } from './QuotedMessage';
import { TextMessage } from './TextMessage';

interface MessagePartsProps {
  conversationId: string;
  message: ChatMessage | PendingMessage;
  ownMessage: boolean;
}

/** What a message says and holds. */
export function MessageParts(props: MessagePartsProps) {
  const texts = useTexts();
  const { message } = props;
  // Comes before the parts are looked at, so a deleted message shows none of them even if it still
  // carries some.
  if (isMessageDeleted(message)) return <TextMessage text={texts.get('message.deleted')} />;
  // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a message keep their places
  return message.parts?.map((part, index) => <Part key={index} part={part} {...props} />);
}

function Part({ part, conversationId, message, ownMessage }: MessagePartsProps & { part: MessagePart }) {
  const texts = useTexts();
  if (isVoicePart(part)) {
    // The size decides in the player whether the sound is loaded ahead: 153,600 bytes still are,
    // 153,601 wait for the play button.
    const { mediumId, url, size } = part.voiceMessage;
    return (
      <MessagePlayer
        audio={url}
        playerId={mediumId}
        bytes={size}
        ownMessage={ownMessage}
        playLabel={texts.get('play-voice-message')}
        pauseLabel={texts.get('pause-voice-message')}
      />
    );
  }
  if (isReplyPart(part)) {
    // `part.id` names the message that is answered, not the one being drawn; `ownMessage` however
    // is about the reply, and only colours the bar beside the quote.
    return <QuotedMessage {...{ conversationId }} messageId={part.id} isReplyInOwnMessage={ownMessage} />;
  }
  // Beside a file the text may be empty or missing.
  if (!isAttachmentPart(part)) return part.body && <TextMessage text={part.body} />;
  const kind = kindOf(part);
  // Only videos and images are given the status; a file is drawn the same whether or not it has
  // been sent.
  const status = getMessageStatus(message);
  const { attachment } = part;
  if (kind === 'video') return <VideoAttachment {...{ attachment, status }} />;
  const shared = { attachment, messageId: message.id, ownMessage };
  // The file view is also the catch-all: a kind that is neither video nor image still gets shown.
  return kind === 'image' ? <ImageAttachment {...shared} status={status} /> : <FileAttachment {...shared} />;
}
