import type { HypermediaLink } from '@/api/links';
import type { MultilingualFieldOptions } from '../posts/MultilingualFieldBase';
import type { ContentMode } from './ContentMode';

/** What a field needs of the form that it belongs to. */
export interface FieldOwner {
  onBlockStateChange(): void;
}

/** What the owner hears of a page beside its text. */
export interface AdditionalData {
  showPageBackground: boolean;
}

export interface RichTextFieldOptions extends MultilingualFieldOptions<string> {
  /** Key of the field among the form's contents. */
  slug?: string;
  headline?: string;
  tooltip?: string;
  placeholder?: string;
  parentForm?: FieldOwner;
  contentMode?: ContentMode;
  /** About the edited item, such as its `postId`; plugins and blocks read it. */
  contentMetadata?: Record<string, unknown>;
  /** The large toolbar for rich texts. */
  extended?: boolean;
  /** Shows the text without letting anybody change it. */
  preview?: boolean;
  hideToolbar?: boolean;
  enableWidgetsToolbarButtons?: boolean;
  showAnimationButton?: boolean;
  /** Pictures, films and files stand in a strip below the text. */
  mediaBox?: boolean;
  hideMediaBox?: boolean;
  /** In pixels, as the two after it. */
  minHeight?: number;
  maxHeight?: number;
  autoresizeBottomMargin?: number;
  /** Unless false, the editor takes the focus when it is ready. */
  autoFocus?: boolean;
  /** Finds the colleagues that can be mentioned. */
  accessor?: HypermediaLink;
  preventEnter?: boolean;
  enableTypingUndoListener?: boolean;
  showPageBackground?: boolean;
  installationConfig?: { showPageBackground?: boolean };
  onAdditionalDataChanged?: (data: AdditionalData) => void;
  onUpdate?: () => void;
  onValueChange?: (value: string) => void;
  onFocus?: () => void;
  onBlur?: () => void;
  onKeyPress?: () => void;
  onNodeChange?: () => void;
  /** Where the edited page can be seen. */
  contentPageLink?: string;
  showPersonalizedButton?: boolean;
  hidePageAsCardToggle?: boolean;
}
