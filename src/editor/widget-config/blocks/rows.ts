/*
 * Maps each of the client's own block names to a row that can load a form, read a stored element
 * into form values, and write form values back as attributes and inner markup. The form modules
 * are imported dynamically, so their code is loaded when a row is asked for its form. Several rows
 * carry the stored original along in the values, because the caller runs write on the former and
 * on the submitted values and takes a differing string as a change. Blocks without special needs
 * share the schema row, which the dialog code also uses for tenant widgets.
 */
import { nanoid } from 'nanoid';
import type { ComponentType } from 'react';
import { isNotFound } from '@/api/errors';
import { appQueryClient } from '@/api/query/client';
import { userQueryOptions } from '@/api/query/users';
import { decodeHTML, plainText, type SanitizeMode, sanitize } from '@/core/util/html';
import { prepareGroupSubscriptionValues } from '@/editor/audience/groupSubscriptionUtils';
import { parseAttributes, readBlockAttributes, serializeBlockAttributes } from '@/pages/blocks/attributes';
import { type BlockName, blockAttributes } from '@/pages/blocks/definitions';
import { splitTargetUrl, toStoredTargetUrl } from '@/pages/blocks/linkTarget';
import { accordionPanels } from '@/pages/blocks/markup/accordion';
import { buttonLabel } from '@/pages/blocks/markup/content';
import { fileList } from '@/pages/blocks/markup/fileList';
import { infoboxContent } from '@/pages/blocks/markup/infobox';
import { loadNewsInstallationOptions, loadNewsPageOptions } from '@/pages/legacy-widgets/legacyWidgetSupport';
import type { AccordionForm } from '../forms/AccordionWidgetConfig';
import type { ButtonForm } from '../forms/ButtonWidgetConfig';
import type { CreatePostForm, CreatePostWidgetType } from '../forms/CreatePostWidgetConfig';
import type { EmbeddedForm } from '../forms/EmbeddedWidgetConfig';
import type { FileListForm } from '../forms/FileListWidgetConfig';
import { fromFileItems, toFileItems } from '../forms/fileItems';
import type { GroupSubscriptionForm } from '../forms/GroupSubscriptionWidgetConfig';
import type { PluginForm } from '../forms/PluginWidgetConfig';
import { readPluginSource } from '../forms/pluginSource';
import type { UserProfileForm } from '../forms/UserProfileWidgetConfig';
import { toFieldText, toMarkup } from '../markupText';
import { readNewsSource } from '../newsSource';
import type { SchemaValues } from '../schema/ConfigurationDialog';
import type { CommonConfig, WidgetConfigProps } from '../WidgetForm';

/** What a block keeps of a form, beside what all widgets have. An empty attribute is taken away. */
export interface StoredValues {
  /**
   * Keyed by the name in the markup. The caller compares and applies undefined as an empty string,
   * so the two mean the same here.
   */
  attributes: Record<string, string | undefined>;
  /** What stands between the tags; absent: no form changes it. */
  content?: string;
}

/**
 * One submit calls write twice, for the former and for the new values. It therefore has to give
 * equal strings for equal values and must not change anything itself.
 */
export interface BlockRow<Values extends CommonConfig = CommonConfig> {
  /**
   * Runs at the same time as read, so neither may count on the other being done. A block without
   * attributes and child nodes is not read at all, and its form gets no initial values.
   */
  loadForm: () => Promise<ComponentType<WidgetConfigProps<Values>>>;
  /** Gets the block in its stored form. */
  read: (block: Element) => Promise<Partial<Values>> | Partial<Values>;
  /**
   * Attributes returned here win over the common ones of the same name, since the caller spreads
   * them last.
   */
  write: (values: Values) => StoredValues;
}

/** The table holds forms of all kinds; each gets the values that its own row has read. */
const row = <Values extends CommonConfig>(entry: BlockRow<Values>) => entry as unknown as BlockRow;

