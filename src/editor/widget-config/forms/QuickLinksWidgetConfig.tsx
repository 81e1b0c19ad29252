/*
 * Edits a list of links for two kinds of widget, tiles and a plain list. Both exported components
 * hand over to one shared form, which picks its texts and rules by kind; the tiles add colour
 * fields as children. Before the links enter the form, each one gets its icon from the element it
 * was read from, if that holds a picture. Each row then edits its link through a path such as
 * links.0.
 */
import type { ReactNode } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { parseInert } from '@/core/util/dom';
import { WidgetColorFields } from '../ColorField';
import { ConfigSection } from '../ConfigForm';
import { TextInputField } from '../fields';
import { IconPickerField } from '../icons/IconPickerField';
import type { FieldRules } from '../rules';
import { newItem, SortableListField } from '../SortableListField';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';
import { OpenInMobileBrowserField } from './OpenInMobileBrowserField';

export interface LinkItem {
  id: string;
  /** A sign of the icon font, or the address of a picture. */
  icon?: string;
  title?: string;
  link?: string;
  /** The element that the link was read from. */
  originalLinkCode?: string;
}

interface LinkListForm extends CommonConfig {
  openInMobileBrowser: boolean;
  links: LinkItem[];
}

export interface LinkTilesForm extends LinkListForm {
  /** Without one the tiles have the company's colours. */
  bgColor?: string;
  textColor?: string;
}

type Kind = 'link-tiles' | 'link-list';
const TEXTS = 'widgets.config';

/**
 * Typed for the tiles but used for both kinds, as the tiles add nothing but optional colours. Only
 * the message for an empty list depends on the kind; title and link share the texts of the list.
 */
const rulesOf = (kind: Kind): FieldRules<LinkTilesForm> => ({
  links: {
    emptyMessage: `${TEXTS}.${kind}.errors.min-links`,
    items: {
      title: { label: `${TEXTS}.link-list.link-title.placeholder` },
      link: { label: `${TEXTS}.link-list.link` },
    },
  },
});
/**
 * Built once when the module loads, so a form gets the same rules object at each render.
 */
const RULES = { 'link-tiles': rulesOf('link-tiles'), 'link-list': rulesOf('link-list') };

/** Configures links that show as tiles. */
export function LinkTilesWidgetConfig(props: WidgetConfigProps<LinkTilesForm>) {
  const texts = useTexts();
  return (
    <LinksForm {...props} kind="link-tiles">
      <WidgetColorFields label={texts.get(`${TEXTS}.link-tiles.colors`)} />
    </LinksForm>
  );
}

/** Configures links that show as a list. */
export const LinkListWidgetConfig = (props: WidgetConfigProps<LinkListForm>) => (
  <LinksForm {...props} kind="link-list" />
);

/** Widgets know a picture only by its element. */
function withOwnIcon(link: LinkItem): LinkItem {
  // An element with an img whose src is /a.png gives the icon /a.png, whatever icon the link had
  // before. Without a stored element, or without an img in it, the link comes back unchanged. An
  // img that lacks a src clears the icon, as null is turned into undefined.
  const picture = link.originalLinkCode && parseInert(link.originalLinkCode).querySelector('img');
  return picture ? { ...link, icon: picture.getAttribute('src') ?? undefined } : link;
}

interface LinksFormProps extends WidgetConfigProps<LinkTilesForm> {
  kind: Kind;
  children?: ReactNode;
}

function LinksForm({ kind, children, initialValues = {}, ...props }: LinksFormProps) {
  const texts = useTexts();
  // Links are taken out of the other values because they have to be converted first. The default
  // of one new row holds only if links are missing; an empty array stays empty.
  const { links = [newItem()], ...values } = initialValues;
  const form = useWidgetForm<LinkTilesForm>(
    { openInMobileBrowser: false, ...values, links: links.map(withOwnIcon) },
    RULES[kind],
  );
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.${kind}.heading`)} name={kind} width={600} form={form}>
      <ConfigSection title={texts.get(`${TEXTS}.${kind}.links`)}>
        <OpenInMobileBrowserField />
        {children}
        <SortableListField
          name="links"
          addItemLabel={texts.get(`${TEXTS}.link-tiles.add-link`)}
          renderItem={(_, index) => <LinkFields name={`links.${index}`} />}
        />
      </ConfigSection>
    </WidgetForm>
  );
}

/**
 * Takes the path of a whole link and appends the field: links.2 becomes links.2.icon,
 * links.2.title and links.2.link.
 */
function LinkFields({ name }: { name: string }) {
  const texts = useTexts();
  const title = texts.get(`${TEXTS}.common.title`);
  return (
    <Fields>
      <IconPickerField name={`${name}.icon`} />
      <TextInputField name={`${name}.title`} aria-label={title} placeholder={title} />
      <TextInputField
        name={`${name}.link`}
        aria-label={texts.get(`${TEXTS}.link-list.link`)}
        placeholder="https://www.example.com"
      />
    </Fields>
  );
}

const Fields = styled.div`
  display: flex;
  flex: 1;
  flex-wrap: wrap;
  gap: 6px;
  min-width: 0;

  > div {
    flex: 1 1 140px;
    width: auto;
    min-width: 0;
  }
`;
