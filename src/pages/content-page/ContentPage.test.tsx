/*
 * Tests the page from the outside, in a real browser: menu entry, installation and page record are
 * answered by a replaced fetch, and the checks look at visible texts, computed styles and the
 * marks on the wrapper. A small host supplies the route and a ref through which a test can refresh
 * the page as the surroundings would. Answers may be changed between steps, which is how failures
 * and recoveries are played. The query cache, the recorded requests and the rendered page are
 * reset after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { cleanup, render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { json } from '@/api/test-surroundings';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { uiState } from '@/core/ui/state';
import { AppProviders } from '@/design/shared/AppProviders';
import { PageContext, type Refreshable, usePageContext } from '@/navigation/pages/PageContext';
import { RouteParameters } from '@/navigation/pages/PageHostRouter';
import { RichText } from '@/news/richtext';
import { ContentPage } from './ContentPage';
import { markWrapper, toneOf } from './wrapperMarks';

Object.assign(we, { getHomeLink: () => '/home' });
vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(true);

const NODE = { id: 'm', installationID: 'i', pluginID: 'page', config: {} };
const contents = (content: string) => ({ en_US: { content } });

/** What the platform answers by path; a status in place of a record is a failure. */
let answers: Record<string, object | number>;
/**
 * Paths without an entry answer 404, so a test has to list just what should succeed. A number
 * becomes the status of a failure, an object the body of a success. The answer is looked up at the
 * time of the request, so later changes to the record take effect on the next one.
 */
const asked = vi.spyOn(window, 'fetch').mockImplementation(async (input) => {
  const { pathname } = new URL(input instanceof Request ? input.url : String(input), location.origin);
  const answer = answers[pathname] ?? 404;
  return typeof answer === 'number' ? json({ type: 'Exception' }, answer) : json(answer);
});

// The page is taken down before the cache is emptied, so no mounted component is left watching
// queries that vanish. Clearing the mock forgets its calls but keeps its implementation.
afterEach(async () => {
  await cleanup();
  appQueryClient.clear();
  asked.mockClear();
});

/**
 * Filled by the page once it is mounted; it stands at module level so that tests can reach it.
 */
const refreshRef: { current: Refreshable | null } = { current: null };

/**
 * Keeps the rest of the surrounding context and replaces the ref alone. The route id "m" matches
 * the menu entry that is answered.
 */
function Host() {
  return (
    <PageContext value={{ ...usePageContext(), refreshRef }}>
      <RouteParameters value={{ id: 'm' }}>
        <ContentPage />
      </RouteParameters>
    </PageContext>
  );
}

/**
 * Sets the answers before rendering, since the first request goes out with the first render.
 * Without a second argument the installation holds "A text", which is what a page that is not
 * designed shows.
 */
const open = (
  page: object | number,
  installation: object | number = { id: 'i', contents: contents('A text') },
) => {
  answers = { '/api/menu/m': NODE, '/api/installations/i': installation, '/api/pages/i': page };
  return render(
    <AppProviders>
      <Host />
    </AppProviders>,
  );
};

// The first one here: later the code of widgets has come, and their styles with it.
test.each([
  ['a widget', true, 'data-widget-src="internal://corvantel.content.widgets.UserAbsence"'],
  [
    'what may be meant for others',
    false,
    'data-widget-src="x.UserTasks" data-widget-visible-onlyif-groups="g"',
  ],
  ['what floats over the page', false, 'data-widget-src="x.CreatePost"'],
])('from the first line of the text on a grey box stands for %s: %s', async (_name, isAnnounced, written) => {
  const { container } = await render(<RichText content={`<div ${written}></div>`} skipPostprocessing />);
  const widget = container.querySelector('[data-widget-src]') as HTMLElement;
  const { content, visibility } = getComputedStyle(widget, '::before');
  // Content other than "none" means that the style sheet draws a box before the element; it must
  // be visible as well, because a hidden one would still take up room. The height shows that space
  // is kept for the widget.
  const hasBox = content !== 'none' && visibility === 'visible';
  expect(hasBox && widget.offsetHeight > 100).toBe(isAnnounced);
});

test('a page stays while it cannot be loaded again, and no record is asked for without its id', async () => {
  const page = await open({ contentType: 'PAGE' });
  await expect.element(page.getByText('A text')).toBeVisible();
  // The menu entry comes first in the chain, so its failure affects the whole reload. The old text
  // has to survive that.
  answers['/api/menu/m'] = 500;
  await refreshRef.current?.refresh();
  await expect.element(page.getByText('A text')).toBeVisible();
  answers['/api/menu/m'] = NODE;
  answers['/api/installations/i'] = { id: 'i', contents: contents('Another text') };
  await refreshRef.current?.refresh();
  await expect.element(page.getByText('Another text')).toBeVisible();
  // The mock may have been given a Request or a plain address, so both are read. As a set,
  // repeated requests from the refreshes count once. A request sent too early, with an empty id,
  // would show up as a further path.
  const paths = new Set(asked.mock.calls.map(([input]) => new URL((input as Request).url ?? input).pathname));
  // The text itself asks once for the widgets of the tenant, sooner or later.
  paths.delete('/api/widgets');
  expect(paths).toEqual(new Set(['/api/menu/m', '/api/installations/i', '/api/pages/i']));
});

