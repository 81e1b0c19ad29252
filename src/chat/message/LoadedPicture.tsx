/*
 * Shows the image of an attachment and changes to the fallback once loading has failed. It
 * remembers the address that failed, not a mere flag, so another address gets its own try.
 */
import { type HTMLAttributes, type ReactNode, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import type { ChatAttachment } from '../data/types';

interface LoadedPictureProps extends HTMLAttributes<HTMLImageElement> {
  attachment: ChatAttachment;
  /** Takes its place when it cannot be loaded. */
  fallback: ReactNode;
}

/** The picture of an attachment, as large as the style says. */
export function LoadedPicture({ attachment, fallback, ...attributes }: LoadedPictureProps) {
  const texts = useTexts();
  const { name, preview, resourceInfo } = attachment;
  // With `||` an empty preview address is passed over too, in favour of the full resource.
  const address = preview?.url || resourceInfo.url;
  // After 'a' has failed the fallback stands; when the attachment changes to 'b', the comparison
  // no longer holds and the picture is tried again without a reset.
  const [broken, setBroken] = useState<string>();
  if (broken === address) return fallback;
  const text = texts.get('attachment.image');
  return (
    <Picture
      src={address}
      alt={name ? `${text}: ${name}` : text}
      data-testid={App.isIOS ? 'img-ios' : 'img-preview'}
      tabIndex={0}
      onError={() => setBroken(address)}
      {...attributes}
    />
  );
}

const Picture = styled.img`
  display: block;
  object-fit: cover;
  object-position: top;
`;