const accordion = row<AccordionForm>({
  loadForm: async () => (await import('../forms/AccordionWidgetConfig')).AccordionWidgetConfig,
  // The ids are new with each read and are dropped again by write. The stored title travels inside
  // its own panel, so it still belongs to the right title after panels have been moved or removed.
  read: (block) => ({
    panels: accordionPanels.read(block).map(({ title, content }) => ({
      id: nanoid(),
      title: toFieldText(title),
      storedTitle: title,
      content,
    })),
  }),
  // All panels form one string of content, so a change to a single panel replaces the whole inner
  // markup of the block.
  write: ({ panels }) => ({
    attributes: {},
    content: accordionPanels.write(
      panels.map(({ title, storedTitle, content }) => ({ title: toMarkup(title, storedTitle), content })),
    ),
  }),
});

/**
 * Write gets only the values and never the block, so the originals have to travel with the form.
 */
interface StoredButtonForm extends ButtonForm {
  /** The label and the address as they were stored. */
  storedLabel?: string;
  /**
   * Absent for a new block; toLink then takes it as an empty address.
   */
  storedLink?: string;
}

const button = row<StoredButtonForm>({
  loadForm: async () => (await import('../forms/ButtonWidgetConfig')).ButtonWidgetConfig,
  read(block) {
    const { link, openInMobileBrowser, backgroundColor, textColor } = parseAttributes(
      block,
      blockAttributes['button-block'],
    );
    // Kept in both shapes: the field shows the converted text, while write hands the text and this
    // original to toMarkup together.
    const storedLabel = buttonLabel.read(block);
    const label = toFieldText(storedLabel);
    return {
      ...splitTargetUrl(link),
      label,
      storedLabel,
      storedLink: link,
      openInMobileBrowser,
      bgColor: backgroundColor,
      textColor,
    };
  },
  write: (form) => ({
    attributes: {
      link: toLink(form),
      'open-in-mobile-browser': String(form.openInMobileBrowser),
      'background-color': form.bgColor,
      'text-color': form.textColor,
    },
    content: toMarkup(form.label, form.storedLabel),
  }),
});

/** An address that nobody has changed stays as it was written. */
function toLink({ targetType, targetUrl, storedLink = '' }: StoredButtonForm): string {
  // Splits the original just as read did, so form values are compared with form values. Both parts
  // must match: another target type with the same address still builds a new link.
  const stored = splitTargetUrl(storedLink);
  const isSame = stored.targetType === targetType && stored.targetUrl === targetUrl;
  return isSame ? storedLink : toStoredTargetUrl(targetType, targetUrl);
}

const createPost = row<CreatePostForm>({
  async loadForm() {
    const { CreatePostWidgetConfig } = await import('../forms/CreatePostWidgetConfig');
    const sources = { loadChannelOptions: loadNewsInstallationOptions, loadNewsPageOptions };
    // Each call of loadForm makes a new component type, which React would mount afresh, so it
    // belongs before rendering and not in it. The form is called as a plain function, so hooks in
    // it count as those of this wrapper, and the two loaders win over props of the same name.
    return (props: WidgetConfigProps<CreatePostForm>) => CreatePostWidgetConfig({ ...props, ...sources });
  },
  async read(block) {
    const { type, text, channelId, newspageId } = parseAttributes(
      block,
      blockAttributes['create-post-block'],
    );
    const source = await readNewsSource({ channelId, newspageId }, 'widgets.config.create-post.source');
    // An empty type becomes undefined, so the form starts without a choice.
    return { ...source, type: (type || undefined) as CreatePostWidgetType | undefined, promptText: text };
  },
  // Only the id that fits the chosen source is kept. With the source "page" the channel id is
  // undefined and its attribute goes away, even if the form still holds a channel.
  write: ({ type, promptText, sourceType, newsPageId, channelId }) => ({
    attributes: {
      type,
      text: promptText,
      'newspage-id': sourceType === 'page' ? newsPageId?.value : undefined,
      'channel-id': sourceType === 'channel' ? channelId?.value : undefined,
    },
  }),
});

/** An emptied height falls back. */
const pixels = (height: number, preset: string): string => (Number.isNaN(height) ? preset : String(height));

