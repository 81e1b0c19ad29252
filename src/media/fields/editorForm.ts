import type { MultilingualFieldBase } from '@/editor/posts/MultilingualFieldBase';

/** What the media fields need of the form that they belong to. */
export interface EditorForm {
  /** The locales of the content, in the order of the form. */
  _locales: string[];
  onBlockStateChange?(): void;
}

/** The text field for the alternative text of a picture. */
export interface AltTextField extends MultilingualFieldBase<string> {
  container?: HTMLElement;
  render(parent: HTMLElement): void;
}
