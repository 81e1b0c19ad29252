/*
 * Places a React control beside each of two form fields and lets it write into its field. The
 * constructor only creates the elements; draw fills them and has to be called again when the text,
 * the locale or the content id changes, because nothing here listens for that. At the end dispose
 * unmounts both controls.
 */
import { renderInto, safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import type { RichTextField } from '../richtext/RichTextField';
import { GenerationAction, InContextAiGeneration } from './InContextAiGeneration';
import './assistant.css';

/** A field that an answer can be written into. */
interface AssistedField {
  container?: HTMLElement;
  setValue(text: string): void;
}

interface AssistedForm {
  getContentField(): RichTextField | undefined;
  getLocale(): string;
  contentId?: string;
}

/** The controls beside title and teaser that have a machine write them. */
export class TitleAssistant {
  readonly #form: AssistedForm;
  /**
   * Created once, so that each draw renders into the same elements and dispose finds them again.
   */
  readonly #places: Array<{ action: GenerationAction; field: AssistedField; element: HTMLElement }>;

  constructor(form: AssistedForm, title: AssistedField, teaser: AssistedField) {
    this.#form = form;
    this.#places = [
      place(GenerationAction.TITLE, title, 'in-context-ai-generation-title-entry-point'),
      place(GenerationAction.TEASER, teaser, 'in-context-ai-generation-entry-point-teaser'),
    ];
  }

  /** Follows the text, of which it only has to know whether there is any. */
  draw(): void {
    const editor = this.#form.getContentField()?._editor;
    // A missing or uninitialized editor counts as empty, and so does mere white space. Only
    // textContent is looked at, so a body that holds nothing but an image is empty too.
    const isEmpty = !editor?.initialized || !editor.getBody()?.textContent?.trim();
    for (const { action, field, element } of this.#places) {
      void renderInto(
        element,
        <InContextAiGeneration
          action={action}
          isEmpty={isEmpty}
          getContent={() => this.#form.getContentField()?._editor?.getContent() ?? ''}
          setFieldValue={(text) => field.setValue(text)}
          contentId={this.#form.contentId}
          currentLocale={this.#form.getLocale()}
        />,
      );
    }
  }

  dispose(): void {
    for (const { element } of this.#places) safeUnmount(element);
  }
}

function place(action: GenerationAction, field: AssistedField, className: string) {
  // A field may lack a container; then no class is set, and createEl is called without a parent.
  field.container?.classList.add('with-in-context-ai-generation');
  const attributes = { 'data-testid': `in-context-ai-generation-entry-point-${action}` };
  return { action, field, element: DomUtil.createEl('div', className, null, attributes, field.container) };
}
