/** The code of the older widgets, by the dotted name under which each registers its class. */
export const legacyWidgets: Record<string, (() => Promise<unknown>) | undefined> = {
  'corvantel.content.video.VideoBlock': () => import('@/pages/legacy-widgets/VideoBlock'),
  'corvantel.content.widgets.NewsFeed': () => import('@/news/widgets/NewsFeed'),
  'corvantel.content.widgets.NewsStage': () => import('@/pages/legacy-widgets/NewsStage'),
  'corvantel.content.widgets.PictureGallery': () => import('@/pages/legacy-widgets/PictureGallery'),
  'corvantel.content.widgets.Section': () => import('@/pages/legacy-widgets/Section'),
};
