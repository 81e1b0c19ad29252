/*
 * Lets somebody drop or pick one file, shows its name, and hands the file up through a callback.
 * Only the name is kept here, as state for the display, so the caller has to hold on to the file
 * itself.
 */
import { useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FileUpload, GhostButton } from '@/design/system';

const TEXTS = 'media-upload-component';

interface FileChoiceProps {
  onChoose: (file: File) => void;
  isDisabled: boolean;
}

/** Takes one file, which is sent later. */
export function FileChoice({ onChoose, isDisabled }: FileChoiceProps) {
  const texts = useTexts();
  const [name, setName] = useState('');
  const zone = useRef<{ openFileChooser(): void }>(null);
  // On mobile the text is empty, so the output stays blank until a file is chosen.
  const invitation = App.isMobile ? '' : texts.get(`${TEXTS}.textDefault`);
  // Takes the first file and ignores the rest. An empty list changes nothing, so an earlier choice
  // stands.
  const choose = ([file]: File[]) => {
    if (!file) return;
    setName(file.name);
    onChoose(file);
  };
  return (
    <FileUpload ref={zone} disabled={isDisabled} onDrop={choose}>
      <FileUpload.Wrapper showOnDrag={false}>
        <FileUpload.Text>
          <output>{name || invitation}</output>
        </FileUpload.Text>
        <GhostButton
          type="button"
          variant="secondary"
          disabled={isDisabled}
          onClick={() => zone.current?.openFileChooser()}
        >
          {texts.get(`${TEXTS}.textMobile`)}
        </GhostButton>
      </FileUpload.Wrapper>
      <FileUpload.Wrapper showOnDrag>
        <FileUpload.Text variant="info">{invitation}</FileUpload.Text>
      </FileUpload.Wrapper>
    </FileUpload>
  );
}
