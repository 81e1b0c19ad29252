/*
 * Shows the upload area in each of its four variants, and lets a picture be chosen, dropped,
 * replaced and deleted without sending it anywhere. The chosen picture lives as a URL in the state
 * of its own area, and that state overrules the variant the area began with.
 */
import { useRef, useState } from 'react';
import { Button, FileUpload, LoadingSpinner, UploadIcon } from '@/design/system';
import { Row } from '../Row';

/**
 * The markup is encoded because a bare `#`, as in its colours, would begin the fragment of the URL
 * and cut the picture short.
 */
const LANDSCAPE = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 28 16"><path fill="#d3e6ec" d="M0 0h28v16H0z"/><path fill="#8bc0b9" d="M0 16 9 6l6 6 4-3 9 7Z"/></svg>',
)}`;

const VARIANTS = ['default', 'loading', 'error', 'hasImage'] as const;

export function Uploads() {
  return (
    <Row title="FileUpload">
      {VARIANTS.map((variant) => (
        <div key={variant} style={{ width: 240, height: 140 }}>
          <Upload variant={variant} />
        </div>
      ))}
    </Row>
  );
}

function Upload({ variant }: { variant: (typeof VARIANTS)[number] }) {
  const upload = useRef<{ openFileChooser(): void }>(null);
  // Any preview turns the area into `hasImage`. Once it is deleted, `loading` and `error` return
  // to their own look, while `hasImage` falls back to `default`, having no picture left to show.
  const [preview, setPreview] = useState(variant === 'hasImage' ? LANDSCAPE : '');
  const choose = () => upload.current?.openFileChooser();
  return (
    <FileUpload
      ref={upload}
      accept={{ 'image/*': [] }}
      variant={preview ? 'hasImage' : variant === 'hasImage' ? 'default' : variant}
      onDrop={([file]) => file && setPreview(URL.createObjectURL(file))}
    >
      <FileUpload.Wrapper showOnDrag={false}>
        {preview ? (
          <FileUpload.Preview previewUrl={preview} onEdit={choose} onDelete={() => setPreview('')} />
        ) : variant === 'loading' ? (
          <LoadingSpinner a11yDescription="Uploading" />
        ) : (
          <>
            <FileUpload.Text variant={variant === 'error' ? 'critical' : 'default'}>
              {variant === 'error' ? 'This file is too large.' : 'Drop a picture here'}
            </FileUpload.Text>
            <Button variant="secondary" icon={<UploadIcon />} onClick={choose}>
              Upload
            </Button>
          </>
        )}
      </FileUpload.Wrapper>
      <FileUpload.Wrapper showOnDrag>
        <FileUpload.Overlay />
        <FileUpload.Text variant="info">Let go to upload</FileUpload.Text>
      </FileUpload.Wrapper>
    </FileUpload>
  );
}