const embedded = row<EmbeddedForm & { storedUrl?: string }>({
  loadForm: async () => (await import('../forms/EmbeddedWidgetConfig')).EmbeddedWidgetConfig,
  read(block) {
    const stored = parseAttributes(block, blockAttributes['embedded-block']);
    // Scrolling counts only together with interaction: stored as on while interaction is off, it
    // appears as off in the form.
    return {
      ...stored,
      storedUrl: stored.url,
      enableScrolling: stored.enableInteraction && stored.enableScrolling,
    };
  },
  // An untouched address goes back as it was, and any other is converted as a link. Emptied
  // heights arrive as NaN and become 600 and 400, whereas 0 is a number and stays "0".
  write: (form) => ({
    attributes: {
      url: form.url === form.storedUrl ? form.url : toStoredTargetUrl('link', form.url),
      height: pixels(form.height, '600'),
      'height-mobile': pixels(form.heightMobile, '400'),
      'enable-interaction': String(form.enableInteraction),
      'enable-scrolling': String(form.enableScrolling),
      'allow-fullscreen': String(form.allowFullscreen),
    },
  }),
});

const files = row<FileListForm>({
  loadForm: async () => (await import('../forms/FileListWidgetConfig')).FileListWidgetConfig,
  read: (block) => ({ files: toFileItems(fileList.read(block)) }),
  // The list lives in the content alone, so beside it only the common attributes, such as the
  // title, can change.
  write: (form) => ({ attributes: {}, content: fileList.write(fromFileItems(form.files)) }),
});

const groupSubscription = row<GroupSubscriptionForm>({
  loadForm: async () =>
    (await import('../forms/GroupSubscriptionWidgetConfig')).GroupSubscriptionWidgetConfig,
  read: prepareGroupSubscriptionValues,
  // The form holds the group as an option, of which only the value is stored. Without a group the
  // attribute is taken away.
  write: (form) => ({
    attributes: {
      'group-id': form.group?.value,
      'join-label': form.joinLabel,
      'leave-label': form.leaveLabel,
      'background-color': form.backgroundColor,
      'text-color': form.textColor,
    },
  }),
});

/**
 * Taken from the block's definition, so read follows when an attribute is added there.
 */
const INFOBOX_TEXTS = Object.keys(blockAttributes['infobox-block']);

/** Older boxes have no settings for their texts, only a heading and a paragraph for each line. */
const infobox = row<SchemaValues>({
  loadForm: async () => (await import('../schema/forms')).InfoboxWidgetConfig,
  read(block) {
    // Passing the title through a detached heading escapes it: the text R&D comes out as R&amp;D.
    // This gives asTyped markup to work on, as it gets from the paragraphs.
    const heading = document.createElement('h1');
    heading.textContent = infoboxContent.read(block).title ?? '';
    const title = asTyped(heading.innerHTML, 'flat');
    const lines = [...block.querySelectorAll('p')].map(({ innerHTML }) => asTyped(innerHTML));
    // Empty parts are left out altogether, so a box without a heading has no title key instead of
    // an empty one.
    const older = {
      ...(title && { title }),
      ...(lines.length > 0 && { text: lines.join('\n') }),
    };
    // Spread last, so a setting that is present wins, and the old markup only fills in what is
    // missing.
    const own = readBlockAttributes(INFOBOX_TEXTS, (name) => block.getAttribute(name));
    return { attributes: { ...older, ...own } };
  },
  write({ attributes }) {
    const { title = '', text = '' } = attributes as Record<string, string>;
    // Takes both kinds of line ends and drops blank lines: "a", a blank line and "b" give two
    // paragraphs.
    const lines = text.split(/\r?\n/).filter((line) => line.trim());
    // The texts are stored twice, as attributes for the next read and as content. The title goes
    // in as plain text, while each line keeps the markup that sanitize leaves.
    return {
      attributes: serializeBlockAttributes(attributes),
      content: infoboxContent.write({
        title: plainText(title),
        text: lines.map((line) => `<p>${sanitize(line)}</p>`).join(''),
      }),
    };
  },
});

/** Signs as one types them, where that comes to the same. */
function asTyped(markup: string, mode?: SanitizeMode): string {
  // Decoding can change the meaning, as when escaped signs turn into a tag. The decoded text is
  // therefore used only if sanitizing it gives exactly the markup it came from: R&amp;D is shown
  // as R&D if R&D becomes R&amp;D again, and otherwise stays as it is.
  const text = decodeHTML(markup);
  return sanitize(text, mode) === markup ? text : markup;
}

