/*
 * Mounts the rich text editor once for each content mode and shows what it yields. Rows appear
 * only after the shared session has started. Each row hands its sample text to an imperative
 * `RichTextField`, whose changes come back through `onValueChange` into React state; that state
 * feeds both the raw markup and the readers' view.
 */
import { objectId } from '@sandbox/ids';
import { everything, updateWithStrip } from '@sandbox/tenant/everything';
import { olderWidgetsPage } from '@sandbox/tenant/pages/olderWidgets';
import { useEffect, useRef, useState } from 'react';
import { HypermediaLink } from '@/api/links';
import { ContentMode } from '@/editor/richtext/ContentMode';
import { RichTextField } from '@/editor/richtext/RichTextField';
import { RichText as ReadableText } from '@/news/richtext';
import { Row } from '../Row';
import { startSession } from '../session';

/**
 * Fills the placeholders of the sample texts: `{media}` becomes the media path on the page's own
 * origin, `{page:news}` an address ending in `news`. A page name may hold only letters, digits and
 * underscores, so `{page:a-b}` stays as it is.
 */
const withHost = (html: string) =>
  html
    .replaceAll('{media}', `${location.origin}/api/media/halvern`)
    .replace(/\{page:(\w+)\}/g, 'https://a.example/$1');
const SHORT = '<h1>Wind park</h1><p>The <strong>first</strong> turbine stands.</p>';

/** Finds colleagues to mention. */
const ACCESSOR = new HypermediaLink(undefined, 'accessors', {
  href: `${location.origin}/api/articles/${objectId('post', 1)}/accessors`,
});

/** The longer texts show where all that is in them has a place. */
const TEXTS: Partial<Record<ContentMode, string>> = {
  [ContentMode.StaticPage]: withHost(everything),
  [ContentMode.JourneyPost]: withHost(olderWidgetsPage.contents.en_US ?? ''),
  [ContentMode.UpdatePost]: withHost(updateWithStrip),
  [ContentMode.Comment]: '<p>Well done!</p>',
};

/** A field in each mode, with the text as it is stored and as readers see it. `?mode=` shows one alone. */
export function RichText() {
  const [isReady, setReady] = useState(false);
  // `void` drops the promise, because React takes whatever an effect returns for its cleanup.
  useEffect(() => void startSession().then(() => setReady(true)), []);
  if (!isReady) return null;
  const only = new URLSearchParams(location.search).get('mode');
  const modes = Object.values(ContentMode).filter((mode) => !only || mode === only);
  return modes.map((mode) => (
    <Row key={mode} title={mode}>
      <Field contentMode={mode} />
    </Row>
  ));
}

function Field({ contentMode }: { contentMode: ContentMode }) {
  const place = useRef<HTMLDivElement>(null);
  const [stored, setStored] = useState(TEXTS[contentMode] ?? SHORT);
  // The readers' view is mounted only while the details are open.
  const [isShown, setShown] = useState(false);
  // Depends on the mode alone. Each change sets `stored` and renders again; were that a
  // dependency, the field would be rebuilt with its starting text at every change.
  useEffect(() => {
    if (!place.current) return;
    const field = new RichTextField({
      contents: { en_US: TEXTS[contentMode] ?? SHORT },
      contentMode,
      accessor: ACCESSOR,
      contentMetadata: { postId: objectId('post', 1) },
      minHeight: 150,
      autoFocus: false,
      mediaBox: contentMode === ContentMode.UpdatePost,
      onValueChange: setStored,
    });
    field.render(place.current);
    field.switchLanguage('en_US', true);
    return () => field.dispose();
  }, [contentMode]);
  return (
    <div style={{ width: '100%', minWidth: 0 }}>
      <div ref={place} />
      <details onToggle={({ currentTarget }) => setShown(currentTarget.open)}>
        <summary>As it is stored and read</summary>
        <pre style={{ whiteSpace: 'pre-wrap', overflowWrap: 'anywhere' }}>{stored}</pre>
        {isShown && <ReadableText content={stored} />}
      </details>
    </div>
  );
}
