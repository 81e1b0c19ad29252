/*
 * Turns the rows that FIELDS lists for a content type into field objects with their stored values.
 * createFields walks the rows in order and leaves out those whose condition says no; createField
 * builds one field from a row, while a row for the main media becomes three. valuesOf reads the
 * values by locale and serves the form again when it refreshes, so both ways follow the same
 * rules.
 */
import { i18n } from '@/core/i18n';
import { ImageUploadField } from '@/media/fields/ImageUploadField';
import { PrimaryMediaField } from '@/media/fields/PrimaryMediaField';
import { PrimaryValueField } from '@/media/fields/PrimaryValueField';
import type { ImageValue, VideoValue } from '@/media/values';
import { ContentMode } from '../../richtext/ContentMode';
import { RichTextField } from '../../richtext/RichTextField';
import { type FormContents, getContentsBySlug } from '../../utilities/contents';
import type {
  LocalizedValues,
  MultilingualFieldBase,
  MultilingualFieldOptions,
} from '../MultilingualFieldBase';
import { TextareaField } from '../TextareaField';
import { TextField } from '../TextField';
import { FIELDS, type FieldRow } from './fields';
import type { FieldSurroundings } from './options';

/** A field as the form sees it, whatever its values are. */
export interface EditorField extends MultilingualFieldBase<unknown> {
  readonly slug?: string;
  readonly options: MultilingualFieldOptions<unknown> & { headline?: string; requiredError?: string };
  /**
   * Optional like the two below: the form passes over a field that cannot be drawn, highlighted or
   * disposed of.
   */
  render?(parent: HTMLElement): void;
  highlight?(): void;
  dispose?(): void;
}

/** The fields of a kind of content, in the order in which they are checked. */
export function createFields(surroundings: FieldSurroundings): EditorField[] {
  const fields: EditorField[] = [];
  for (const row of FIELDS[surroundings.contentType]?.rows ?? []) {
    // Only an explicit false leaves a row out. A row without a condition gives undefined and
    // stays.
    if (row.when?.(surroundings) === false) continue;
    // The fields made so far are handed over because the media control looks for the alt text
    // among them. Its row therefore has to come before this one.
    if (row.kind === 'primaryMedia') fields.push(...createMediaFields(row, surroundings, fields));
    else fields.push(createField(row, surroundings));
  }
  return fields;
}

/** The stored values of one field. Formatted texts are as they are stored: their field cleans what it shows. */
export function valuesOf(slug: string, contents: FormContents, contentType: ContentMode, isRich: boolean) {
  const read = (name: string) => (isRich ? storedValues(name, contents) : getContentsBySlug(name, contents));
  const values = read(slug);
  if (contentType !== ContentMode.PicturePost || slug !== 'content') return values;
  // What was written as a plain title goes on as a text, each language by itself.
  const titles = read('title');
  // With { en_US: { title: 'Q&A' } } the content is null and becomes "Q&A". A language that has a
  // content keeps it, whatever its title says.
  return Object.fromEntries(Object.entries(values).map(([locale, text]) => [locale, text ?? titles[locale]]));
}

/**
 * An empty string becomes null just like a missing value, which lets the title step in for it
 * above.
 */
const storedValues = (slug: string, contents: FormContents): Record<string, unknown> =>
  Object.fromEntries(Object.entries(contents).map(([locale, values]) => [locale, values?.[slug] || null]));

function createField(row: FieldRow, surroundings: FieldSurroundings): EditorField {
  const { contentType, contents, options, form } = surroundings;
  const { slug, kind, headline, placeholder, requiredError, required } = row;
  const isRich = kind === 'rich';
  // What the row adds for itself is spread last and wins over the common settings. Texts a row
  // does not name stay undefined instead of being looked up.
  const settings = {
    slug,
    headline: headline && i18n.get(headline),
    placeholder: placeholder && i18n.get(placeholder),
    requiredError: requiredError && i18n.get(requiredError),
    required,
    contents: valuesOf(slug, contents, contentType, isRich) as LocalizedValues<never>,
    parentForm: form,
    ...row.more?.(surroundings),
  };
  if (kind === 'text') return new TextField(settings);
  if (kind === 'textarea') return new TextareaField(settings);
  if (kind === 'upload') return new ImageUploadField(settings);
  // The remaining kind is the rich text, since createFields sends media rows elsewhere. It also
  // needs the content type and the metadata.
  return new RichTextField({
    ...settings,
    contentMode: contentType,
    contentMetadata: options.contentMetadata,
  });
}

/** One control for a picture or a film, whose values two further fields hold. */
function createMediaFields(
  row: FieldRow,
  surroundings: FieldSurroundings,
  former: EditorField[],
): EditorField[] {
  const { contents, form } = surroundings;
  // Undefined when no such field has been made before.
  const altTextField = former.find(({ slug }) => slug === 'primaryMediaAltText') as TextField | undefined;
  const contentsOf = <Value>(slug: string) => getContentsBySlug(slug, contents) as LocalizedValues<Value>;
  // These two hold the values that are saved; the form leaves the control itself out of its
  // contents. The control gets the same two objects that are returned here, so a choice made in it
  // reaches the save through them.
  const imageField = new PrimaryValueField({ slug: 'image', contents: contentsOf<ImageValue>('image') });
  const videoField = new PrimaryValueField({ slug: 'video', contents: contentsOf<VideoValue>('video') });
  const mediaField = new PrimaryMediaField({
    slug: row.slug,
    headline: i18n.get(row.headline ?? ''),
    required: row.required,
    requiredError: row.requiredError && i18n.get(row.requiredError),
    fileRestrictions: { types: ['image', 'video'], number: 1 },
    imageField,
    videoField,
    altTextField,
    parentForm: form,
    ...(row.more?.(surroundings) as { myFilesRenderEnvironment: string }),
  });
  return [imageField, videoField, mediaField];
}
