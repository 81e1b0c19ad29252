/*
 * Opens the media library in both its forms and prints what it reports. MyFiles waits for the
 * session, then mounts one overlay per set of restrictions and a single panel. Their callbacks all
 * end in one result object, which is shown as JSON.
 */
import { useEffect, useState } from 'react';
import { Button } from '@/design/system';
import { MyFilesOverlay } from '@/media/my-files/MyFilesOverlay';
import { MyFilesPanel } from '@/media/my-files/MyFilesPanel';
import type { MediaEntry } from '@/media/values';
import { Row } from '../Row';
import { startSession } from '../session';

/**
 * The key is the button's label and also names the open overlay, so keys must stay unique.
 */
const RESTRICTIONS = {
  'All files': undefined,
  'One picture': { types: ['image'], number: 1 },
  'Two pictures or films': { types: ['image', 'video'], number: 2 },
};

/** The media library as a dialog, and as the panel beside a document. */
export function MyFiles() {
  const [isReady, setReady] = useState(false);
  // Holds one name at most, so opening one overlay closes the others.
  const [opened, setOpened] = useState<string>();
  // When false, the panel is unmounted and not merely hidden, so its inner state is lost.
  const [isPanelOpen, setPanelOpen] = useState(true);
  const [result, setResult] = useState<Record<string, unknown>>({});
  useEffect(() => void startSession().then(() => setReady(true)), []);
  if (!isReady) return null;
  // Makes a handler for one kind of event that notes the file names under that name. It builds on
  // the last result, so other entries survive: inserting a.jpg after an upload gives
  // {"isUploading":false,"inserted":["a.jpg"]}. A repeated event replaces its earlier list.
  const report = (event: string) => (entries: MediaEntry[]) =>
    setResult((last) => ({ ...last, [event]: entries.map(({ fileName }) => fileName) }));
  return (
    <>
      <Row title="MyFilesOverlay">
        {Object.entries(RESTRICTIONS).map(([name, fileRestrictions]) => (
          <span key={name}>
            <Button variant="secondary" onClick={() => setOpened(name)}>
              {name}
            </Button>
            <MyFilesOverlay
              isOpen={opened === name}
              onDismiss={() => setOpened(undefined)}
              insertMedia={report('inserted')}
              fileRestrictions={fileRestrictions}
              setUploadInProgress={(isUploading) => setResult((last) => ({ ...last, isUploading }))}
            />
          </span>
        ))}
        <output data-testid="my-files-result">{JSON.stringify(result)}</output>
      </Row>
      <Row title="MyFilesPanel">
        {isPanelOpen && (
          <div style={{ width: 400, height: 640, border: '1px solid #ccc' }}>
            <MyFilesPanel
              onClose={() => setPanelOpen(false)}
              onConfirm={report('confirmed')}
              onFilesDragged={(_, entries) => report('dragged')(entries)}
            />
          </div>
        )}
      </Row>
    </>
  );
}
