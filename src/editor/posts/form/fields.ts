/*
 * Holds the table that tells the editor form which fields a kind of content has, where they stand
 * and what each is built with. Rows are plain data where they can be; what depends on flags, the
 * device or the form's options sits in `when`, `more` and `layout`, and is worked out when these
 * are called, not when the module loads. The helpers above the table build rows and settings that
 * several kinds share. Values can also come from elsewhere: an update post has no title row,
 * because `deriveFields` makes its title and teaser from the content.
 */
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { ARTICLE_POST_RENDER_ENVIRONMENT, PICTURE_POST_RENDER_ENVIRONMENT } from '@/media/files';
import { ContentMode } from '../../richtext/ContentMode';
import type { FieldSurroundings } from './options';

type FieldKind = 'text' | 'textarea' | 'rich' | 'upload' | 'primaryMedia';

/**
 * Texts are named by key, so loading the table fixes no language. A text that depends on the
 * surroundings or replaces another is translated within `more` instead, as the legal document's
 * slug headline and the picture post's placeholder are.
 */
export interface FieldRow {
  slug: string;
  kind: FieldKind;
  /** Keys of texts. */
  headline?: string;
  placeholder?: string;
  requiredError?: string;
  required?: boolean;
  when?: (surroundings: FieldSurroundings) => boolean;
  /** Settings of the kind of field. */
  more?: (surroundings: FieldSurroundings) => object;
}

/** Slugs in their order; those of an inner list stand side by side. */
export type FieldStructure = Array<string | string[]>;

interface ModeFields {
  /** In the order in which they are checked and collected. */
  rows: FieldRow[];
  /** Absent: one below the other. */
  layout?: () => FieldStructure;
}

/**
 * Decides which of two rows asks for a picture post's text: `content` if it holds, `title` if not.
 * `HASHTAGS` alone is enough for the rich field, and `mentions` then adds nothing to it.
 */
const hasRichPictureText = (): boolean => FlagMgr.hasOne(['HASHTAGS', 'AT_MENTIONS_FOR_NEWS']);

const hasTopic = () => FlagMgr.hasOne(['ADDITIONAL_POST_FIELDS', 'POST_TOPIC']);
const hasCaption = () => FlagMgr.hasOne(['ADDITIONAL_POST_FIELDS', 'POST_IMAGE_CAPTION']);

/**
 * Without the flag this is an empty object, so spreading it leaves no `accessor` key at all.
 */
const mentions = ({ options }: FieldSurroundings) =>
  FlagMgr.has('AT_MENTIONS_FOR_NEWS') ? { accessor: options.accessor } : {};
/**
 * Where this is spread it comes first, so that keys written after it win. The comparison with
 * `true` turns an absent option into `false`.
 */
const writing = ({ options }: FieldSurroundings) => ({
  minHeight: options.minRichTextHeight,
  autoFocus: options.autoFocusRichText === true,
  placeholder: options.richTextPlaceholder,
  onFocus: options.onRichTextFocus,
});

const altText: FieldRow = {
  slug: 'primaryMediaAltText',
  kind: 'text',
  headline: 'editor.field.upload.alt-text.label',
};
/**
 * `texts` is the prefix of the keys: `editor.article-post` gives the headline
 * `editor.article-post.kicker`. The table calls this while it is being evaluated, so the row
 * builders must be declared above `FIELDS`.
 */
const kicker = (texts: string): FieldRow => ({
  slug: 'kicker',
  kind: 'text',
  headline: `${texts}.kicker`,
  placeholder: `${texts}.kicker.placeholder`,
  when: hasTopic,
});
const caption = (texts: string): FieldRow => ({
  slug: 'imageCaption',
  kind: 'text',
  headline: `${texts}.imageCaption`,
  placeholder: `${texts}.imageCaption.placeholder`,
  when: hasCaption,
});
const picture = (headline: string, placeholder: string, upload: object): FieldRow => ({
  slug: 'image',
  kind: 'upload',
  headline,
  placeholder,
  // `upload` is spread first, so the three settings for images hold even if a caller passes one of
  // the same keys.
  more: () => ({ ...upload, previewType: 'img', allowedFileTypes: 'image/*', autoUpdatePreview: true }),
});

