import type { FeatureFlag } from '@/core/feature-flags';
import { FlagMgr } from '@/core/flags';

interface WidgetTypes {
  paths: string[];
  /** One of them has to be on; absent: always. */
  flags?: FeatureFlag[];
  /** In their first design they stay as they are stored. */
  hasOlderDesign?: boolean;
}

const widgets = (...names: string[]): string[] => names.map((name) => `corvantel.content.widgets.${name}`);
const BASIC_SET: FeatureFlag[] = ['CONTENT_WIDGETS_BASIC_SET', 'INTRANET_CONTENT_WIDGETS'];

const types: WidgetTypes[] = [
  {
    paths: widgets(
      ...['UserProfile', 'Infobox', 'FileList', 'Accordion', 'Portfolio', 'HeroImage', 'Button'],
    ),
    flags: ['INTRANET_CONTENT_WIDGETS'],
  },
  { paths: widgets('Navigation'), flags: ['NAVIGATION_WIDGET'] },
  { paths: widgets('Plugin'), flags: ['PLUGIN_WIDGET', 'INTRANET_CONTENT_WIDGETS'] },
  { paths: widgets('CreatePost'), flags: ['CREATE_POST_WIDGET'] },
  { paths: widgets('UserPayslips', 'UserAbsence'), flags: ['MERGE_DEV_INTEGRATION'] },
  { paths: widgets('ServiceNow'), flags: ['SERVICE_NOW_WIDGET'] },
  { paths: widgets('UserTasks'), flags: ['MERGE_DEV_INTEGRATION_EXPERIMENTS'] },
  { paths: widgets('ShortVideos'), flags: ['SHORTS_WIDGET'] },
  { paths: widgets('StaticContent', 'Section'), flags: BASIC_SET },
  { paths: ['corvantel.content.video.VideoBlock'] },
  { paths: widgets('NewsStage', 'NewsFeed', 'QuickLinks'), flags: BASIC_SET, hasOlderDesign: true },
];

const offered = () => types.filter(({ flags }) => !flags || FlagMgr.hasOne(flags));

/** The widgets that an editor shows as they look. All others stay as they are stored. */
export const getEditorWidgetPaths = (): string[] => offered().flatMap(({ paths }) => paths);

/** Finds them in a stored text. */
export function getEditorWidgetSelector(): string {
  const isMigrated = FlagMgr.has('ENABLE_WIDGET_MIGRATION');
  return offered()
    .flatMap(({ paths, hasOlderDesign }) => {
      const design = hasOlderDesign && !isMigrated ? '[data-widget-conf-design="2"]' : '';
      return paths.map((path) => `[data-widget-src="internal://${path}"]${design}`);
    })
    .join();
}
