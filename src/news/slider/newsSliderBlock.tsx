/*
 * Registers a custom element that renders the React news slider into itself. One table of
 * attributes serves both to parse the settings and to tell the browser which attributes to watch,
 * so a change to one of them while the element is connected renders again with freshly read
 * settings. Taking the element out of the document unmounts the React tree.
 */
import { AppQueryProvider } from '@/api/query/client';
import { renderInto, safeUnmount } from '@/core/react/render';
import { AppThemeScope } from '@/design/shared/theme';
import { option, readOptions } from '@/pages/legacy-widgets/options';
import NewsSlider from './NewsSlider';

const { text, number, oneOf, onlyIfTrue, unlessFalse } = option;

const ATTRIBUTES = {
  'source-id': option.id,
  'source-type': oneOf(['channel', 'newspage'], 'channel'),
  layout: oneOf(['gradient', 'overlay'], 'gradient'),
  effect: oneOf(['slide', 'fade', 'coverflow'], 'slide'),
  limit: number(5),
  offset: number(0),
  autoplay: onlyIfTrue,
  speed: number(5000),
  loop: unlessFalse,
  'show-channel-names': onlyIfTrue,
  'show-kicker': onlyIfTrue,
  'show-teaser': onlyIfTrue,
  'show-social-actions': onlyIfTrue,
  'show-dots': unlessFalse,
  'show-arrows': unlessFalse,
  'blank-slate-text': text,
  'error-text': text,
  'hide-if-empty': onlyIfTrue,
  'render-static-for-single-entry': onlyIfTrue,
  updated: number(0),
};

/** The slider as an element of a text. */
class NewsSliderBlock extends HTMLElement {
  static observedAttributes = Object.keys(ATTRIBUTES);

  connectedCallback(): void {
    this.#render();
  }

  attributeChangedCallback(): void {
    // An element can get its attributes before it stands in a document. Rendering then waits for
    // connectedCallback, which reads them all at once.
    if (this.isConnected) this.#render();
  }

  disconnectedCallback(): void {
    safeUnmount(this);
  }

  #render(): void {
    const written = Object.fromEntries([...this.attributes].map(({ name, value }) => [name, value]));
    // Both names are taken out because NewsSlider spells these props differently; the other
    // settings pass through under the names readOptions gives them.
    const { sourceId, blankSlateText, ...settings } = readOptions(ATTRIBUTES, written);
    void renderInto(
      this,
      <AppThemeScope>
        <AppQueryProvider>
          <NewsSlider {...settings} sourceID={sourceId} blankslateText={blankSlateText} block={this} />
        </AppQueryProvider>
      </AppThemeScope>,
    );
  }
}

// define throws when a name is already taken, so evaluating the module twice on one page would
// fail without this check.
if (!customElements.get('news-slider-block')) customElements.define('news-slider-block', NewsSliderBlock);
