/*
 * Wraps the statistics in a page that can be pulled to refresh. It passes no onHide, so the header
 * is left out and a failed load offers a reload.
 */
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { PullToRefresh } from '@/design/shared/PullToRefresh';
import { PageObject } from '@/frame/PageObject';
import type { NavigationData } from '@/navigation/types';
import { PostStatistics } from './PostStatistics';
import { refreshStatistics } from './queries';

/** The figures of a post on phones: a page above the post. */
export class PostStatisticsView extends PageObject {
  title = i18n.get('editor.toolbar.post-statistics.title');

  constructor(readonly postId: string) {
    super('post-statistics');
  }

  /**
   * The class can be set only once the page has its element. PostStatisticsOverlay looks for it,
   * so that the same post is not opened twice.
   */
  override async show(data?: NavigationData): Promise<void> {
    await super.show(data);
    this.widget?.classList.add(`post-statistics-${this.postId}`);
  }

  refresh = (): Promise<void> => refreshStatistics(this.postId);

  render() {
    return (
      <>
        <PullToRefresh onLoad={this.refresh} parent={this.content} />
        <PostStatistics postId={this.postId} />
      </>
    );
  }

  protected override opensAsOverlay(): boolean {
    return App.isMobile;
  }
}
