/*
 * Shows the language panel as an overlay page that slides in from the bottom, under a header with
 * a back button. The constructor keeps the props and sets the title, initUI builds the elements
 * and renders the panel, and dispose takes them down. Back button and panel both close through
 * _onClose.
 */
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import { Header } from '@/frame/header/Header';
import { PageBase } from '@/navigation/pages/PageBase';
import { LanguagePanel, type LanguagePanelProps } from './LanguagePanel';

/** The panel as a page of phones, above that of the editor. */
export class AddRemoveLanguageOverlay extends PageBase {
  override readonly isOverlay = true;
  override readonly overlayOpenMode = 'slide-bottom';
  readonly title: string;
  content?: HTMLElement;
  scroller?: HTMLElement;
  /**
   * Callers give no onCancel, because the overlay puts its own closing there.
   */
  readonly #props: Omit<LanguagePanelProps, 'onCancel'>;
  #header?: Header;

  constructor(props: Omit<LanguagePanelProps, 'onCancel'>) {
    super('add-remove-language-overlay');
    this.#props = props;
    this.title = i18n.get(`selects.locale-select.${props.action}-locale.label`);
  }

  override initUI(): Promise<void> {
    this.widget = DomUtil.createEl('div', `page ${this.id} ${this.overlayOpenMode}`);
    this.#header = new Header({
      title: { text: this.title },
      buttons: [{ text: i18n.get('back'), action: (event) => this._onClose(event) }],
      withLogo: false,
      asOverlay: true,
    });
    const header = this.#header.getWidget();
    header.classList.add('visible', 'colored');
    this.widget.append(header);
    this.content = DomUtil.createEl(
      'div',
      'page-content scrolling ally-focus-within',
      null,
      null,
      this.widget,
    );
    // The page below would move with the finger.
    this.content.addEventListener('touchstart', (event) => event.stopPropagation());
    this.scroller = DomUtil.createEl('div', 'scroller', null, { 'aria-live': 'polite' }, this.content);
    // The promise of the rendering is handed on, so whoever awaits initUI waits for it too.
    return renderInto(this.scroller, this.render());
  }

  render() {
    return <LanguagePanel {...this.#props} onCancel={() => this._onClose()} />;
  }

  override dispose(): void {
    // React lets go of the panel before the base class disposes of the page.
    safeUnmount(this.scroller);
    this.#header?.dispose();
    super.dispose();
  }
}
