/*
 * Loads a step of a journey, cleans its markup into a record and renders it inside a page object.
 * Loading happens before the page is shown; showing then builds the header and reports the visit.
 * A failed load leaves no record, which makes rendering offer a reload that runs the same load
 * again. The React tree is drawn into the page's element, while the header on phones is a separate
 * element put in front.
 */
import type { ReactNode } from 'react';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { renderInto } from '@/core/react/render';
import { sanitize } from '@/core/util/html';
import { AppProviders } from '@/design/shared/AppProviders';
import { Header } from '@/frame/header/Header';
import { getLocationSearchParam } from '@/navigation/navigationUrlUtil';
import { HealingErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { PageBase } from '@/navigation/pages/PageBase';
import { PageContent } from '@/navigation/pages/PageContent';
import type { NavigationData } from '@/navigation/types';
import { JourneyPostDetail } from './JourneyPostDetail';
import { JourneyPostApi, type JourneyPostData } from './JourneysApi';

/** A step of a journey, fit to be shown. */
export class JourneyPostRecord {
  readonly id: string;
  readonly title: string;
  readonly content: string;
  readonly receivedAt?: string;
  readonly isPreview: boolean;

  constructor({ postId, title, content, receivedAt }: JourneyPostData, isPreview = false) {
    this.id = postId;
    // The title goes through the "flat" mode and the content through the default one, so what the
    // page renders is the sanitized text, not the raw reply.
    this.title = sanitize(title, 'flat');
    this.content = sanitize(content);
    this.receivedAt = receivedAt;
    // A step without a date of receipt counts as a preview even if it was requested as a normal
    // post.
    this.isPreview = isPreview || !receivedAt;
  }

  /**
   * For the id "a1" this gives /content/journeys/posts/a1, and with preview set the same path
   * ending in /preview.
   */
  static getLink = (id: string, preview = false): string =>
    `/content/journeys/posts/${id}${preview ? '/preview' : ''}`;

  get link(): string {
    return JourneyPostRecord.getLink(this.id);
  }
}

const journeyPostApi = new JourneyPostApi();

/** A step of a journey on a page of its own, for its readers and, before it is delivered, for its editors. */
export class JourneyPostView extends PageBase {
  title = i18n.get('journeys.post.title');
  journeyPostID?: string;
  journeyPost?: JourneyPostRecord;
  isPreview = false;
  search = '';
  scroller: HTMLElement | null = null;
  /**
   * The element now in the page, kept so that it can be removed; the private field of the same
   * name holds the object that produces it.
   */
  header?: HTMLElement;
  #header?: Header;

  constructor() {
    super('journey-post');
    this.isOverlay = App.isMobile;
  }

  get content(): HTMLElement | null {
    return this.scroller;
  }

  /** Whoever has gone elsewhere before the post was there stays there. */
  async beforeShow({ postID, isPreview, search }: NavigationData): Promise<void> {
    // These three must be set before loading, which reads them from the instance and takes no
    // arguments.
    this.journeyPostID = postID;
    this.isPreview = Boolean(isPreview);
    this.search = search ?? '';
    await this.load();
  }

  /**
   * The id is taken out of the data passed to the base class and serves here for a class name. A
   * visit is reported only for a loaded post outside preview mode, and a failed report is
   * swallowed so that it can't disturb the page.
   */
  override async show({ postID, ...data }: NavigationData): Promise<void> {
    this.updateHeader();
    await super.show(data);
    if (postID) this.widget?.classList.add(`journey-post-${postID}`);
    if (this.journeyPost && !this.isPreview) {
      // The next visit will tell.
      journeyPostApi.trackPostVisit(this.journeyPost.id).catch(() => {});
    }
    this.attachHeader();
  }

  refresh(): void {
    this.rerender();
  }

  async load(): Promise<void> {
    const id = this.journeyPostID;
    if (!id) return;
    // The address's own query wins; the one handed over by navigation serves when that is empty.
    // Only the preview request uses the language.
    const language = () => getLocationSearchParam('language', location.search || this.search);
    try {
      const data = await (this.isPreview
        ? journeyPostApi.getJourneyPostPreview(id, language())
        : journeyPostApi.getJourneyPost(id));
      this.journeyPost = new JourneyPostRecord(data, this.isPreview);
    } catch {
      // Dropping the old record matters on a reload: otherwise a failure would leave the earlier
      // post on screen instead of the error.
      this.journeyPost = undefined;
    }
    this.rerender();
  }

  updateHeader(): void {
    const { isOverlay, title } = this;
    const back = { type: 'back', text: i18n.get('back'), action: () => this._onClose() };
    // The previous header is disposed of before its only reference is overwritten.
    this.#header?.dispose();
    this.#header = new Header({
      title: { text: title },
      buttons: [isOverlay ? back : null],
      withLogo: !isOverlay,
      asOverlay: isOverlay,
    });
  }

  /** The desktop shows the post without a bar of its own. */
  attachHeader(): void {
    if (!App.isMobile || !this.#header || !this.widget) return;
    // Removing the old element first keeps repeated calls from stacking up headers.
    this.header?.remove();
    this.header = this.#header.getWidget();
    this.widget.prepend(this.header);
  }

  rerender(): void {
    // The first load runs before the page is shown and may find no element yet; the record is then
    // kept for the later rendering.
    if (!this.widget) return;
    void renderInto(this.widget, this.render());
    this.attachHeader();
  }

  render(): ReactNode {
    return (
      <AppProviders>
        <PageContent setScrollerRef={this.#keepScroller}>
          {this.journeyPost ? (
            <JourneyPostDetail key={this.journeyPost.id} post={this.journeyPost} />
          ) : (
            <HealingErrorDetail onReloadClick={() => this.load()} />
          )}
        </PageContent>
      </AppProviders>
    );
  }

  /**
   * References and the header are released before the base class disposes of the rest.
   */
  override dispose(): void {
    this.scroller = null;
    this.header?.remove();
    this.header = undefined;
    this.#header?.dispose();
    this.journeyPostID = undefined;
    this.journeyPost = undefined;
    super.dispose();
  }

  /**
   * An arrow function in a field keeps "this" and stays the same function across renders, so the
   * callback prop doesn't change each time.
   */
  #keepScroller = (element: HTMLElement | null): void => {
    this.scroller = element;
  };
}
