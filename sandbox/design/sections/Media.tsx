/*
 * Shows the media fields, upload states, video dialogs, crop box and file icons with a running
 * session. Media waits for startSession before it draws its rows, so whatever mounts below can
 * count on it. Much of the code shown is not React: it draws into a given element or opens itself
 * when constructed. Place lends such code an element, PostMedia redraws by hand when the fields
 * change, and Dialogs collects the results of the dialogs as JSON.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { App } from '@/core/app';
import { DomUtil } from '@/core/util/dom';
import { Button } from '@/design/system';
import { MultilingualFieldBase } from '@/editor/posts/MultilingualFieldBase';
import { ImageUploadField } from '@/media/fields/ImageUploadField';
import { PrimaryMediaField } from '@/media/fields/PrimaryMediaField';
import { PrimaryValueField } from '@/media/fields/PrimaryValueField';
import { ARTICLE_POST_RENDER_ENVIRONMENT } from '@/media/files';
import { FileTypeIcon, KivFileTypeIcon } from '@/media/icons/FileTypeIcon';
import { Cropbox } from '@/media/legacy/Cropbox';
import { CropView } from '@/media/legacy/CropView';
import { FileUploadWidget } from '@/media/legacy/FileUploadWidget';
import { Ms365StreamVideoDialog } from '@/media/ms365/Ms365StreamVideoDialog';
import { MediaUploadComponent } from '@/media/upload/MediaUploadComponent';
import type { ImageValue, VideoValue } from '@/media/values';
import { VideoInsightsModal } from '@/media/video/insights/VideoInsightsModal';
import { VideoDialog } from '@/media/video/VideoDialog';
import { Row } from '../Row';
import { startSession } from '../session';

const PICTURE = `${location.origin}/api/media/halvern/image/upload/v1700000000/wind-park.jpg`;
const FILM = `${location.origin}/api/media/halvern/video/upload/v1700002000/wind-film.mp4`;
/**
 * Used for the form behind the fields as well as for the language buttons, so the two can't drift
 * apart. It must contain en_US, the language PostMedia begins with.
 */
const LOCALES = ['en_US', 'de_DE'];

export function Media() {
  const [isReady, setReady] = useState(false);
  // An effect may return only a cleanup function or nothing. “void” drops the promise that would
  // otherwise be returned.
  useEffect(() => void startSession().then(() => setReady(true)), []);
  // Stands after the hooks, which must run in the same order on each render. Holding back the
  // whole tree also delays the effects in Place, and with them the requests older code may make.
  if (!isReady) return null;
  return (
    <>
      <Row title="PrimaryMediaField">
        <PostMedia />
      </Row>
      <Row title="MediaUploadComponent">
        <UploadStates />
      </Row>
      <Row title="ImageUploadField, FileUploadWidget">
        <Place draw={(element) => drawImageField(element)} />
        <Place
          draw={(element) =>
            new FileUploadWidget({ parent: element, useMediaAPI: true, confirmRemoval: true })
          }
        />
      </Row>
      <Row title="VideoDialog, VideoInsightsModal, Ms365StreamVideoDialog, CropView">
        <Dialogs />
      </Row>
      <Row title="Cropbox">
        <Place
          width={480}
          draw={(element) =>
            element.append(
              new Cropbox(PICTURE, {
                ratio: 'free',
                standardRatio: 0.5625,
                allowRatioSwitch: true,
              }).getWidget(),
            )
          }
        />
      </Row>
      <Row title="FileTypeIcon, KivFileTypeIcon">
        {['docx', 'xlsx', 'pptx', 'pdf', 'jpg', 'mp4', 'zip', 'pages', 'jpeg2000', ''].map((type) => (
          <span key={type} style={{ fontSize: 35 }}>
            <FileTypeIcon type={type} />
            <KivFileTypeIcon type={type} />
          </span>
        ))}
      </Row>
    </>
  );
}