test.each<[string, page: object | number, installation: object | number | undefined, text: string]>([
  ['whose record fails', 500, undefined, 'feed.error'],
  ['whose installation fails', {}, 404, 'notfound.content'],
  [
    'with records of the designer in place of HTML',
    { contentType: 'CONTENT_DOCUMENT', contents: contents('{"blocks":[]}') },
    undefined,
    'notfound.content',
  ],
])('a page %s says so, and comes when it is asked for again', async (_name, page, installation, text) => {
  // Where the table says undefined, the default installation of the helper applies, so in those
  // rows the fault lies with the page record alone.
  const screen = await open(page, installation);
  await expect.element(screen.getByText(text, { exact: true })).toBeVisible();
  // Both records are mended before the button is pressed. The page record is empty and thus not of
  // the designer's type, so the text now comes from the installation.
  answers['/api/installations/i'] = { id: 'i', contents: contents('A text') };
  answers['/api/pages/i'] = {};
  await screen.getByRole('button', { name: 'feed.error.reload' }).click();
  await expect.element(screen.getByText('A text')).toBeVisible();
});

test('a designed page colours the breadcrumbs while it is there', async () => {
  const html = '<div class="kx-designer-content"><p style="background:#123">A drawing</p></div>';
  const page = await open({ contentType: 'CONTENT_DOCUMENT', contents: contents(html) });
  await expect.element(page.getByText('A drawing')).toBeVisible();
  const { classList, style } = uiState.wrapperEl;
  // The marks may come some time after the text is visible, hence the waiting. The colour #123 is
  // short for #112233, which is 17, 34 and 51 in decimal; on so dark a ground the breadcrumbs are
  // light.
  await vi.waitFor(() =>
    expect([...classList]).toEqual(['is-content-document-page', 'has-light-breadcrumbs']),
  );
  expect(style.getPropertyValue('--breadcrumbs-background')).toBe('rgb(17, 34, 51)');
  await page.unmount();
  // No waiting here: the marks have to be gone as soon as the page is unmounted.
  expect([classList.length, style.length]).toEqual([0, 0]);
});

test('a designed page that comes back is drawn apart, before the last one ends, and keeps its marks', async () => {
  const draw = (background: string) => {
    const top = document.createElement('p');
    Object.assign(top.style, { background, height: '9px' });
    return top;
  };
  const [white, blue] = [draw('white'), draw('navy')];
  document.body.append(white);
  // Both runs overlap on purpose. The second page is marked while it is not yet in the document,
  // then the first one ends. Its cleanup must leave alone what belongs to the second, whose navy
  // appears once it is attached.
  const endOfWhite = markWrapper(white);
  const endOfBlue = markWrapper(blue);
  endOfWhite();
  white.replaceWith(blue);
  const { classList, style } = uiState.wrapperEl;
  await vi.waitFor(() => expect(style.getPropertyValue('--breadcrumbs-background')).toBe('rgb(0, 0, 128)'));
  expect([...classList]).toEqual(['is-content-document-page', 'has-light-breadcrumbs']);
  endOfBlue();
  blue.remove();
  expect([classList.length, style.length]).toEqual([0, 0]);
});

test('a page without a text says so', async () => {
  // A paragraph with nothing but a line break counts as no text.
  const page = await open({ contentType: 'PAGE' }, { id: 'i', contents: contents('<p><br></p>') });
  await expect.element(page.getByText('page.empty')).toBeVisible();
});

test.each([
  ['en_US', 'rtl', 'ltr'],
  ['ar_SA', 'ltr', 'rtl'],
])('a page in %s runs its own way in an interface that runs %s', async (locale, interfaceDirection, own) => {
  // Flags and the direction of the body outlive a test and are not covered by the common cleanup,
  // so they are set back at the end. In each row the interface runs against the language of the
  // page, so a direction that was merely inherited would fail.
  FlagMgr.setDeployedFlags(['right_to_left']);
  document.body.dir = interfaceDirection;
  const page = await open({
    contentType: 'CONTENT_DOCUMENT',
    contents: { [locale]: { content: '<p>A text</p>' } },
  });
  expect(getComputedStyle(await page.getByText('A text').findElement()).direction).toBe(own);
  document.body.dir = '';
  FlagMgr.setDeployedFlags([]);
});

// The colour is that of the ground, the expected tone that of the text on it. Full transparency is
// not taken for black: with the same three zeros, alpha 0 gives dark text and an opaque black
// light text.
test.each([
  ['rgba(0, 0, 0, 0)', 'dark'],
  ['rgb(0, 0, 0)', 'light'],
  ['rgb(255, 255, 255)', 'dark'],
  ['', 'light'],
])('text on %s is %s', (colour, tone) => {
  expect(toneOf(colour)).toBe(tone);
});
