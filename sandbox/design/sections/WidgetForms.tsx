import { useState } from 'react';
import { decodeBase64Json } from '@/core/util/base64-json';
import { parseInert } from '@/core/util/dom';
import { Button } from '@/design/system';
import { RichText } from '@/news/richtext/RichText';
import { NewsFeed } from '@/news/widgets/NewsFeed';
import { NewsStage } from '@/pages/legacy-widgets/NewsStage';
import type { WidgetValues } from '@/pages/legacy-widgets/options';
import { readWidget } from '@/pages/legacy-widgets/WidgetManager';
import { Row } from '../Row';
import { startSession } from '../session';

const WIDGETS = { 'News feed': NewsFeed, 'News stage': NewsStage };

type WidgetClass = (typeof WIDGETS)[keyof typeof WIDGETS];

/** What the editor will do: open the form of a widget, keep its markup, hand it back to be edited. */
export const WidgetForms = () =>
  Object.entries(WIDGETS).map(([title, Widget]) => <WidgetForm key={title} title={title} Widget={Widget} />);

function WidgetForm({ title, Widget }: { title: string; Widget: WidgetClass }) {
  const [code, setCode] = useState('');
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
  const { options } = readWidget(parseInert(code).firstElementChild as Element, {});
  const widget = new Widget({ ...options.config, isEditor: true });
  return decodeBase64Json(widget.getWrapperAttributes(options)['data-react-values'] as string);
}
