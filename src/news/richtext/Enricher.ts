import { fetchUntilThere } from '@/core/on-demand';
import { browserHistory } from '@/navigation/history';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { ContentBlockRegistry } from '@/pages/blocks/registry';
import { WidgetManager } from '@/pages/legacy-widgets/WidgetManager';
import { connectPdfViewer, showAudioPlayers } from './attachments';
import { showSlideshows, showThumbnails } from './galleries';
import { prepareLinks } from './shownText';
import { VideoPatcher } from './VideoPatcher';

interface Options {
  collapseGalleries?: boolean;
  imageUrl?: string;
  onDone: () => void;
}

/** Takes a step of the work back, before the next pass or when the text goes. */
type Undo = () => void;

/** Makes galleries, widgets, films and players of what stands for them in a text on the page. */
export class Enricher {
  readonly #widgets = new WidgetManager();
  #isFirst = true;

  refreshWidgets(): void {
    this.#widgets.refreshWidgets();
  }

  dispose(): void {
    this.#widgets.dispose();
  }

  /** Works through a text, which takes its time. The answer ends the work and takes it back. */
  start(section: HTMLElement, { collapseGalleries, imageUrl, onDone }: Options): Undo {
    const steps: Undo[] = [];
    const end = new AbortController();
    const scrollStart = window.scrollY;
    const isFirst = this.#isFirst;
    this.#isFirst = false;

    const takeBack = () => {
      for (const undo of steps.splice(0).reverse()) undo();
    };
    /** Answers whether there is reason to go on. */
    const done = async (step: Promise<unknown>): Promise<boolean> => {
      const undo = await step;
      if (typeof undo === 'function') steps.push(undo as Undo);
      if (end.signal.aborted) takeBack();
      return !end.signal.aborted;
    };
    const run = async () => {
      // Some blocks hold texts with galleries and widgets of their own.
      if (!(await done(ContentBlockRegistry.showBlocks(section)))) return;
      if (!(await done(showSlideshows(section)))) return;
      if (!(await done(this.#widgets.render(section)))) return;
      if (isFirst && window.scrollY === scrollStart) returnToPosition();
      const videos = new VideoPatcher(section, 'div.video:not(.replaced):not(.item)');
      steps.push(() => videos.dispose());
      if (!(await done(showThumbnails(section, collapseGalleries !== false)))) return;
      steps.push(connectPdfViewer(section));
      if (!(await done(showAudioPlayers(section, imageUrl)))) return;
      // Widgets have brought links of their own.
      prepareLinks(section);
      onDone();
      if (!this.#widgets.isIncomplete) return;
      await fetchUntilThere(() => this.#widgets.fetchMissingCode(), end.signal);
      if (end.signal.aborted) return;
      // The late ones bring galleries and films, too.
      takeBack();
      await run();
    };
    run().catch(reportError);

    return () => {
      end.abort();
      takeBack();
    };
  }
}

/** Until its widgets stood, the page was too short for the place that Back leads to. */
function returnToPosition(): void {
  if (browserHistory.location.state?.scrollY) NavigationMgr.restoreScrollPosition();
}
