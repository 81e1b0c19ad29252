import styled, { css, keyframes } from 'styled-components';
import { useTexts } from '@/core/adapters';
import { Card, designTokens, PlusIcon, VideoIcon } from '@/design/system';
import { bridge } from '@/native/bridge';

interface CardSize {
  width: number;
  height: number;
}

interface ShortsCardProps extends CardSize {
  imageSrc?: string;
  title: string;
  onClick: () => void;
}

const picture = (name: string) => bridge.getMutableStaticFilePath(`/img/shared/shorts-${name}.svg`);

export function ShortsCard({ imageSrc, title, width, height, onClick }: ShortsCardProps) {
  const prefix = useTexts().get('shorts-widget.container.card-label-prefix');
  return (
    <CardFrame>
      <CardButton type="button" style={{ width, height }} aria-label={`${prefix}${title}`} onClick={onClick}>
        {imageSrc && <img className="no-fullscreen-preview" src={imageSrc} alt="" loading="lazy" />}
        <Caption
          dir="auto"
          style={{
            padding: height * 0.05,
            fontSize: height * 0.05,
          }}
        >
          <span>{title}</span>
        </Caption>
      </CardButton>
    </CardFrame>
  );
}

/** How a short film begins. */
export interface AddShort {
  isUploading: boolean;
  onClick: () => void;
}

export function ShortsUploadCard({ width, height, isUploading, onClick }: CardSize & AddShort) {
  const texts = useTexts();
  return (
    <CardFrame data-testid="ShortsUploadCard" $isRaised={!isUploading}>
      <CardButton
        type="button"
        style={{ width, height }}
        disabled={isUploading}
        aria-label={isUploading ? undefined : texts.get('shorts-widget.container.upload-a11y-label')}
        onClick={onClick}
      >
        <img className="no-fullscreen-preview" src={picture('placeholder')} alt="" />
        <Middle>
          {isUploading ? (
            <em>{texts.get('shorts-widget.container.video-uploading')}</em>
          ) : (
            <>
              <ShortsUploadIcon />
              {texts.get('shorts-widget.container.upload')}
            </>
          )}
        </Middle>
      </CardButton>
    </CardFrame>
  );
}

const ShortsUploadIcon = () => (
  <UploadSign>
    <VideoIcon width={48} height={48} />
    <span>
      <PlusIcon width={14} height={14} />
    </span>
  </UploadSign>
);

const INVITATIONS = [
  { name: 'campaign', text: 'shorts-widget.container.empty-state-card-1.text' },
  { name: 'preview', text: 'shorts-widget.container.empty-state-card-2.text' },
  { name: 'empty' },
];

/** Invites to make the first short film. */
export function EmptyStateCardList({ onClick, ...size }: CardSize & Pick<AddShort, 'onClick'>) {
  const texts = useTexts();
  const label = texts.get('shorts-widget.container.upload-a11y-label');
  return INVITATIONS.map(({ name, text }) => {
    const shown = text && texts.get(text);
    return (
      <Invitation
        key={name}
        type="button"
        data-testid="EmptyStateCard"
        style={size}
        aria-label={shown ? `${label}: ${shown}` : label}
        onClick={onClick}
      >
        {shown && (
          <>
            <img className="no-fullscreen-preview" src={picture(name)} alt="" width={63} height={63} />
            {shown}
          </>
        )}
      </Invitation>
    );
  });
}

export const ShortsCardPlaceholder = ({ pulsing, ...size }: CardSize & { pulsing?: boolean }) => (
  <Placeholder data-testid="shorts-card-placeholder" aria-hidden="true" $isPulsing={pulsing} style={size} />
);

const { color } = designTokens;

const CardFrame = styled(Card)<{ $isRaised?: boolean }>`
  flex: none;
  padding: 0;
  border: 0;
  border-radius: 16px;
  box-shadow: ${({ $isRaised }) => ($isRaised ? designTokens.shadow.level1 : 'none')};
`;

const cardLook = css`
  position: relative;
  display: block;
  flex: none;
  box-sizing: border-box;
  border-radius: 16px;
  cursor: pointer;

  &:focus-visible {
    outline: none;
    box-shadow: ${designTokens.shadow.focus};
  }
`;

const CardButton = styled.button`
  ${cardLook}
  overflow: hidden;
  padding: 0;
  border: 0;
  background: ${color.neutralBackgroundMedium};

  &:disabled {
    cursor: default;
  }

  /* Texts have rules of their own for the pictures in them. */
  &&& > img {
    width: 100%;
    max-width: none;
    height: 100%;
    margin: 0;
    object-fit: cover;
  }
`;

const Caption = styled.span`
  position: absolute;
  inset: auto 0 0;
  box-sizing: border-box;
  background: linear-gradient(to top, #000, transparent);
  color: #fff;
  font-weight: 600;
  /* In most fonts: else the last line would be cut off, or the top of the next one show. */
  line-height: 1.2;
  text-align: start;

  span {
    display: -webkit-box;
    overflow: hidden;
    overflow-wrap: anywhere;
    -webkit-box-orient: vertical;
    -webkit-line-clamp: 3;
  }
`;

const Middle = styled.span`
  position: absolute;
  inset: 0;
  display: flex;
  flex-direction: column;
  gap: 8px;
  align-items: center;
  justify-content: center;
  padding: 8px;
  background: rgb(23 23 25 / 60%);
  color: #fff;
  font-weight: 600;
  font-size: 14px;
  line-height: 18px;
  overflow-wrap: anywhere;
`;

const UploadSign = styled.span`
  position: relative;
  display: block;
  height: 48px;

  span {
    position: absolute;
    inset-inline-end: -4px;
    bottom: -2px;
    display: grid;
    place-items: center;
    width: 22px;
    height: 22px;
    border-radius: 50%;
    background: ${color.primaryBackgroundVivid};
    color: ${color.primaryIconInverse};
  }
`;

const Invitation = styled.button`
  ${cardLook}
  display: flex;
  flex-direction: column;
  gap: 12px;
  align-items: center;
  justify-content: center;
  padding: 8px;
  border: 2px dashed ${color.neutralIconWeak};
  background: transparent;
  color: ${color.neutralTextMedium};
  font-size: 13px;
  line-height: 17px;
  overflow-wrap: anywhere;

  img {
    margin: 0;
  }
`;

const pulse = keyframes`
  50% {
    opacity: 0.5;
  }
`;

const Placeholder = styled(CardFrame)<{ $isPulsing?: boolean }>`
  background: ${color.neutralBackgroundMedium};
  ${({ $isPulsing }) =>
    $isPulsing &&
    css`
      animation: ${pulse} 2s cubic-bezier(0.4, 0, 0.6, 1) infinite;
    `}
`;
