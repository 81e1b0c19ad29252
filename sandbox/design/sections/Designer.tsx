/*
 * Shows the block designer in several modes, each a set of extensions with a text to start from.
 * The address can choose the first mode and supply a document; after that the buttons switch
 * modes. Each change the designer reports goes into state and is printed below as JSON, so that
 * one can see what would be stored.
 */
import {
  findPeople,
  findTags,
  sampleDocument,
  sectionsDocument,
  typeOfPerson,
} from '@sandbox/tenant/designer';
import { useEffect, useState } from 'react';
import { Button } from '@/design/system';
import { Emoji } from '@/editor/designer/blocks/emoji/Emoji';
import { Hashtag } from '@/editor/designer/blocks/inline/Hashtag';
import { Link } from '@/editor/designer/blocks/inline/Link';
import { LiteralLink } from '@/editor/designer/blocks/inline/LiteralLink';
import { Mention } from '@/editor/designer/blocks/inline/Mention';
import {
  Bold,
  Italic,
  RemoveFormatting,
  Strike,
  Subscript,
  Superscript,
} from '@/editor/designer/blocks/inline/styles';
import { Section } from '@/editor/designer/blocks/sections/nodes';
import { BlockQuote } from '@/editor/designer/blocks/text/BlockQuote';
import { ButtonBlock } from '@/editor/designer/blocks/text/ButtonBlock';
import { Divider } from '@/editor/designer/blocks/text/Divider';
import { BigHeading, MediumHeading, SmallHeading } from '@/editor/designer/blocks/text/headings';
import { Infobox } from '@/editor/designer/blocks/text/Infobox';
import { OrderedList, UnorderedList } from '@/editor/designer/blocks/text/lists';
import { Designer as BlockDesigner, type DesignerProps } from '@/editor/designer/Designer';
import { type BlockDocument, EMPTY_DOCUMENT } from '@/editor/designer/document/types';
import { History } from '@/editor/designer/history';
import { QuickActions } from '@/editor/designer/quick-actions/QuickActions';
import { BlockLibrary } from '@/editor/designer/sidebar/BlockLibrary';
import { ShortcutsList } from '@/editor/designer/sidebar/ShortcutsList';
import { Sidebar } from '@/editor/designer/sidebar/Sidebar';
import { ToolBar } from '@/editor/designer/toolbar/ToolBar';
import { Row } from '../Row';
import { startSession } from '../session';
import { FILE_BLOCKS, FILE_MODES } from './designerBlocks';

/**
 * Configured once, so that the large modes and the small field with people offer the same
 * suggestions.
 */
const PEOPLE = Mention.configure({
  getSuggestions: findPeople,
  getMentionType: typeOfPerson,
  suggestionsFooter: 'Who has no access gets no notice.',
});

/** All there is for texts; both modes take it. */
const BLOCKS = [
  BigHeading,
  MediumHeading,
  SmallHeading,
  Bold,
  Italic,
  Strike,
  Superscript,
  Subscript,
  RemoveFormatting,
  Link,
  UnorderedList,
  OrderedList,
  BlockQuote,
  Divider.configure({ shouldAppearInBlockLibrary: true, shouldAppearInToolbar: true }),
  Infobox,
  ButtonBlock,
  Emoji,
  Hashtag.configure({ getSuggestions: findTags }),
  PEOPLE,
  History,
  QuickActions,
];
/**
 * Only the two fullscreen modes here add these; the field with tools takes the toolbar instead.
 */
const SURFACES = [Sidebar, BlockLibrary, ShortcutsList];
const BRAND_COLORS = [
  { id: 'sea', title: 'Sea', color: '#D3E6EC' },
  { id: 'sand', title: 'Sand', color: '#FFF1E3' },
  { id: 'pine', title: 'A colour whose name is much too long for one line of the list', color: '#125F54' },
];

/**
 * What a mode consists of. `props` leaves out the initial document, because that comes from `text`
 * or from the address.
 */
interface Mode {
  title: string;
  text: BlockDocument;
  props: Omit<DesignerProps, 'initialDocument'>;
}

/**
 * The keys are the values that `?mode=` takes, and their order is that of the buttons. The file
 * modes are spread last, so one with the same key would replace a mode above.
 */
const MODES: Record<string, Mode> = {
  fullscreen: {
    title: 'Whole document',
    text: sampleDocument,
    props: { extensions: [...BLOCKS, ...SURFACES], mode: 'fullscreen' },
  },
  sections: {
    title: 'With sections',
    text: sectionsDocument,
    props: {
      extensions: [...BLOCKS, ...SURFACES, ...FILE_BLOCKS, Section.configure({ brandColors: BRAND_COLORS })],
      documentSchema: ['sectionGroup+'],
      mode: 'fullscreen',
    },
  },
  compact: {
    title: 'Field with tools',
    text: sampleDocument,
    props: { extensions: [...BLOCKS, ToolBar] },
  },
  notes: {
    title: 'Field with people',
    text: EMPTY_DOCUMENT,
    props: { extensions: [PEOPLE, LiteralLink] },
  },
  plain: { title: 'Plain field', text: EMPTY_DOCUMENT, props: {} },
  ...FILE_MODES,
};

/** The designer in one of its modes (`?mode=`), with the text that `?document=` holds as JSON. */
export function Designer() {
  const parameters = new URLSearchParams(location.search);
  // Read from the address only at the start; the buttons change the state and leave the address
  // alone.
  const [mode, setMode] = useState(parameters.get('mode') ?? 'fullscreen');
  const given = parameters.get('document');
  // An unknown mode shows the whole document, but no button is pressed, since `mode` keeps the
  // unknown name.
  const { text, props } = MODES[mode] ?? MODES.fullscreen!;
  // A document in the address takes precedence over the text of any mode and so survives a switch.
  const initialDocument: BlockDocument = given ? JSON.parse(given) : text;
  // Inside this component the name hides the page's global `document`. The initial value counts
  // for the first render only.
  const [document, setDocument] = useState(initialDocument);
  // The media library asks the platform.
  useEffect(() => void startSession(), []);
  return (
    <>
      <Row title="Mode">
        {Object.entries(MODES).map(([name, { title }]) => (
          <Button
            key={name}
            variant="secondary"
            aria-pressed={name === mode}
            onClick={() => {
              // The mode is also the designer's key, so React drops the old designer with its
              // edits and mounts a new one with the new extensions.
              setMode(name);
              // The state outlives that switch. Without this line the output below would go on
              // showing the previous mode's document until the new designer reports a change.
              setDocument(given ? initialDocument : MODES[name]!.text);
            }}
          >
            {title}
          </Button>
        ))}
      </Row>
      <b id="designer-label">Text</b>
      <div className={`sheet-designer sheet-designer--${props.mode ?? 'compact'}`}>
        <BlockDesigner
          key={mode}
          {...props}
          aria-labelledby="designer-label"
          initialDocument={initialDocument}
          onChange={setDocument}
        />
      </div>
      <details>
        <summary>As it is stored</summary>
        <output id="designer-document">{JSON.stringify(document, null, 2)}</output>
      </details>
    </>
  );
}
