/*
 * Turns the configuration of a feed widget into options and shows the matching feed in an element
 * of its own. The base class receives the options and a description of the widget for editing;
 * buildForReaders creates the element and starts either the React feed or a plain message when the
 * options name no source. Status reports from the feed come back to the widget, where they switch
 * the loading class and, if hiding is enabled, call the owner's onShow or onHide. A ref leads the
 * other way, from refresh to the mounted feed.
 */
import { createRef } from 'react';
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { register } from '@/core/registry';
import { DomUtil } from '@/core/util/dom';
import { AppProviders } from '@/design/shared/AppProviders';
import { getFeedSource } from '@/pages/legacy-widgets/feedSource';
import { NewsWidget } from '@/pages/legacy-widgets/NewsWidget';
import { option, readOptions, type WidgetValues } from '@/pages/legacy-widgets/options';
import type { WidgetConfig } from '@/pages/legacy-widgets/widget';
import { PrimaryMediaLayout } from '../model/records';
import { FeedWidget, type FeedWidgetHandle } from './FeedWidget';

const NAME = 'corvantel.content.widgets.NewsFeed';
const TEXTS = 'startpage.widget.NewsFeed';
const { id, text, number, oneOf, onlyIfTrue, asWritten } = option;
const { Small, Big, BigFirst } = PrimaryMediaLayout;

/** What layouts were called before channels had them too. */
const HIGHLIGHTING: Record<string, PrimaryMediaLayout> = { all: Big, first: BigFirst, none: Small };

/**
 * Each reader gets the written value and, where it needs it, the whole configuration, so that an
 * option can fall back to older names. Without show-all-link, a read-more-string of More is used
 * only if show-read-more is the string true. Names with hyphens come out in camel case, such as
 * hideIfEmpty.
 */
const OPTIONS = {
  'newspage-id': id,
  'channel-id': id,
  'feed-type': oneOf(['dashboard', 'posts'], 'posts'),
  limit: number(5),
  offset: number(0),
  'show-channel-names': onlyIfTrue,
  'show-all-link': (written: unknown, config: WidgetConfig): string =>
    text(written) || (config['show-read-more'] === 'true' ? text(config['read-more-string']) : ''),
  'title-all-link': onlyIfTrue,
  blankslate: text,
  'error-string': text,
  'primary-media-layout': (written: unknown, config: WidgetConfig): PrimaryMediaLayout | undefined => {
    // A written layout wins over the older option, and one that is not known becomes Small.
    if (written) return oneOf(Object.values(PrimaryMediaLayout), Small)(written);
    const highlighting = asWritten(config['post-highlighting']);
    // Undefined keeps "nothing chosen" apart from a chosen layout; #start then uses BigFirst. An
    // older value that is not in the table becomes Small.
    return highlighting ? (HIGHLIGHTING[highlighting] ?? Small) : undefined;
  },
  'endless-scrolling': onlyIfTrue,
  'hide-if-empty': onlyIfTrue,
  design: asWritten,
};

/** What the configuration dialog decides; the last three are older names, which never get a value again. */
const WRITTEN = [
  'design',
  'endless-scrolling',
  'limit',
  'feed-type',
  'offset',
  'show-channel-names',
  'primary-media-layout',
  'newspage-id',
  'channel-id',
  'hide-if-empty',
  'show-all-link',
  'post-highlighting',
  'show-read-more',
  'read-more-string',
];

const KIND = {
  path: NAME,
  name: 'news-feed',
  written: WRITTEN,
  // The import runs only when the dialog is asked for, which keeps its code out of the loading of
  // this module.
  loadDialog: async () => (await import('@/pages/legacy-widgets/newsDialogs')).openFeedDialog,
};

