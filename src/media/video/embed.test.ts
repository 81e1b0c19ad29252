/*
 * Checks which replies count as a playable film, what `embed` takes over from them, and how
 * `getVideoHtml` writes the result as markup. The tests compare finished markup or parsed
 * elements, so a change in how players are stored shows up here.
 */
import { expect, test } from 'vitest';
import { type EmbedReply, embed } from './embed';
import { getVideoHtml } from './videoElement';

const film = { type: 'video', html: '<div><iframe src="//films.example/1"></iframe></div>' };

// The ending is whatever follows the last dot: clip.MP4 gives mp4 and gets a player, while
// clip.mp4?x=1 gives mp4?x=1 and is refused.
test.each<[string, EmbedReply, string | undefined]>([
  [
    'https://films.example/1',
    film,
    '<div><iframe src="https://films.example/1" class="video"></iframe></div>',
  ],
  [
    'https://a.example/clip.MP4',
    { type: 'link' },
    '<video class="video" controls="" src="https://a.example/clip.MP4"></video>',
  ],
  ['https://a.example/clip.mp4?x=1', { type: 'link' }, undefined],
  ['https://a.example/page', { type: 'rich', html: '<p>Hi</p>' }, undefined],
])('%s', (url, reply, player) => expect(embed({ url }, reply)?.reply.html).toBe(player));

test('the picture that the editor chose stays, and texts arrive as text', () => {
  const reply = {
    ...film,
    thumbnail_url: 'theirs.jpg',
    thumbnail_width: 640,
    title: 'Wind &amp; <b>waves</b>',
  };
  expect(embed({ url: 'a' }, reply)?.video).toMatchObject({
    thumbnail: { url: 'theirs.jpg', width: 640 },
    title: 'Wind & waves',
  });
  // The film's own picture is spread over the one from the reply, so its address wins.
  expect(embed({ url: 'a', thumbnail: { url: 'mine.jpg' } }, reply)?.video.thumbnail?.url).toBe('mine.jpg');
});

test('nothing in a title or an address leaves its attribute', () => {
  const thumbnail = { url: `a.jpg'); position: fixed; background: url('b` };
  const box = document.createElement('div');
  box.innerHTML = getVideoHtml({ url: 'a.mp4', title: 'A "b"', thumbnail }, { provider_name: 'Vimeo' });
  const element = box.firstElementChild as HTMLElement;
  expect(element.className).toBe('mceNonEditable video vimeo');
  expect(element.title).toBe('A "b"');
  // The film has no size here, so this is the height it falls back to.
  expect(element.style.height).toBe('270px');
  // Had the quote in the picture's address ended the url, position would read fixed.
  expect(element.style.position).toBe('');
  expect(element.style.backgroundImage).toContain('a.jpg%27)');
});
