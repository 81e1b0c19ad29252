/*
 * Shows the languages of a text as a row of tabs that slides sideways when it is wider than its
 * place. A press or an arrow key only reports the wanted language through onSwitch; the tabs
 * change when the parent hands back a new selectedLocale. That change then runs the effects in
 * useStrip, which slide the selected tab into view and give it the focus. The offset kept there is
 * the one shared state: the scroll buttons and the effects set it, the list is shifted by it, and
 * the edges worked out from it decide which scroll buttons appear.
 */
import { type KeyboardEvent, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { isInterfaceRtl } from '@/core/i18n';
import { useWindowWidth } from '@/core/react/useWindowWidth';
import { ChevronLeftIcon, ChevronRightIcon, cx, IconGhostButton } from '@/design/system';
import { languageOptions, markedLabel } from './languageOptions';
import { edgesInView, offsetAfter, offsetBefore, offsetToShow } from './tabScroll';

interface LanguageTabsProps {
  locales: string[];
  selectedLocale: string;
  disabled: boolean;
  onSwitch: (locale: string) => void;
}

/**
 * Milliseconds between a change of language and the focus on its tab.
 */
const FOCUS_DELAY = 55;
const NAME = 'multi-language-chooser';
/**
 * Elements somebody can type in or work in. While one of them has the focus, the tabs do not take
 * it away.
 */
const WRITING = 'input, textarea, select, iframe, [contenteditable="true"]';

/** The languages of a text, the present one pressed. What has no room slides in. */
export function LanguageTabs({ locales, selectedLocale, disabled, onSwitch }: LanguageTabsProps) {
  const texts = useTexts();
  const languages = languageOptions(locales);
  const strip = useStrip(selectedLocale, locales.length);
  const isRtl = isInterfaceRtl();

  /** A file on its way belongs to the text that shows: it would be lost. */
  const show = (locale: string) => {
    if (!disabled) onSwitch(locale);
  };
  /** The key that has just been released moves to the neighbour. */
  const move = ({ key }: KeyboardEvent) => {
    // Keys other than the two arrows give undefined here, so nothing moves.
    const step = { ArrowRight: 1, ArrowLeft: -1 }[key];
    // Gives -1 when the selected language is not among the tabs. Without the check below,
    // ArrowRight would then turn -1 into 0 and open the first tab.
    const position = languages.findIndex(({ locale }) => locale === selectedLocale);
    // The step counts along the list, not across the screen, so it is turned round from right to
    // left: with the second of three tabs selected, ArrowRight leads to index 2 in a left-to-right
    // interface and to index 0 in the other. Past either end the index finds nothing, so the
    // choice does not wrap around.
    const next = step && position >= 0 && languages[position + (isRtl ? -step : step)];
    if (next) show(next.locale);
  };
  const scrollButton = (side: 'previous' | 'next', press: () => void) => (
    <IconGhostButton
      type="button"
      variant="secondary"
      className={`tab-scroll-button ${side}`}
      title={texts.get(`editor.language.chooser.${side}`)}
      icon={(side === 'next') === isRtl ? <ChevronLeftIcon /> : <ChevronRightIcon />}
      onClick={() => !disabled && press()}
    />
  );
  return (
    <div className="tab-strip" ref={strip.row}>
      {!App.isMobile && !strip.edges.isFirstInView && scrollButton('previous', strip.goBack)}
      <div
        ref={strip.list}
        className={`${NAME}-visible-area-tab-list`}
        data-testid={`${NAME}-tablist`}
        role="tablist"
        style={{ [isRtl ? 'right' : 'left']: -strip.offset }}
      >
        {languages.map(({ locale, label, key }) => {
          const isSelected = locale === selectedLocale;
          return (
            <button
              key={locale}
              type="button"
              role="tab"
              className={cx(`${NAME}-visible-area-tab`, isSelected && 'selected')}
              data-testid={`${NAME}-tab-${locale}`}
              aria-selected={isSelected}
              tabIndex={isSelected ? 0 : -1}
              aria-disabled={disabled || undefined}
              onClick={() => show(locale)}
              onKeyUp={move}
            >
              {markedLabel(label, locale)}&nbsp;<span className="key">{key.toUpperCase()}</span>
            </button>
          );
        })}
      </div>
      {!App.isMobile && !strip.edges.isLastInView && scrollButton('next', strip.goOn)}
    </div>
  );
}

/** How far the tabs have slid, and what of them shows. */
function useStrip(selectedLocale: string, count: number) {
  // The row is the window that stays in place; the list inside it is what slides.
  const row = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const [offset, setOffset] = useState(0);
  // Both true at first, so no scroll button appears before the first measuring.
  const [edges, setEdges] = useState({ isFirstInView: true, isLastInView: true });
  const windowWidth = useWindowWidth();
  // Reads the widths from the page at each call, since they change with the languages and the
  // window. Both are 0 while nothing is mounted.
  const measure = () => ({ visible: row.current?.clientWidth ?? 0, list: list.current?.scrollWidth ?? 0 });
  // Slides the strip so that the selected tab shows. The tab is found by its aria-selected
  // attribute, so the render that marks it must have reached the page first, which is why this
  // runs in effects.
  const showSelected = () => {
    const tab = list.current?.querySelector<HTMLElement>('[aria-selected="true"]');
    const box = list.current?.getBoundingClientRect();
    if (!tab || !box) return;
    const { left, right, width } = tab.getBoundingClientRect();
    // Tab and list slide together, so the difference of their edges is the tab's place within the
    // list whatever the present offset. From right to left it is counted from the right edge, the
    // side the list is shifted from: a box ending at 500 and a tab ending at 420 give a start of
    // 80.
    const start = isInterfaceRtl() ? box.right - right : left - box.left;
    setOffset(offsetToShow({ start, end: start + width }, measure()));
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: a language has come or gone
  useLayoutEffect(showSelected, [count]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another one is selected
  useLayoutEffect(() => {
    // Whoever presses a tab sees it already.
    if (!FocusMgr.isMouseModeActive()) showSelected();
    // Runs after the first render too, not just after a switch.
    const timer = setTimeout(() => {
      // Somebody may have begun to write meanwhile.
      if (document.activeElement?.matches(WRITING)) return;
      // Looked up only when the time has come, because the buttons may have been rendered again by
      // then.
      const tab = list.current?.querySelector<HTMLElement>('[aria-selected="true"]');
      // Where there are scroll buttons the offset alone moves the strip, and scrolling by the
      // browser would come on top of it. On mobile there are none, so the browser may bring the
      // tab into view.
      tab?.focus({ preventScroll: !App.isMobile });
    }, FOCUS_DELAY);
    // A quick second switch cancels the focus still waiting for the first, so it lands on the last
    // language chosen.
    return () => clearTimeout(timer);
  }, [selectedLocale]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: they decide what shows
  useEffect(() => {
    const widthOf = (tab?: Element | null) => tab?.getBoundingClientRect().width ?? 0;
    // The fallback to an empty object leaves both children undefined without a list, and their
    // widths then count as 0.
    const { firstElementChild: first, lastElementChild: last } = list.current ?? {};
    setEdges(edgesInView(offset, measure(), widthOf(first), widthOf(last)));
  }, [offset, count, windowWidth]);

  return {
    row,
    list,
    offset,
    edges,
    goOn: () => setOffset(offsetAfter(offset, measure())),
    goBack: () => setOffset(offsetBefore(offset)),
  };
}
