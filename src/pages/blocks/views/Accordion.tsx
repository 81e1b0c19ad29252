import { type KeyboardEvent, type MouseEvent, useMemo, useState } from 'react';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { browserHistory } from '@/navigation/history';
import { applyPersonalization } from '../../personalization';
import { parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';
import type { AccordionPanel } from '../markup/accordion';
import { useLoadedImages } from './useLoadedImages';

/** Panels that open and close below their titles. */
export function Accordion(props: ViewProps & { content: AccordionPanel[] }) {
  return props.isInEditor ? <EditablePanels {...props} /> : <Panels {...props} />;
}

function Panels({ block, content, isLegacyWrapped }: ViewProps & { content: AccordionPanel[] }) {
  const { expandFirstByDefault, autoCollapse } = parseAttributes(block, blockAttributes['accordion-block']);
  const [expanded, setExpanded] = useExpanded(block, content, expandFirstByDefault ? [0] : []);
  const [level] = useState(() => (isBelowHeading(block) ? 3 : 2));
  const panels = useMemo(() => {
    const fill = (html = '') => (isLegacyWrapped ? html : applyPersonalization(html));
    const filled = content.map(({ title, content: text }) => ({ title: fill(title), text: fill(text) }));
    return filled.filter(({ title, text }) => !isEmpty(title + text));
  }, [content, isLegacyWrapped]);
  const toggle = (index: number) => {
    const others = autoCollapse ? [] : expanded.filter((open) => open !== index);
    setExpanded(expanded.includes(index) ? others : [...others, index]);
  };
  return panels.map((panel, index) => (
    <Panel
      // biome-ignore lint/suspicious/noArrayIndexKey: panels have no names and never change their places
      key={index}
      {...panel}
      level={level}
      isExpanded={expanded.includes(index)}
      onToggle={() => toggle(index)}
    />
  ));
}

/** In a text without headings the titles stand right below that of the page. */
const isBelowHeading = (block: Element): boolean =>
  [...(block.closest('.page') ?? (block.getRootNode() as ParentNode)).querySelectorAll('h2')].some(
    (heading) => heading.compareDocumentPosition(block) & Node.DOCUMENT_POSITION_FOLLOWING,
  );

/** The panels that stand open. Whoever comes back to the page finds them as they were. */
function useExpanded(block: Element, content: AccordionPanel[], initial: number[]) {
  const [name] = useState(() => {
    // Several may have the same titles. A page that was kept is drawn before it stands in the document.
    const page = block.closest('.page') ?? (block.getRootNode() as ParentNode);
    const position = [...page.querySelectorAll(block.localName)].indexOf(block);
    return `accordion ${position} ${content.map(({ title }) => title).join()}`;
  });
  // On phones the page has stayed where it was, and all pages share one entry of the history.
  const remembered = App.isMobile ? undefined : browserHistory.location.state?.[name];
  const [expanded, setExpanded] = useState((remembered as number[] | undefined) ?? initial);
  const change = (next: number[]) => {
    setExpanded(next);
    if (!App.isMobile) browserHistory.remember({ [name]: next });
  };
  return [expanded, change] as const;
}

/** Where nothing was written the editor has left a line break. */
const isEmpty = (html: string): boolean => /^(?:<br\b[^>]*>|&nbsp;|\s)*$/.test(html);

interface PanelProps {
  title: string;
  text: string;
  /** Of its title among the headings of the page. */
  level: number;
  isExpanded: boolean;
  onToggle: () => void;
}

function Panel({ title, text, level, isExpanded, onToggle }: PanelProps) {
  const ref = useLoadedImages(text);
  const press = (event: MouseEvent) => {
    // A link in a title leads where it says.
    if (!(event.target as Element).closest('a')) onToggle();
  };
  const pressKey = (event: KeyboardEvent) => {
    if (event.target !== event.currentTarget || !FocusMgr.isTriggerKey(event)) return;
    event.preventDefault();
    onToggle();
  };
  return (
    <div data-panel="">
      {/* biome-ignore lint/a11y: the title in it takes the keys */}
      <div className="accordion-header" role="heading" aria-level={level} onClick={press}>
        {/* biome-ignore lint/a11y/useSemanticElements: a title may hold what a button must not */}
        <div
          data-title=""
          role="button"
          tabIndex={0}
          aria-expanded={isExpanded}
          onKeyDown={pressKey}
          // biome-ignore lint/security/noDangerouslySetInnerHtml: cleaned after its placeholders were filled
          dangerouslySetInnerHTML={{ __html: title }}
        />
        <IconGlyph name="down" className="accordion-expander" />
        {/* What a search on the page presses there. */}
        {App.isIOS && <button type="button" hidden data-testid="ios-button" />}
      </div>
      <div className="accordion-body">
        <div
          ref={ref}
          data-content=""
          aria-hidden={!isExpanded}
          // biome-ignore lint/security/noDangerouslySetInnerHtml: cleaned after its placeholders were filled
          dangerouslySetInnerHTML={{ __html: text }}
        />
      </div>
    </div>
  );
}

function EditablePanels({ content }: { content: AccordionPanel[] }) {
  const editable = { contentEditable: true, suppressContentEditableWarning: true };
  return content.map(({ title = '', content: text = '' }, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: panels have no names and never change their places
    <div key={index} data-panel="">
      {/* biome-ignore lint/security/noDangerouslySetInnerHtml: what the editor holds */}
      <div data-title="" {...editable} dangerouslySetInnerHTML={{ __html: title }} />
      {/* biome-ignore lint/security/noDangerouslySetInnerHtml: what the editor holds */}
      <div data-content="" {...editable} dangerouslySetInnerHTML={{ __html: text }} />
    </div>
  ));
}
