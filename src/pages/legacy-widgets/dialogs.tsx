/*
 * Describes the configuration dialogs of five widgets as rows of the same shape, which
 * createDialog turns into functions that open them. On opening, a row's form component is loaded
 * while the stored values are read into form values; on confirming, apply turns the form back into
 * widget values, laid over the former ones. Forms are imported only when their dialog opens.
 * Portfolio and QuickLinks also carry each entry's stored title through the form, so that toMarkup
 * gets it next to the edited one.
 */
import { nanoid } from 'nanoid';
import type { ComponentType } from 'react';
import type { HeroImageForm } from '@/editor/widget-config/forms/HeroImageWidgetConfig';
import type { PortfolioForm, PortfolioPanelItem } from '@/editor/widget-config/forms/PortfolioWidgetConfig';
import type { LinkItem, LinkTilesForm } from '@/editor/widget-config/forms/QuickLinksWidgetConfig';
import type { StaticContentForm } from '@/editor/widget-config/forms/StaticContentWidgetConfig';
import { toFieldText, toMarkup } from '@/editor/widget-config/markupText';
import type { CommonConfig, WidgetConfigProps } from '@/editor/widget-config/WidgetForm';
import { toCamelCase } from '../blocks/attributes';
import { getTargetType, toStoredTargetUrl } from '../blocks/linkTarget';
import { applyCommon, designOf, openWidgetForm, readCommon } from './commonForm';
import { readCrop, readFocus } from './croppedImage';
import type { WidgetValues } from './options';
import { readPanels, writePanels } from './portfolioPanels';
import { readLinks, writeLinks } from './quickLinksMarkup';
import type { OpenDialog } from './WidgetBase';
import type { DialogContext } from './widget';

interface DialogRow<Form extends CommonConfig> {
  /**
   * Receives the type from the dialog's context or, failing that, from the stored values.
   * QuickLinks alone chooses its form by it.
   */
  loadForm: (type: unknown) => Promise<ComponentType<WidgetConfigProps<Form>>>;
  /** What the form begins with beside the common values, when a widget is edited. */
  read: (values: WidgetValues) => Partial<Form>;
  /** The way back; a new widget has no former values. */
  apply: (form: Form, former: WidgetValues | null | undefined, context?: DialogContext) => WidgetValues;
}

/**
 * Binds one row to the steps that are the same for every dialog. The form's code and the initial
 * values are awaited together, so the form is rendered only when both are there.
 */
const createDialog =
  <Form extends CommonConfig>({ loadForm, read, apply }: DialogRow<Form>): OpenDialog =>
  async (dialog) => {
    const { values, context } = dialog;
    // For a new widget this gives back the missing values themselves, and the form then begins
    // without initial values. Otherwise the row's own keys win over the common ones.
    const readValues = async () => values && { ...(await readCommon(values)), ...read(values) };
    const [WidgetForm, initialValues] = await Promise.all([
      loadForm(context?.type ?? values?.type),
      readValues(),
    ]);
    // The order of the spreads matters: former values first, then the common ones, then the row's.
    // A key that apply leaves out keeps its former value, while a key returned as undefined
    // overwrites it.
    return openWidgetForm<Form>(
      dialog,
      (form) => ({ ...values, ...applyCommon(form), ...apply(form, values, context) }),
      (props) => <WidgetForm {...props} initialValues={initialValues ?? undefined} />,
    );
  };

/** What means the same as before stays as it was written, also where that is nothing. */
const keepSame = <Value,>(read: (written: unknown) => Value, chosen: Value, written: unknown): unknown =>
  read(written) === chosen ? written : chosen;

/**
 * An empty link stays an empty string and never gets as far as getTargetType.
 */
const toStoredLink = (link: string): string => link && toStoredTargetUrl(getTargetType(link), link);

const HeroImage = createDialog<HeroImageForm>({
  loadForm: async () =>
    (await import('@/editor/widget-config/forms/HeroImageWidgetConfig')).HeroImageWidgetConfig,
  // The stored values have camel case keys such as cropOriginX, so the name that readCrop asks for
  // is converted before the lookup.
  read: (values) => ({
    fileUrl: values.backgroundImageUrl as string,
    cropInfo: readCrop((name) => values[toCamelCase(name)]),
    mobileZonePercentage: readFocus(values.mobileZone),
    overlayColor: values.backgroundOverlayColor as string,
  }),
  // Without cropInfo all four crop values become undefined and so replace the former crop. The
  // mobile zone keeps its stored spelling as long as it still reads as the percentage in the form.
  apply: ({ fileUrl, cropInfo, overlayColor, mobileZonePercentage }, former) => ({
    backgroundImageUrl: fileUrl,
    cropOriginX: cropInfo?.x,
    cropOriginY: cropInfo?.y,
    cropWidth: cropInfo?.width,
    cropHeight: cropInfo?.height,
    backgroundOverlayColor: overlayColor,
    mobileZone: keepSame(readFocus, mobileZonePercentage, former?.mobileZone),
  }),
});

