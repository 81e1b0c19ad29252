import type { FeatureFlag } from '@/core/feature-flags';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import type { AccountFeature } from '@/integrations/hr/accounts';
import { type BlockDefinition, blockAttributes } from '@/pages/blocks/definitions';
import { definitions } from '@/pages/blocks/elements';
import { ContentMode, hasMode } from '../../ContentMode';
import type { RichTextFieldOptions } from '../../options';
import { widgetOf } from './islands';
import type { WidgetKind } from './WidgetKindIcon';

/** Takes what belongs into a new block and hands over its markup. */
type OpenBlockForm = (context: {
  contentMetadata?: RichTextFieldOptions['contentMetadata'];
  /** The widget of a tenant, whose form follows from what its script says. */
  definition?: BlockDefinition;
  onSubmit: (html: string) => void;
}) => void;

type BlockFormKind = 'personalization' | 'animation' | 'embedded-page' | 'group-subscription';

/** By the kind of the row; the widgets of tenants share one. */
export type NewBlockForms = Record<BlockFormKind | 'tenant-widget', OpenBlockForm>;

export interface WidgetEntry {
  /** Its drawing and its text. */
  kind: WidgetKind;
  /** The older widget that it adds. */
  path?: string;
  /** Where one widget has several kinds. */
  type?: string;
  openForm?: OpenBlockForm;
  definition?: TenantDefinition;
  /** Offered while an account of the tenant can do one of these. */
  needs?: AccountFeature[];
}

export type TenantDefinition = BlockDefinition & { label?: string; iconUrl?: string };

/** An older widget bears the name of its class. Anything else is a block, which has a form of its own. */
type Row = Offer &
  ({ kind: WidgetKind; name: string; type?: string } | { kind: keyof NewBlockForms; name?: never });

interface Offer {
  /** One of them has to be on. Those of an older widget stand in `editorTypes`: without them it is not loaded. */
  flags?: FeatureFlag[];
  /** Absent: pages and journeys. */
  modes?: 'all' | 'with articles';
  when?: (options: RichTextFieldOptions) => boolean | undefined;
  needs?: AccountFeature[];
}

const ALL: FeatureFlag[] = ['INTRANET_CONTENT_WIDGETS'];
const isArticle = hasMode(ContentMode.ArticlePost);
const isPage = hasMode(ContentMode.StaticPage);

/** In the order of the menu. */
const rows: Row[] = [
  { kind: 'static-content', name: 'StaticContent', modes: 'with articles' },
  { kind: 'user-profile', name: 'UserProfile', modes: 'with articles' },
  { kind: 'file-list', name: 'FileList', modes: 'with articles' },
  { kind: 'infobox', name: 'Infobox', modes: 'with articles' },
  { kind: 'hero-image', name: 'HeroImage' },
  { kind: 'accordion', name: 'Accordion', modes: 'with articles' },
  { kind: 'button', name: 'Button', modes: 'with articles' },
  { kind: 'news-stage', name: 'NewsStage' },
  { kind: 'news-feed', name: 'NewsFeed' },
  { kind: 'link-list', name: 'QuickLinks', type: 'list' },
  { kind: 'link-tiles', name: 'QuickLinks', type: 'tiles' },
  { kind: 'portfolio', name: 'Portfolio' },
  { kind: 'navigation', name: 'Navigation' },
  { kind: 'plugin', name: 'Plugin', modes: 'with articles' },
  { kind: 'create-post', name: 'CreatePost' },
  {
    kind: 'personalization',
    flags: ['PERSONALIZED_PLACEHOLDERS'],
    modes: 'all',
    when: ({ showPersonalizedButton }) => showPersonalizedButton,
  },
  {
    kind: 'animation',
    flags: ['JOYFUL_ANIMATIONS'],
    modes: 'all',
    when: (options) => options.showAnimationButton || isArticle(options) || isPage(options),
  },
  {
    kind: 'embedded-page',
    flags: [...ALL, 'EMBEDDED_PAGE_WIDGET'],
    modes: 'all',
    when: (options) => !isArticle(options),
  },
  { kind: 'group-subscription', flags: [...ALL, 'GROUP_SUBSCRIPTION_WIDGET'], modes: 'all' },
  { kind: 'user-tasks', name: 'UserTasks', modes: 'all' },
  { kind: 'shorts-video', name: 'ShortVideos', modes: 'all' },
  { kind: 'tenant-widget', flags: ['CONTENT_WIDGETS_BASIC_SET', ...ALL], modes: 'all' },
  { kind: 'service-now', name: 'ServiceNow', modes: 'all' },
  { kind: 'user-payslips', name: 'UserPayslips', modes: 'all', needs: ['Payroll'] },
  { kind: 'user-absence', name: 'UserAbsence', modes: 'all', needs: ['Time-Off', 'Time-Off Balance'] },
];

/** What can be put into such a text. */
export async function getWidgetEntries(options: RichTextFieldOptions): Promise<WidgetEntry[]> {
  const { newBlockForms } = await load('blockForms');
  return rows.filter((row) => isOffered(row, options)).flatMap((row) => toEntries(row, newBlockForms));
}

function isOffered({ flags, modes, when }: Row, options: RichTextFieldOptions): boolean {
  if (when && !when(options)) return false;
  if (modes === 'all' || isPage(options) || options.contentMode === ContentMode.JourneyPost) {
    return !flags || FlagMgr.hasOne(flags);
  }
  const hasArticleWidgets = FlagMgr.hasAll(['INTRANET_CONTENT_WIDGETS', 'DYNAMIC_PAGE_WIDGETS']);
  return isArticle(options) && modes === 'with articles' && hasArticleWidgets;
}

function toEntries(row: Row, forms: NewBlockForms): WidgetEntry[] {
  if (row.name === undefined) {
    return row.kind === 'tenant-widget'
      ? tenantEntries(forms)
      : [{ kind: row.kind, openForm: forms[row.kind] }];
  }
  const { kind, name, type, modes, needs } = row;
  const path = `corvantel.content.widgets.${name}`;
  // Without its form an entry would lead nowhere.
  return widgetOf(path)?.renderDialog ? [{ kind, path, type: modes === 'all' ? kind : type, needs }] : [];
}

function tenantEntries({ 'tenant-widget': openForm }: NewBlockForms): WidgetEntry[] {
  return [...definitions.values()]
    .filter(({ name, factory }) => factory && !Object.hasOwn(blockAttributes, name))
    .map((definition) => ({ kind: 'plugin', openForm, definition }));
}

/** A widget of the tenant, also where the menu of widgets is not offered. */
export async function findTenantEntry(name: string): Promise<WidgetEntry | undefined> {
  const { newBlockForms } = await load('blockForms');
  return tenantEntries(newBlockForms).find(({ definition }) => definition?.name === name);
}
