import { load } from '@/core/on-demand';

/** Many of the older widgets only wrap a block, and share their code. */
const loadBlockWidgets = () => import('@/pages/legacy-widgets/blockWidgets');

/** Its script may call the older names at once. */
const loadExternalScript = () =>
  Promise.all([import('@/pages/legacy-widgets/ExternalScript'), load('olderNames')]);

/** The code of the older widgets, by the dotted name under which each registers its class. */
export const legacyWidgets: Record<string, (() => Promise<unknown>) | undefined> = {
  'corvantel.content.video.VideoBlock': () => import('@/pages/legacy-widgets/VideoBlock'),
  'corvantel.content.widgets.Accordion': loadBlockWidgets,
  'corvantel.content.widgets.Button': loadBlockWidgets,
  'corvantel.content.widgets.CreatePost': loadBlockWidgets,
  'corvantel.content.widgets.ExternalScript': loadExternalScript,
  'corvantel.content.widgets.ExternalSearchBar': () => import('@/pages/legacy-widgets/ExternalSearchBar'),
  'corvantel.content.widgets.FileList': loadBlockWidgets,
  'corvantel.content.widgets.HeroImage': () => import('@/pages/legacy-widgets/HeroImage'),
  'corvantel.content.widgets.Infobox': loadBlockWidgets,
  'corvantel.content.widgets.Navigation': loadBlockWidgets,
  'corvantel.content.widgets.NewsFeed': () => import('@/news/widgets/NewsFeed'),
  'corvantel.content.widgets.NewsStage': () => import('@/pages/legacy-widgets/NewsStage'),
  'corvantel.content.widgets.PictureGallery': () => import('@/pages/legacy-widgets/PictureGallery'),
  'corvantel.content.widgets.Plugin': loadBlockWidgets,
  'corvantel.content.widgets.Portfolio': () => import('@/pages/legacy-widgets/Portfolio'),
  'corvantel.content.widgets.QuickLinks': () => import('@/pages/legacy-widgets/QuickLinks'),
  'corvantel.content.widgets.Section': () => import('@/pages/legacy-widgets/Section'),
  'corvantel.content.widgets.ServiceNow': loadBlockWidgets,
  'corvantel.content.widgets.ShortVideos': loadBlockWidgets,
  'corvantel.content.widgets.StaticContent': () => import('@/pages/legacy-widgets/StaticContent'),
  'corvantel.content.widgets.UserAbsence': loadBlockWidgets,
  'corvantel.content.widgets.UserPayslips': loadBlockWidgets,
  'corvantel.content.widgets.UserProfile': loadBlockWidgets,
  'corvantel.content.widgets.UserTasks': loadBlockWidgets,
};