/** A feed inside a text: the latest posts of a channel or a news page, or the channels of a news page. */
export class NewsFeed extends NewsWidget<ReturnType<typeof readOptions<typeof OPTIONS>>> {
  /**
   * Filled by React once the feed has mounted. It stays null when only the blank slate is shown,
   * and refresh then has nothing to load.
   */
  readonly #feed = createRef<FeedWidgetHandle>();
  #widget?: HTMLElement;

  /**
   * The private fields exist only after super has returned, so buildForReaders must not be called
   * from the base constructor: it would throw on setting #widget.
   */
  constructor(config: WidgetConfig = {}) {
    super(config, readOptions(OPTIONS, config), KIND);
  }

  /**
   * Returns the element at once, still marked as loading. The first report that loading is over,
   * or the blank slate, removes the mark.
   */
  protected buildForReaders(): HTMLElement {
    this.#widget = DomUtil.createEl('div', 'news-feed-widget loading');
    this.#start(this.#widget);
    return this.#widget;
  }

  async refresh(): Promise<void> {
    this.#widget?.classList.add('refresh');
    await this.#feed.current?.refresh();
    this.#widget?.classList.remove('refresh');
  }

  /**
   * Unmounting also empties the ref, and with the element forgotten a later refresh does nothing.
   */
  override dispose(): void {
    super.dispose();
    safeUnmount(this.#widget);
    this.#widget = undefined;
  }

  /**
   * In the editor the widget is never hidden, whatever the option says.
   */
  isHidingEnabled(): boolean {
    return !this.config.isEditor && this.options.hideIfEmpty;
  }

  /**
   * Of the two ways of paging only one is kept. Endless scrolling clears the limit; otherwise a
   * limit of 3 is kept and endlessScrolling is cleared, so the markup never carries both.
   */
  protected override getEditorValues(): WidgetValues {
    const { endlessScrolling, limit } = this.options;
    const paging = endlessScrolling ? { limit: undefined } : { endlessScrolling: undefined, limit };
    return { ...super.getEditorValues(), ...paging };
  }

  #start(widget: HTMLElement): void {
    const source = getFeedSource(this.options);
    if (!source) {
      this.#showBlankSlate(widget);
      return;
    }
    const { limit, offset, endlessScrolling, showAllLink } = this.options;
    const { showChannelNames, primaryMediaLayout = BigFirst, feedType } = this.options;
    // Only a dashboard groups its posts by channel, so only there do headlines and archive links
    // appear.
    const hasChannels = feedType === 'dashboard';
    void renderInto(
      widget,
      <AppProviders>
        <FeedWidget
          ref={this.#feed}
          source={source}
          limit={limit}
          offset={offset}
          endlessScrolling={endlessScrolling}
          display={{
            primaryMediaLayout,
            perPostChannelLinks: showChannelNames,
            channelHeadlines: hasChannels,
            showArchiveLink: hasChannels,
          }}
          errorMessage={i18n.get(`${TEXTS}.load-error`)}
          showAllLinkTitle={showAllLink}
          onStatusChange={(_isError, isLoading, hasData) => {
            widget.classList.toggle('loading', isLoading);
            // With hiding enabled, onHide is called while the first load is still running, since
            // there is no data yet; onShow follows when posts arrive.
            this.#showIf(hasData, widget);
          }}
        />
      </AppProviders>,
    );
  }

  #showBlankSlate(widget: HTMLElement): void {
    const slate = DomUtil.createEl('div', 'blank-slate');
    slate.textContent = this.options.errorString || i18n.get(`${TEXTS}.config-error`);
    // Written straight into the element, which is possible because React has rendered nothing
    // here: #start returns before renderInto.
    widget.replaceChildren(slate);
    widget.classList.remove('loading');
    this.#showIf(false, widget);
  }

  #showIf(hasData: boolean, widget: HTMLElement): void {
    if (!this.isHidingEnabled()) return;
    if (hasData) this.config.onShow?.(widget);
    else this.config.onHide?.(widget);
  }
}

// Importing the module is enough to make the class available in the registry.
register('corvantel.content.widgets.NewsFeed', NewsFeed);
