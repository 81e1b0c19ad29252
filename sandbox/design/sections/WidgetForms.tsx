/*
 * Tries out three kinds of widget forms, each of which keeps its result in its row so that it can
 * be opened again. `WidgetForm` goes through the dialog of a widget class and gets markup,
 * `BlockForm` edits a block element and keeps its outer HTML, and `ValuesForm` keeps the plain
 * values a form submits. All of them await the session before they open anything.
 */
import { type ComponentType, useState } from 'react';
import { decodeBase64Json } from '@/core/util/base64-json';
import { parseInert } from '@/core/util/dom';
import { Button } from '@/design/system';
import { configureBlock } from '@/editor/widget-config/blocks/configureBlock';
import { blockRows } from '@/editor/widget-config/blocks/rows';
import { openConfigDialog } from '@/editor/widget-config/configDialog';
import { HeroImageWidgetConfig } from '@/editor/widget-config/forms/HeroImageWidgetConfig';
import { PortfolioWidgetConfig } from '@/editor/widget-config/forms/PortfolioWidgetConfig';
import {
  LinkListWidgetConfig,
  LinkTilesWidgetConfig,
} from '@/editor/widget-config/forms/QuickLinksWidgetConfig';
import { SectionWidgetConfig } from '@/editor/widget-config/forms/SectionWidgetConfig';
import { StaticContentWidgetConfig } from '@/editor/widget-config/forms/StaticContentWidgetConfig';
import type { CommonConfig, WidgetConfigProps } from '@/editor/widget-config/WidgetForm';
import { RichText } from '@/news/richtext/RichText';
import { NewsFeed } from '@/news/widgets/NewsFeed';
import { NewsStage } from '@/pages/legacy-widgets/NewsStage';
import type { WidgetValues } from '@/pages/legacy-widgets/options';
import { readWidget } from '@/pages/legacy-widgets/WidgetManager';
import { Row } from '../Row';
import { startSession } from '../session';

/**
 * The titles lead to classes, not instances; a new widget is made for each dialog and each reading
 * of values.
 */
const WIDGETS = { 'News feed': NewsFeed, 'News stage': NewsStage };

/**
 * Derived from `WIDGETS`, so a class added there is covered at once.
 */
type WidgetClass = (typeof WIDGETS)[keyof typeof WIDGETS];

/** Forms that hand over values; what they become is up to the older widgets. */
const FORMS = {
  'hero-image': HeroImageWidgetConfig,
  portfolio: PortfolioWidgetConfig,
  'link-tiles': LinkTilesWidgetConfig,
  'link-list': LinkListWidgetConfig,
  section: SectionWidgetConfig,
  'static-content': StaticContentWidgetConfig,
} as unknown as Record<string, ComponentType<WidgetConfigProps<CommonConfig>>>;

/** What the editor does: open the form of a widget, keep its markup, hand it back to be edited. */
export const WidgetForms = () => (
  <>
    {Object.entries(WIDGETS).map(([title, Widget]) => (
      <WidgetForm key={title} title={title} Widget={Widget} />
    ))}
    {Object.keys(blockRows).map((name) => (
      <BlockForm key={name} name={name} />
    ))}
    {Object.entries(FORMS).map(([name, Form]) => (
      <ValuesForm key={name} name={name} Form={Form} />
    ))}
  </>
);

function WidgetForm({ title, Widget }: { title: string; Widget: WidgetClass }) {
  const [code, setCode] = useState('');
  // `null` opens the dialog for a new widget, values open it for an existing one. `setCode` is
  // handed over as the callback, so the markup lands in the row, which shows it both as text and
  // rendered.
  const open = async (values: WidgetValues | null) => {
    await startSession();
    await new Widget().renderDialog(setCode, () => {}, values);
  };
  return (
    <Row title={title}>
      <Button variant="secondary" onClick={() => open(null)}>
        New
      </Button>
      <Button variant="secondary" disabled={!code} onClick={() => open(valuesOf(Widget, code))}>
        Edit
      </Button>
      <code>{code}</code>
      <div className="wide" style={{ width: '100%' }}>
        <RichText content={code} />
      </div>
    </Row>
  );
}

/** The editor keeps them beside the widget. */
function valuesOf(Widget: WidgetClass, code: string): WidgetValues {
  // The cast relies on markup that begins with an element; the Edit button is disabled as long as
  // there is no code.
  const { options } = readWidget(parseInert(code).firstElementChild as Element, {});
  // The way back from markup to values takes two steps: the options are read from the element,
  // then a widget built in editor mode writes them into its wrapper attributes, where the values
  // stand as Base64 JSON.
  const widget = new Widget({ ...options.config, isEditor: true });
  return decodeBase64Json(widget.getWrapperAttributes(options)['data-react-values'] as string);
}

function BlockForm({ name }: { name: string }) {
  // Begins with the bare element, so the first dialog opens on a block without attributes.
  const [code, setCode] = useState(`<${name}></${name}>`);
  const open = async () => {
    await startSession();
    // Parsed anew at each opening. The row's code changes only through `onSubmit`, so whatever
    // happens to this element in a dialog that is not submitted is left behind.
    const block = parseInert(code).firstElementChild as Element;
    await configureBlock({ block, onSubmit: ({ outerHTML }) => setCode(outerHTML) });
  };
  return (
    <Row title={name}>
      <Button variant="secondary" onClick={open}>
        Configure
      </Button>
      <code>{code}</code>
    </Row>
  );
}

interface ValuesFormProps {
  name: string;
  Form: ComponentType<WidgetConfigProps<CommonConfig>>;
}

function ValuesForm({ name, Form }: ValuesFormProps) {
  // Undefined until the first submission; `JSON.stringify` then gives `undefined` as well, and the
  // code element stays blank.
  const [values, setValues] = useState<CommonConfig>();
  const open = async () => {
    await startSession();
    openConfigDialog({
      // `choice` is spread first so that the three props after it win over any of the same name.
      form: (choice, close) => (
        <Form
          {...choice}
          initialValues={values}
          onCancel={close}
          onSubmit={(next) => {
            close();
            setValues(next);
          }}
        />
      ),
    });
  };
  return (
    <Row title={name}>
      <Button variant="secondary" onClick={open}>
        Configure
      </Button>
      <code>{JSON.stringify(values)}</code>
    </Row>
  );
}
