import type { HTMLAttributes } from 'react';
import styled from 'styled-components';
import { useMissing } from '@/core/react/useMissing';
import { uploadedPicture } from '@/core/ui/picture-elements';
import { decodeHTML } from '@/core/util/html';
import { UserAvatar } from '@/design/shared/avatars';
import { type GlyphName, ICON_GLYPHS, IconGlyph } from '@/design/shared/icons/IconGlyph';
import type { ChatImage, ChatRecipient, Conversation } from '../data/types';
import { themeColor } from '../theme';

/** A person, a user group, a picture, or a glyph by its name; nothing stands for somebody who was deleted. */
export type AvatarSource = ChatRecipient | ChatImage | GlyphName | null | undefined;

interface ChatAvatarProps extends HTMLAttributes<HTMLSpanElement> {
  avatar?: AvatarSource;
  size?: number;
}

/** The one round picture of the chat. */
export function ChatAvatar({ avatar, size = 48, ...attributes }: ChatAvatarProps) {
  const shape = { $size: size, ...attributes };
  if (!avatar) {
    return (
      <GlyphCircle $glyphSize={size / 2} {...shape}>
        <IconGlyph name="identifier" />
      </GlyphCircle>
    );
  }
  const glyph = { $glyphSize: size / 2 - 4, ...shape };
  if (typeof avatar === 'string') {
    return (
      <BrandCircle {...glyph}>
        <IconGlyph name={avatar in ICON_GLYPHS ? avatar : 'identifier'} />
      </BrandCircle>
    );
  }
  if ('entityType' in avatar && avatar.entityType === 'group') {
    return (
      <GroupCircle {...glyph}>
        <IconGlyph name="group" />
      </GroupCircle>
    );
  }
  if ('entityType' in avatar && avatar.entityType === 'user') {
    if (avatar.chatOptOut) {
      return (
        <OptOutCircle data-testid="opt-out-background" {...glyph}>
          <IconGlyph name="chatOptOut" />
        </OptOutCircle>
      );
    }
    const { id } = avatar;
    const [firstName, lastName] = [avatar.firstName, avatar.lastName].map(decodeHTML);
    return (
      <Circle {...shape}>
        <UserAvatar {...{ id, firstName, lastName, size }} avatarURL={avatar.avatar?.thumb?.url} />
      </Circle>
    );
  }
  const { thumb, compact, original } = avatar as ChatImage;
  const url = uploadedPicture(thumb?.url || compact?.url || original?.url);
  if (url) return <GroupPicture url={url} size={size} {...attributes} />;
  return (
    <BrandCircle {...glyph}>
      <IconGlyph name="identifier" />
    </BrandCircle>
  );
}

/** Groups alone have a picture of their own; one that cannot be loaded leaves them their sign. */
function GroupPicture({ url, size, ...attributes }: { url: string; size: number }) {
  const [missing, setMissing] = useMissing();
  if (url === missing) return <ChatAvatar avatar="group" size={size} {...attributes} />;
  return (
    <Circle $size={size} {...attributes}>
      <Picture src={url} alt="" onError={() => setMissing(url)} />
    </Circle>
  );
}

interface ConversationAvatarProps extends ChatAvatarProps {
  conversation: Conversation;
}

export function ConversationAvatar({ conversation, ...attributes }: ConversationAvatarProps) {
  const { type, partner, meta } = conversation;
  if (type === 'direct') return <ChatAvatar avatar={partner} data-testid="avatar-user" {...attributes} />;
  const testId = meta?.image ? 'image-avatar-group' : 'avatar-group';
  return <ChatAvatar avatar={meta?.image ?? 'group'} data-testid={testId} {...attributes} />;
}

const Circle = styled.span<{ $size: number }>`
  display: inline-flex;
  flex: none;
  align-items: center;
  justify-content: center;
  width: ${({ $size }) => $size}px;
  height: ${({ $size }) => $size}px;
  overflow: hidden;
  border-radius: 50%;
`;

const GlyphCircle = styled(Circle)<{ $glyphSize: number }>`
  background: ${themeColor('backgroundTertiary')};
  color: ${themeColor('textTertiary')};
  font-size: ${({ $glyphSize }) => $glyphSize}px;
  line-height: 1;
`;

const BrandCircle = styled(GlyphCircle)`
  background: ${themeColor('clientPrimary')};
  color: ${themeColor('clientSecondary')};
`;

const GroupCircle = styled(GlyphCircle)`
  background: color-mix(in srgb, ${themeColor('clientPrimary')} 20%, transparent);
  color: ${themeColor('clientPrimaryA11y')};
`;

const OptOutCircle = styled(GlyphCircle)`
  background: ${themeColor('textPlaceholder')};
  color: ${themeColor('backgroundPrimary')};
`;

const Picture = styled.img`
  width: 100%;
  height: 100%;
  object-fit: cover;
  background: ${themeColor('backgroundPrimary')};
`;
