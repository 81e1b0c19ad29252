import { useMemo } from 'react';
import styled from 'styled-components';
import { getUserPic, type Person } from '@/core/ui/people';

/** The picture that the older views draw, for component trees. */
export function StyledUserPicture({ user, size }: { user: Person; size: number }) {
  const html = useMemo(() => ({ __html: getUserPic(user, size, true, 2).outerHTML }), [user, size]);
  // biome-ignore lint/security/noDangerouslySetInnerHtml: the markup of an element built by the client
  return <UserPictureFrame dangerouslySetInnerHTML={html} />;
}

const UserPictureFrame = styled.span`
  display: inline-block;
`;