const ARTICLE = 'editor.article-post';
const PICTURE = 'editor.picture-post';
const EXPORT = 'plugin.news.export.meta.editor';
const TUTORIAL = 'settings.tutorial';
const LEGAL = 'settings.legal-editor';

/**
 * With no `documentType` this and `isLink` are both false, and a legal document then has neither
 * the `content` nor the `url` row.
 */
const isDocument = ({ options }: FieldSurroundings) => options.documentType === 'document';
const isLink = ({ options }: FieldSurroundings) => options.documentType === 'link';

/** The fields of each kind of content that the form accepts. The client itself opens it for posts and pages alone. */
export const FIELDS: Partial<Record<ContentMode, ModeFields>> = {
  [ContentMode.ArticlePost]: {
    rows: [
      altText,
      kicker(ARTICLE),
      {
        slug: 'title',
        kind: 'text',
        headline: `${ARTICLE}.title`,
        placeholder: `${ARTICLE}.title.placeholder`,
        required: true,
      },
      {
        slug: 'primaryMedia',
        kind: 'primaryMedia',
        headline: `${ARTICLE}.media.primary`,
        more: () => ({ myFilesRenderEnvironment: ARTICLE_POST_RENDER_ENVIRONMENT }),
      },
      {
        slug: 'teaser',
        kind: 'textarea',
        headline: `${ARTICLE}.teaser`,
        placeholder: `${ARTICLE}.teaser.placeholder`,
        more: () => ({ preventEnter: true }),
      },
      caption(ARTICLE),
      {
        slug: 'content',
        kind: 'rich',
        headline: `${ARTICLE}.content`,
        // The same callback serves both hooks, since it stands for a change of the text or of the
        // selection. The widget buttons hang on flags here, whereas static pages get them without
        // asking.
        more: (surroundings) => ({
          ...writing(surroundings),
          ...mentions(surroundings),
          onNodeChange: surroundings.onTextChange,
          onKeyPress: surroundings.onTextChange,
          enableWidgetsToolbarButtons: FlagMgr.hasAll(['INTRANET_CONTENT_WIDGETS', 'DYNAMIC_PAGE_WIDGETS']),
        }),
      },
    ],
    // On compact screens each slug has its own place, with the caption between picture and teaser.
    // Otherwise `primaryMedia` and `teaser` form an inner list and stand side by side, and the
    // caption follows below them.
    layout: () => [
      'kicker',
      'title',
      ...(App.isCompact
        ? ['primaryMedia', 'imageCaption', 'teaser']
        : [['primaryMedia', 'teaser'], 'imageCaption']),
      'content',
    ],
  },
  [ContentMode.PicturePost]: {
    rows: [
      altText,
      kicker(PICTURE),
      {
        slug: 'primaryMedia',
        kind: 'primaryMedia',
        headline: `${PICTURE}.media.primary`,
        required: true,
        requiredError: `${PICTURE}.media.primary.error`,
        more: () => ({ myFilesRenderEnvironment: PICTURE_POST_RENDER_ENVIRONMENT }),
      },
      caption(PICTURE),
      {
        slug: 'content',
        kind: 'rich',
        headline: `${PICTURE}.title`,
        required: true,
        when: hasRichPictureText,
        // The order of keys matters: placeholder and height from `writing` are replaced further
        // down. With `minRichTextHeight` at 200 the field still gets 72.
        more: (surroundings) => ({
          ...writing(surroundings),
          ...mentions(surroundings),
          placeholder: i18n.get(`${PICTURE}.title.placeholder`),
          preventEnter: true,
          minHeight: 72,
        }),
      },
      {
        slug: 'title',
        kind: 'textarea',
        headline: `${PICTURE}.title`,
        placeholder: `${PICTURE}.title.placeholder`,
        required: true,
        // The exact opposite of the condition on `content`, so one of the two required rows
        // applies and never both. `deriveFields` supplies the other value: a content yields a
        // title, a typed title yields an empty content.
        when: () => !hasRichPictureText(),
        more: () => ({ preventEnter: true }),
      },
    ],
    layout: () => ['kicker', 'primaryMedia', 'imageCaption', 'content', 'title'],
  },
  [ContentMode.UpdatePost]: {
    rows: [
      {
        slug: 'content',
        kind: 'rich',
        headline: 'editor.update-post.content',
        required: true,
        more: (surroundings) => ({ ...writing(surroundings), ...mentions(surroundings), mediaBox: true }),
      },
    ],
  },
  [ContentMode.StaticPage]: {
    rows: [
      {
        slug: 'content',
        kind: 'rich',
        headline: 'editor.static-page.content',
        more: (surroundings) => ({
          ...writing(surroundings),
          extended: true,
          enableWidgetsToolbarButtons: true,
          // Texts of pages fill placeholders.
          showPersonalizedButton: true,
          installationConfig: surroundings.options.installationConfig,
          onAdditionalDataChanged: surroundings.options.onAdditionalDataChanged,
          contentPageLink: surroundings.options.contentPageLink,
        }),
      },
    ],
  },
  [ContentMode.RichText]: {
    rows: [
      {
        slug: 'content',
        kind: 'rich',
        headline: 'editor.rich-text.content',
        required: true,
        more: (surroundings) => ({ ...writing(surroundings), extended: true }),
      },
    ],
  },
  [ContentMode.Comment]: {
    rows: [
      {
        slug: 'content',
        kind: 'rich',
        required: true,
        // Takes `accessor` straight from the options, so unlike in posts it does not hang on
        // `AT_MENTIONS_FOR_NEWS`.
        more: (surroundings) => ({
          ...writing(surroundings),
          extended: false,
          accessor: surroundings.options.accessor,
        }),
      },
    ],
  },
  [ContentMode.NewsExport]: {
    rows: [
      {
        slug: 'title',
        kind: 'text',
        headline: `${EXPORT}.title`,
        placeholder: `${EXPORT}.title.placeholder`,
        required: true,
      },
      picture(`${EXPORT}.image`, `${EXPORT}.image.placeholder`, { uploadType: 'simple', useMediaAPI: true }),
      { slug: 'imprint', kind: 'rich', headline: `${EXPORT}.content`, more: () => ({ minHeight: 150 }) },
    ],
  },
  [ContentMode.TutorialPage]: {
    rows: [
      { slug: 'title', kind: 'text', headline: `${TUTORIAL}.title` },
      picture(`${TUTORIAL}.image`, `${TUTORIAL}.image.description`, { uploadType: 'article' }),
      { slug: 'content', kind: 'rich', headline: `${TUTORIAL}.content`, required: true, more: writing },
    ],
  },
  [ContentMode.LegalDocument]: {
    rows: [
      {
        slug: 'title',
        kind: 'text',
        headline: `${LEGAL}.title`,
        placeholder: `${LEGAL}.title.placeholder`,
        required: true,
        requiredError: `${LEGAL}.error.title`,
        more: () => ({ maxlength: 64 }),
      },
      {
        slug: 'slug',
        kind: 'text',
        placeholder: `${LEGAL}.slug.placeholder`,
        required: true,
        // The headline differs by type and so cannot be a fixed key of the row: `document` leads
        // to `settings.legal-editor.slug.document`. Spreading `false` adds nothing, so a link gets
        // no `prefix`.
        more: (surroundings) => ({
          headline: i18n.get(`${LEGAL}.slug.${surroundings.options.documentType}`),
          maxlength: 64,
          ...(isDocument(surroundings) && { prefix: `${AuthMgr.getWebURL()}/legal/` }),
        }),
      },
      {
        slug: 'content',
        kind: 'rich',
        headline: `${TUTORIAL}.content`,
        required: true,
        requiredError: `${LEGAL}.error.content`,
        when: isDocument,
        more: writing,
      },
      {
        slug: 'url',
        kind: 'text',
        headline: `${LEGAL}.url`,
        placeholder: `${LEGAL}.url.placeholder`,
        required: true,
        requiredError: `${LEGAL}.error.url`,
        when: isLink,
      },
    ],
  },
};
