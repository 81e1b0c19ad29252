import { useEffect, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { ImageUtils } from '@/core/images';
import { colors } from '@/design/shared/theme';
import { MediaUploadComponent } from '@/media/upload/MediaUploadComponent';
import { useMediaUpload } from '@/media/upload/useMediaUpload';
import type { MediaEntry } from '@/media/values';
import { useFormWork } from '../ConfigForm';
import { useWhileMounted } from '../useWhileMounted';

interface OwnIconUploadProps {
  icon?: string;
  /** The address of the small rendition that stands before the link. */
  onUpload: (icon: string) => void;
  onDelete: () => void;
  onUploadingChange: (isUploading: boolean) => void;
}

const TEXTS = 'custom-icon-picker';
const FORMATS = /\.(?:jpe?g|png|gif)$/i;
const RESTRICTIONS = { types: ['image' as const], number: 1 };

/** Makes a picture the icon of a link. */
export function OwnIconUpload({ icon, onDelete, onUploadingChange, ...props }: OwnIconUploadProps) {
  const texts = useTexts();
  const addWork = useFormWork();
  const hand = useWhileMounted(props.onUpload);
  const [isRefused, setRefused] = useState(false);
  const receive = async (media: MediaEntry | Promise<MediaEntry>) => {
    const { url } = (await media).original;
    hand(ImageUtils.resizeImage(url, { width: 48, height: 48, cMode: 'fill', focusFaces: true }));
  };
  const upload = useMediaUpload({
    fileRestrictions: RESTRICTIONS,
    onUploadMedia: (media) => {
      setRefused(false);
      addWork(receive(media));
    },
  });
  const { isUploading } = upload;
  useEffect(() => {
    onUploadingChange(isUploading);
    return () => onUploadingChange(false);
  }, [isUploading, onUploadingChange]);
  return (
    <Content>
      <DropZone className="media-upload">
        <MediaUploadComponent
          {...upload}
          fileRestrictions={RESTRICTIONS}
          thumbnailUrl={icon}
          onDelete={onDelete}
          handleDrop={(files) => {
            const taken = files.filter(({ name }) => FORMATS.test(name));
            setRefused(taken.length === 0);
            if (taken.length > 0) upload.handleDrop(taken);
          }}
        />
      </DropZone>
      <Status role={isRefused ? 'alert' : undefined} $isError={isRefused || upload.fileNotSupported}>
        {texts.get(`${TEXTS}.info.file-types`)}
      </Status>
      <p className="cip-info">
        {texts.get(`${TEXTS}.info.image-ratio`)}
        <br />
        {texts.get(`${TEXTS}.info.color-shown`)}
      </p>
    </Content>
  );
}

const Content = styled.div`
  padding: 16px;
  font-size: 12px;
  line-height: 18px;

  p {
    margin: 8px 0 0;
  }
`;

const DropZone = styled.div`
  height: 143px;
`;

const Status = styled.p<{ $isError: boolean }>`
  color: ${({ $isError }) => ($isError ? colors.redDark : 'inherit')};
`;