/** An element that older code fills by hand. */
function Place({ draw, width = 300 }: { draw: (element: HTMLElement) => unknown; width?: number }) {
  const element = useRef<HTMLDivElement>(null);
  // Keeps the function of the first render. Callers pass a new arrow function each time, but a
  // later one is ignored, so a change of draw has no effect on a mounted Place.
  const first = useRef(draw);
  useEffect(() => {
    // The count guards against a second fill: in development, Strict Mode runs effects twice on
    // the same element, which would otherwise give two widgets.
    if (element.current?.childElementCount === 0) first.current(element.current);
  }, []);
  // React is given no children for this element, so it leaves alone what the older code puts
  // inside when Place renders again.
  return <div ref={element} style={{ width, maxWidth: '100%' }} />;
}

function drawImageField(element: HTMLElement): void {
  const field = new ImageUploadField({
    slug: 'image',
    headline: 'Picture',
    required: true,
    allowCropping: true,
  });
  // Comes before render, so the language is already set when the field draws itself.
  field.switchLanguage('en_US', true);
  field.render(element);
}

/**
 * A minimal text field that has one input for all languages. The values per language lie in the
 * contents of the base class; the input holds only what is on screen.
 */
class AltText extends MultilingualFieldBase<string> {
  container?: HTMLElement;
  /**
   * Made together with the object and not in render, so getValue and setValue work before the
   * field is drawn.
   */
  #input = DomUtil.createEl('input', null, null, { 'aria-label': 'Alternative text' });