const plugin = row<PluginForm>({
  loadForm: async () => (await import('../forms/PluginWidgetConfig')).PluginWidgetConfig,
  async read(block) {
    const stored = parseAttributes(block, blockAttributes['plugin-block']);
    // A missing or zero height counts as 400, and a missing mobile height follows the result: a
    // stored height of 500 alone gives 500 for both.
    const height = stored.height || 400;
    // The attributes say what is disabled and the form what is enabled, so both flags are turned
    // round. Scrolling is on only if neither flag is set.
    return {
      ...(await readPluginSource(stored.installationId)),
      height,
      heightMobile: stored.heightMobile || height,
      enableInteraction: !stored.disableInteraction,
      enableScrolling: !stored.disableInteraction && !stored.disableScrolling,
    };
  },
  write(form) {
    // Worked out first because it is also the fallback for mobile: 300 with an emptied mobile
    // height stores "300" twice, and both emptied store "400" twice.
    const height = pixels(form.height, '400');
    return {
      attributes: {
        'installation-id': form.installationId?.value,
        height,
        'height-mobile': pixels(form.heightMobile, height),
        'disable-interaction': String(!form.enableInteraction),
        'disable-scrolling': String(!form.enableScrolling),
      },
    };
  },
});

const userProfile = row<UserProfileForm>({
  loadForm: async () => (await import('../forms/UserProfileWidgetConfig')).UserProfileWidgetConfig,
  async read(block) {
    const { userId } = parseAttributes(block, blockAttributes['user-profile-block']);
    if (!userId) return {};
    try {
      // The result is not used; the query only shows whether the user can still be found. It has
      // to be awaited inside the try, since fetchQuery rejects when the request fails.
      await appQueryClient.fetchQuery(userQueryOptions(userId));
    } catch (error) {
      // Who is gone has to be replaced by somebody else. Any other failure says nothing about anybody.
      if (isNotFound(error)) return {};
    }
    // Also reached after failures other than "not found", so a broken connection does not empty
    // the choice.
    return { userId };
  },
  write: ({ userId }) => ({ attributes: { 'user-id': userId } }),
});

/** A block whose form follows from its settings. */
export const schemaRow = (names: string[], loadForm: BlockRow<SchemaValues>['loadForm']): BlockRow =>
  row<SchemaValues>({
    loadForm,
    // The names limit what the form gets to see; write serializes whatever the form hands back.
    read: (block) => ({ attributes: readBlockAttributes(names, (name) => block.getAttribute(name)) }),
    write: ({ attributes }) => ({ attributes: serializeBlockAttributes(attributes) }),
  });

/**
 * The attribute names are taken at once from the block's definition, while the form module waits
 * until a dialog needs it. The type of the name lets the compiler refuse a form that the module
 * does not export.
 */
const schema = (block: BlockName, name: Exclude<keyof typeof import('../schema/forms'), 'schemaForm'>) =>
  schemaRow(Object.keys(blockAttributes[block]), async () => (await import('../schema/forms'))[name]);

/** The forms of the client's own blocks. */
export const blockRows: Partial<Record<BlockName, BlockRow>> = {
  'accordion-block': accordion,
  'button-block': button,
  'create-post-block': createPost,
  'embedded-block': embedded,
  'file-list-block': files,
  'group-subscription-block': groupSubscription,
  'infobox-block': infobox,
  'navigation-block': schema('navigation-block', 'NavigationConfig'),
  'plugin-block': plugin,
  'service-now-block': schema('service-now-block', 'ServiceNowWidgetConfig'),
  'short-videos-block': schema('short-videos-block', 'ShortsVideoWidgetConfig'),
  'static-content-block': schema('static-content-block', 'StaticContentBlockConfig'),
  'user-absence-block': schema('user-absence-block', 'UserAbsenceWidgetConfig'),
  'user-payslips-block': schema('user-payslips-block', 'UserPayslipsWidgetConfig'),
  'user-profile-block': userProfile,
  'user-tasks-block': schema('user-tasks-block', 'UserTasksWidgetConfig'),
};
