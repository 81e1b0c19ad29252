/*
 * Draws the body of the gallery dialog: a switch for the type where the mode allows it, an upload
 * area, and the list of pictures. Pictures and type live in a store handed in by the caller, and
 * only the open or closed switch is local. New uploads are reported to the caller and not added
 * here; they appear once the store contains them. Changes from the form are functions of the
 * current state, so they do not overwrite what arrived in between.
 */
import { useLayoutEffect, useState } from 'react';
import { type ObservableStore, useObservableStore, useTexts } from '@/core/adapters';
import { StyledChooser } from '@/design/shared/controls/StyledChooser';
import { ChevronDownIcon } from '@/design/system';
import { MediaUploadComponent } from '@/media/upload/MediaUploadComponent';
import { useMediaUpload } from '@/media/upload/useMediaUpload';
import type { MediaEntry } from '@/media/values';
import { bridge } from '@/native/bridge';
import { ContentMode, hasMode } from '../../ContentMode';
import { GalleryRows } from './GalleryRows';
import { GALLERY_TYPES, type GalleryImage, type GalleryType } from './galleryMarkup';

const TEXTS = 'editor.field.rich-text.plugin.image-gallery';

/** In the list a picture is known by a number: several may show the same file. */
export type ListedImage = GalleryImage & { id: number };

export interface GalleryFormState {
  images: ListedImage[];
  type: GalleryType;
}

/**
 * The resize callback runs after the first drawing and then whenever the number of pictures or the
 * open state of the switch changes, before the browser paints.
 */
interface GalleryFormProps {
  state: ObservableStore<GalleryFormState>;
  contentMode?: ContentMode;
  isNew: boolean;
  /**
   * May receive a promise, so the caller has to cope with an entry that is not there yet.
   */
  onUpload: (media: MediaEntry | Promise<MediaEntry>) => void;
  /** The dialog centres itself anew. */
  onResize: () => void;
}

/**
 * In other modes the switch is left out and the type in the store stays as it was given.
 */
const hasTypes = hasMode(ContentMode.StaticPage, ContentMode.ArticlePost, ContentMode.RichText);
/**
 * Kept outside the component so that each drawing passes the same object, both to the hook and to
 * the upload area.
 */
const FILES = { types: ['image' as const] };

export function GalleryForm({ state, contentMode, isNew, onUpload, onResize }: GalleryFormProps) {
  const [{ images, type }, setState] = useObservableStore(state);
  const upload = useMediaUpload({ onUploadMedia: onUpload, fileRestrictions: FILES });
  // Only the starting value: a new gallery opens with its types in view, and a later change of the
  // property has no effect.
  const [isExpanded, setExpanded] = useState(isNew);
  // biome-ignore lint/correctness/useExhaustiveDependencies: they decide how high the form is
  useLayoutEffect(onResize, [images.length, isExpanded]);
  return (
    <>
      {hasTypes({ contentMode }) && (
        <TypeSwitch
          type={type}
          isExpanded={isExpanded}
          onToggle={() => setExpanded(!isExpanded)}
          onChange={(next) => setState((current) => ({ ...current, type: next }))}
        />
      )}
      <div className="gallery-upload">
        <MediaUploadComponent
          {...upload}
          fileRestrictions={FILES}
          myFilesRenderEnvironment="editor gallery"
        />
      </div>
      <GalleryRows
        images={images}
        contentMode={contentMode}
        change={(next) => setState((current) => ({ ...current, images: next(current.images) }))}
      />
    </>
  );
}

interface TypeSwitchProps {
  type: GalleryType;
  isExpanded: boolean;
  onToggle: () => void;
  onChange: (type: GalleryType) => void;
}

/**
 * Keeps no state of its own; both the type and whether the choices show come from the form.
 */
function TypeSwitch({ type, isExpanded, onToggle, onChange }: TypeSwitchProps) {
  const texts = useTexts();
  const titles = {
    thumbnails: texts.get(`${TEXTS}.type-thumbnails`),
    slideshow: texts.get(`${TEXTS}.type-slideshow`),
  };
  // A further type needs a title above and a picture named after it: "slideshow" leads to
  // gallery-type-slideshow.svg.
  const items = GALLERY_TYPES.map((value) => ({
    value,
    title: titles[value],
    image: bridge.getMutableStaticFilePath(`/img/shared/gallery-type-${value}.svg`),
  }));
  return (
    <div className="gallery-type-switch-wrap">
      <button
        type="button"
        className="light no-styles clickable"
        aria-expanded={isExpanded}
        onClick={onToggle}
      >
        {texts.get(`${TEXTS}.toggle`, titles[type])}
        <ChevronDownIcon />
      </button>
      {isExpanded && (
        <StyledChooser items={items} selected={type} onChange={(value) => onChange(value as GalleryType)} />
      )}
    </div>
  );
}
