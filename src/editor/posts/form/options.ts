import type { HypermediaLink } from '@/api/links';
import type { ContentMode } from '../../richtext/ContentMode';
import type { AdditionalData } from '../../richtext/options';
import type { FormContents } from '../../utilities/contents';

export interface ContentEditorFormOptions {
  parent: HTMLElement;
  contentType?: string;
  /** A form without contents adds the language that it begins in. */
  contents?: FormContents;
  contentMetadata?: { spaceId?: string; postId?: string; draftId?: string };
  /** Uploads and translations that are under way forbid saving. */
  onBlockStateChange?: (isBlocked: boolean) => void;
  disableMultiLang?: boolean;
  minRichTextHeight?: number;
  richTextPlaceholder?: string;
  onRichTextFocus?: () => void;
  autoFocusRichText?: boolean;
  /** Finds the colleagues that can be mentioned. */
  accessor?: HypermediaLink;
  installationConfig?: { showPageBackground?: boolean };
  onAdditionalDataChanged?: (data: AdditionalData) => void;
  contentPageLink?: string;
  /** Of a legal document. */
  documentType?: 'document' | 'link';
}

/** What a field is built from, beside its row in the table. */
export interface FieldSurroundings {
  contentType: ContentMode;
  contents: FormContents;
  options: ContentEditorFormOptions;
  /** Names the locales, and hears when an upload begins or ends. */
  form: { _locales: string[]; onBlockStateChange(): void };
  /** The article has changed, or the selection in it. */
  onTextChange?: () => void;
}
