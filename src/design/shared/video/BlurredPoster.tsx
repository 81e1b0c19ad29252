import styled from 'styled-components';
import { cssUrl } from '@/core/ui/picture-elements';

/** Fills the room that a film leaves in its box with the blurred colours of its own picture. */
export function BlurredPoster({ url }: { url?: string }) {
  return url ? <Ground style={{ backgroundImage: cssUrl(url) }} /> : null;
}

const Ground = styled.div`
  position: absolute;
  inset: -60px;
  /* Not every box cuts off what reaches over it. */
  clip-path: inset(60px);
  background: center / cover no-repeat;
  filter: blur(60px);
`;