/** The title as it was stored travels with its panel. */
interface StoredPanelItem extends PortfolioPanelItem {
  /**
   * Not part of the form's own item type: it has to survive the form as an extra key, or toMarkup
   * gets undefined in its place.
   */
  storedTitle?: string;
}

const Portfolio = createDialog<PortfolioForm>({
  loadForm: async () =>
    (await import('@/editor/widget-config/forms/PortfolioWidgetConfig')).PortfolioWidgetConfig,
  // Each opening gives the panels new ids. They serve the form only, since apply picks the fields
  // to write by name and leaves the id out.
  read: ({ content = '' }) => ({
    panels: readPanels(content).map((panel) => ({
      ...panel,
      id: nanoid(),
      title: toFieldText(panel.title),
      storedTitle: panel.title,
    })),
  }),
  apply: ({ panels }) => ({
    content: writePanels(
      panels.map(({ title, storedTitle, description, url, imageUrl, cropInfo }: StoredPanelItem) => ({
        title: toMarkup(title, storedTitle),
        description: description ?? '',
        url: toStoredLink(url ?? ''),
        imageUrl: imageUrl ?? '',
        cropInfo,
      })),
    ),
  }),
});

/**
 * Takes the boolean true and the text "true" alike; anything else, undefined included, counts as
 * off. With keepSame, a switch that was never stored and is still off therefore stays undefined
 * instead of becoming false.
 */
const readSwitch = (written: unknown): boolean => String(written) === 'true';

interface StoredLinkItem extends LinkItem {
  storedTitle?: string;
}

const QuickLinks = createDialog<LinkTilesForm>({
  async loadForm(type) {
    const forms = await import('@/editor/widget-config/forms/QuickLinksWidgetConfig');
    // Any type but "list", also a missing one, gets the form for tiles.
    return type === 'list' ? forms.LinkListWidgetConfig : forms.LinkTilesWidgetConfig;
  },
  read: (values) => ({
    openInMobileBrowser: readSwitch(values.openInMobileBrowser),
    links: readLinks(values.content ?? '').map((link) => ({
      ...link,
      id: nanoid(),
      title: toFieldText(link.title),
      storedTitle: link.title,
    })),
    bgColor: values.tileBgColor as string,
    textColor: values.tileTextColor as string,
  }),
  // The context's type goes before the stored one, and "tiles" is the last resort. An existing
  // widget keeps its secondaryColumnMode even where that is undefined; only a new one starts with
  // true.
  apply: ({ links, openInMobileBrowser, bgColor, textColor }, former, context) => ({
    design: designOf(former),
    type: context?.type ?? former?.type ?? 'tiles',
    secondaryColumnMode: former ? former.secondaryColumnMode : true,
    openInMobileBrowser: keepSame(readSwitch, openInMobileBrowser, former?.openInMobileBrowser),
    tileBgColor: bgColor,
    tileTextColor: textColor,
    content: writeLinks(
      links.map(({ title, storedTitle, link = '', ...entry }: StoredLinkItem) => ({
        ...entry,
        title: toMarkup(title, storedTitle),
        link: toStoredLink(link),
      })),
    ),
  }),
});

/**
 * Has nothing beyond the common values, so both directions add an empty object and createDialog
 * does the rest.
 */
const Section = createDialog<CommonConfig>({
  loadForm: async () =>
    (await import('@/editor/widget-config/forms/SectionWidgetConfig')).SectionWidgetConfig,
  read: () => ({}),
  apply: () => ({}),
});

const StaticContent = createDialog<StaticContentForm>({
  loadForm: async () =>
    (await import('@/editor/widget-config/forms/StaticContentWidgetConfig')).StaticContentWidgetConfig,
  read: ({ backgroundColor }) => ({ backgroundColor: backgroundColor as string }),
  // As with the secondary column mode of the quick links, onCard is true for new widgets only; an
  // edited one keeps what it had, even undefined.
  apply: ({ backgroundColor }, former) => ({
    backgroundColor,
    design: designOf(former),
    onCard: former ? former.onCard : true,
  }),
});

export const dialogs = { HeroImage, Portfolio, QuickLinks, Section, StaticContent };
