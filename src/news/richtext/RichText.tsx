import { type Ref, useContext, useEffect, useImperativeHandle, useMemo, useRef } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useObservableStore } from '@/core/adapters';
import { FocusMgr } from '@/core/focus';
import { fetchUntilThere } from '@/core/on-demand';
import { sanitizationRulesStore } from '@/core/util/html';
import { useLatest } from '@/design/shared/hooks';
import { cx } from '@/design/system';
// Defines the blocks: until then a text would show what some of them hide.
import '@/pages/blocks/registry';
import { TrackingContext } from '../TrackingContext';
import type { Enricher } from './Enricher';
import { followContentLink } from './links';
import { prepare } from './prepare';
import { prepareShownText } from './shownText';
import { StyledRichText } from './styles';

interface RichTextHandle {
  refreshWidgets(): void;
}

interface RichTextProps {
  /** HTML that editors wrote. */
  content: string;
  contentType?: string;
  classes?: string;
  /** Where nothing around the text tells its direction. */
  dir?: 'ltr' | 'rtl' | 'auto';
  /** Called each time a text has got its galleries, widgets and players. */
  onAfterRender?: () => void;
  /** Leaves galleries, widgets, films and attachments as they are. */
  skipPostprocessing?: boolean;
  /** Long galleries show their first pictures only, unless this is off. */
  collapseGalleries?: boolean;
  /** Stands for the text in the native podcast player. */
  imageUrl?: string;
  ref?: Ref<RichTextHandle>;
}

/** The text of a post or a page, with all that editors put into it. */
export function RichText(props: RichTextProps) {
  const { content, contentType } = props;
  const [rules] = useObservableStore(sanitizationRulesStore);
  // biome-ignore lint/correctness/useExhaustiveDependencies: new rules may let more of the text through
  const html = useMemo(() => prepare(content, contentType), [content, contentType, rules]);
  // Widgets are meant for groups: for a person in others, all of them begin anew.
  return html ? <LiveText key={AuthMgr.getGroupIDsKey()} {...props} html={html} /> : null;
}

function LiveText({ html, ref, ...props }: RichTextProps & { html: string }) {
  const { classes, dir, onAfterRender, skipPostprocessing, collapseGalleries, imageUrl } = props;
  const section = useRef<HTMLElement>(null);
  const origin = useContext(TrackingContext);
  const afterRender = useLatest(onAfterRender);
  const enricher = useRef<Promise<Enricher>>(null);
  useImperativeHandle(ref, () => ({
    refreshWidgets: () => void enricher.current?.then((current) => current.refreshWidgets()),
  }));
  useEffect(
    () => () => {
      void enricher.current?.then((current) => current.dispose());
      enricher.current = null;
    },
    [],
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: another text is another section to work on
  useEffect(() => {
    const element = section.current;
    if (!element) return;
    prepareShownText(element);
    const onDone = () => {
      FocusMgr.restoreFocusElement(element);
      afterRender.current?.();
    };
    if (skipPostprocessing) {
      onDone();
      return;
    }
    let isOver = false;
    let end = () => {};
    // Feeds show texts without any of this, and shall not wait for its code.
    enricher.current ??= loadEnricher();
    void enricher.current.then((current) => {
      if (!isOver) end = current.start(element, { collapseGalleries, imageUrl, onDone });
    });
    return () => {
      isOver = true;
      end();
    };
  }, [html, skipPostprocessing, collapseGalleries, imageUrl, afterRender]);

  return (
    <StyledRichText
      ref={section}
      className={cx('rich-text', classes)}
      dir={dir}
      onClick={(event) => followContentLink(event, origin)}
      onKeyDown={(event) => followContentLink(event, origin)}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: sanitized while it was prepared
      dangerouslySetInnerHTML={{ __html: html }}
    />
  );
}

/** Pages ask for it while their text is on its way: galleries that come later would move the text. */
export const fetchEnricher = () => import('./Enricher');

let arriving: ReturnType<typeof fetchEnricher> | undefined;

/** The text can be read without it. On a bad line all texts, however many come and go, wait for one answer. */
async function loadEnricher(): Promise<Enricher> {
  arriving ??= fetchUntilThere(fetchEnricher);
  const module = await arriving;
  return new module.Enricher();
}
