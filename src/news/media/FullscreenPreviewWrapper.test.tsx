/*
 * Presses pictures inside a rendered FullscreenPreviewWrapper and reads from a spy on the native
 * bridge which list the viewer would get. The spy serves the whole file and is emptied before each
 * test, so that a press without effect reads as undefined. A table covers clicks on different
 * targets, and the last test the keyboard and tracking.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AnalyticsMgr } from '@/core/tracking';
import { bridge } from '@/native/bridge';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigablePage } from '@/navigation/types';
import { FullscreenPreviewWrapper } from './FullscreenPreviewWrapper';

const openGallery = vi.spyOn(bridge, 'openGallery').mockResolvedValue();

beforeEach(() => {
  openGallery.mockClear();
});

/**
 * The size has to be given: these addresses load no picture, and the wrapper lists nothing whose
 * width or height comes to 0.
 */
const picture = (name: string) => <img src={`#${name}`} width="20" height="10" alt={name} />;

/** What the viewer was opened with: the pictures, and the one in front. */
function opened(): string | undefined {
  // Without a call lastCall is undefined, and the empty fallback keeps the destructuring from
  // throwing.
  const [images = [], index] = openGallery.mock.lastCall ?? [];
  return openGallery.mock.lastCall && `${images.map(({ src }) => src.slice(1)).join(' ')} at ${index}`;
}

test.each([
  ['second', 'first second third at 1'],
  ['third', 'first second third at 2'],
  ['linked', undefined],
  ['avatar', undefined],
  ['ground', 'first second third at 0'],
  ['inner', 'inner at 0'],
])('a press on %s', async (name, expected) => {
  // The outer list leaves out the picture of the inner wrapper, which opens in a list of its own.
  const page = await render(
    <FullscreenPreviewWrapper>
      <div>
        <i className="blurry" title="ground">
          ground
        </i>
        {picture('first')}
      </div>
      {picture('second')}
      <a href="#elsewhere">{picture('linked')}</a>
      <img className="user-pic" src="#avatar" width="20" height="10" alt="avatar" />
      <FullscreenPreviewWrapper>{picture('inner')}</FullscreenPreviewWrapper>
      {/* The renderer may name a larger rendition without its size. */}
      <img src="#third" data-preview-src="#large" width="20" height="10" alt="third" />
    </FullscreenPreviewWrapper>,
  );
  (name === 'ground' ? page.getByTitle(name) : page.getByAltText(name))
    .element()
    .dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }));
  expect(opened()).toBe(expected);
});

test('Enter opens a picture as well; content pages count it', async () => {
  const track = vi.spyOn(AnalyticsMgr, 'trackActivity').mockReturnValue();
  // Pictures are counted only while the current page has the id staticPage, so the test has to
  // supply one.
  vi.spyOn(NavigationMgr, 'getPage').mockReturnValue({ id: 'staticPage', url: '/start' } as NavigablePage);
  const page = await render(<FullscreenPreviewWrapper>{picture('first')}</FullscreenPreviewWrapper>);
  const press = (key: string) =>
    page
      .getByAltText('first')
      .element()
      .dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  // Another key goes first, so the single tracked call below must come from Enter.
  press('a');
  expect(opened()).toBeUndefined();
  press('Enter');
  expect(opened()).toBe('first at 0');
  expect(track).toHaveBeenCalledExactlyOnceWith('PageClick', {
    path: '/start',
    targetType: 'image',
    targetTitle: 'first',
    targetURL: '#first',
  });
});