  render(parent: HTMLElement): void {
    this.container = DomUtil.createEl('div', 'input-group', null, null, parent);
    this.container.append(this.#input);
  }

  getValue(locale?: string): string | null | undefined {
    // With a locale the stored value is read, without one the live input. The two can differ: text
    // just typed is in the input but not necessarily in contents. A locale with nothing stored
    // gives undefined.
    return locale ? this.contents[locale] : this.#input.value;
  }

  setValue(value?: string | null): void {
    // Undefined has to become an empty text, since the input would otherwise show the word
    // “undefined”.
    this.#input.value = value ?? '';
  }
}

/** The three fields of a post, in a form with two languages. */
function createPostMedia(onChange: () => void) {
  // Stands in for a real form with just two members: the languages and the callback that lets
  // React hear of a change in the block state.
  const parentForm = { _locales: LOCALES, onBlockStateChange: onChange };
  const altTextField = new AltText({});
  const imageField = new PrimaryValueField<ImageValue>({ slug: 'image' });
  const videoField = new PrimaryValueField<VideoValue>({ slug: 'video' });
  // The media field gets the very objects that are returned below, so switching their language or
  // reading their contents from outside concerns the same data. The last four go in through a
  // spread, which TypeScript does not check for unknown properties.
  const mediaField = new PrimaryMediaField({
    slug: 'primaryMedia',
    headline: 'Main picture or video',
    fileRestrictions: { types: ['image', 'video'], number: 1 },
    myFilesRenderEnvironment: ARTICLE_POST_RENDER_ENVIRONMENT,
    ...{ imageField, videoField, altTextField, parentForm },
  });
  // The three value fields are switched one by one; the media field itself is not.
  for (const field of [altTextField, imageField, videoField]) field.switchLanguage('en_US', true);
  return { altTextField, imageField, videoField, mediaField };
}

function PostMedia() {
  // The fields change outside React, which can't notice it. The count is never read; raising it
  // only forces a render that reads the fields afresh.
  const [, redraw] = useState(0);
  const [locale, setLocale] = useState('en_US');
  // The function form makes the fields once and keeps them for the life of the component. New
  // fields on each render would lose the content and part from those Place has drawn.
  const [fields] = useState(() => createPostMedia(() => redraw((count) => count + 1)));
  const { altTextField, imageField, videoField, mediaField } = fields;
  // Read on each render and not stored. It stays current because onBlockStateChange triggers a
  // redraw.
  const isBlocked = imageField.isBlocked();
  // “Save” sends nothing: it redraws, so that the output below shows the present contents of the
  // fields. While a field is blocked, neither saving nor switching the language is possible.
  return (
    <>
      <Place width={250} draw={(element) => mediaField.render(element)} />
      <div>
        {LOCALES.map((name) => (
          <Button
            key={name}
            variant="secondary"
            disabled={isBlocked || name === locale}
            onClick={() => {
              // The fields move to the new language first; the state change after it then renders
              // the output and disables the button of the language now active.
              for (const field of [altTextField, imageField, videoField]) field.switchLanguage(name);
              setLocale(name);
            }}
          >
            {name}
          </Button>
        ))}
        <Button disabled={isBlocked} onClick={() => redraw((count) => count + 1)}>
          Save
        </Button>
      </div>
      <output data-testid="post-media" style={{ width: '100%', overflowWrap: 'anywhere' }}>
        {JSON.stringify({ image: imageField.getContents(), video: videoField.getContents() })}
      </output>
    </>
  );
}

const nothing = () => {};
const callbacks = { uploadFromComputer: nothing, insertFromMyFiles: nothing, handleDrop: nothing };
/**
 * Each entry is a set of props laid over the shared callbacks, one per state of the upload box.
 * Entries must differ, as their content makes the key.
 */
const STATES = [
  {},
  { isUploading: true, progress: 40, cancelUpload: nothing },
  { isUploading: true, isProcessing: true },
  { isError: true, retryUpload: nothing },
  { fileTooBig: true },
  { fileNotSupported: true },
  { isError: true, isMalware: true },
  { thumbnailUrl: PICTURE, onEdit: nothing, onDelete: nothing },
  { thumbnailUrl: PICTURE, onEdit: nothing, onDelete: nothing, altTextValue: 'Three turbines' },
  { thumbnailUrl: PICTURE, onDelete: nothing, fileTooBig: true },
];

/**
 * Object.entries keeps the names of the callbacks in the key: in an array JSON writes a function
 * as null, while in an object it would drop the property. The retry state gives
 * [["isError",true],["retryUpload",null]].
 */
const UploadStates = () =>
  STATES.map((state) => (
    <div key={JSON.stringify(Object.entries(state))} style={{ width: 240, height: 144 }}>
      <MediaUploadComponent
        {...callbacks}
        {...state}
        myFilesRenderEnvironment={ARTICLE_POST_RENDER_ENVIRONMENT}
      />
    </div>
  ));

function Dialogs() {
  // Holds the React dialog that is open, as an element, or undefined for none. VideoDialog and
  // CropView don't pass through it, since they are opened by calls.
  const [opened, setOpened] = useState<ReactNode>();
  // The last result from whichever dialog delivered one. While it is undefined, JSON.stringify
  // gives undefined too and the output stays empty.
  const [result, setResult] = useState<unknown>();
  const close = () => setOpened(undefined);
  const openVideoDialog = (data?: VideoValue) =>
    new VideoDialog({ data, onDoneCallback: (video) => setResult(video) }).show();
  // The functions are wrapped because the button passes its click event along: openVideoDialog
  // used directly would take the event for the video to edit. Off mobile, App.isMobile is false,
  // and spreading false adds no entry, so the crop button is missing there.
  const actions: Record<string, () => unknown> = {
    'New video': () => openVideoDialog(),
    'Edit an uploaded video': () => openVideoDialog({ url: FILM, width: 1280, height: 720 }),
    'Edit an outside video': () =>
      openVideoDialog({ url: 'https://vimeo.com/123', thumbnail: { url: PICTURE } }),
    'Figures of a video': () => setOpened(<VideoInsightsModal url={FILM} onCancel={close} />),
    'Microsoft 365': () =>
      setOpened(<Ms365StreamVideoDialog isOpen onCancel={close} setSelectedM365Video={setResult} />),
    ...(App.isMobile && {
      'Crop with a finger': () =>
        new CropView({ src: PICTURE, width: 1600, height: 900, type: 'circle', onDone: setResult }),
    }),
  };
  return (
    <>
      {Object.entries(actions).map(([name, open]) => (
        <Button key={name} variant="secondary" onClick={open}>
          {name}
        </Button>
      ))}
      {opened}
      <output data-testid="dialog-result" style={{ width: '100%', overflowWrap: 'anywhere' }}>
        {JSON.stringify(result)}
      </output>
    </>
  );
}
