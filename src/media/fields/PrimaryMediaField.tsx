/*
 * Draws a React control for the picture or film of a post into an element of the editor. It keeps
 * no value: it follows the picture field and the video field, and draws again with their present
 * values whenever one of them reports a change. `render` starts this and `dispose` ends it.
 */
import styled from 'styled-components';
import { AppQueryProvider } from '@/api/query/client';
import { renderInto, safeUnmount } from '@/core/react/render';
import { MultilingualFieldBase, type MultilingualFieldOptions } from '@/editor/posts/MultilingualFieldBase';
import type { EditorForm } from './editorForm';
import { PrimaryMediaUpload, type PrimaryMediaUploadProps } from './PrimaryMediaUpload';

interface PrimaryMediaFieldOptions extends MultilingualFieldOptions<never>, PrimaryMediaUploadProps {
  slug: string;
  headline: string;
  parentForm: EditorForm;
  /** What the form tells when a locale has neither a picture nor a film. */
  requiredError?: string;
}

/** The picture or the film of a post, as its editors see it. Two other fields hold the values. */
export class PrimaryMediaField extends MultilingualFieldBase<never, PrimaryMediaFieldOptions> {
  /**
   * Set only between `render` and `dispose`; `#draw` does nothing without it.
   */
  #element?: HTMLElement;

  get slug(): string {
    return this.options.slug;
  }

  render(element: HTMLElement): void {
    const { imageField, videoField } = this.options;
    this.#element = element;
    // These fields take one follower each, so a second media field on the same pair would silence
    // this one.
    for (const field of [imageField, videoField]) field.subscribeOnChange(() => this.#draw());
    this.#draw();
  }

  dispose(): void {
    const { imageField, videoField } = this.options;
    // Comes before the unmounting, so that a late change cannot draw into the element again.
    for (const field of [imageField, videoField]) field.unsubscribeOnChange();
    safeUnmount(this.#element);
    this.#element = undefined;
  }

  getValue(): undefined {}

  setValue(): void {}

  /**
   * The two value fields report their own changes; counting them here as well would count them
   * twice.
   */
  override hasChanged(): boolean {
    return false;
  }

  /** True, or a locale that has neither: the present one, if possible. */
  override checkRequired(): boolean | string {
    const { imageField, videoField, parentForm } = this.options;
    const images = imageField.getContents();
    const videos = videoField.getContents();
    const { _locales: locales } = parentForm;
    if (locales.length === 0) return false;
    const lacking = locales.filter((locale) => !images[locale] && !videos[locale]);
    const current = imageField._currentLocale ?? '';
    // With a picture only in 'de' and the locales de, fr, en, 'fr' and 'en' are lacking. While
    // 'en' is in view the answer is 'en'; once that has a film it is 'fr', and after that true.
    return lacking.includes(current) ? current : (lacking[0] ?? true);
  }

  #draw(): void {
    if (!this.#element) return;
    const { headline, required, imageField, videoField } = this.options;
    void renderInto(
      this.#element,
      <AppQueryProvider>
        <Title>
          {headline}
          {required && <span aria-hidden="true"> *</span>}
        </Title>
        <FileUploadWrapper>
          <PrimaryMediaUpload {...this.options} image={imageField.value} video={videoField.value} />
        </FileUploadWrapper>
      </AppQueryProvider>,
    );
  }
}

const Title = styled.span`
  display: block;
  margin: 26px 0 4px;
  font-weight: 600;
  font-size: 14px;
  line-height: 20px;
`;

const FileUploadWrapper = styled.div`
  height: 144px;
`;
