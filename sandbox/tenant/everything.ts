import { objectId } from '../ids';
import { attachment, film, gallery, widget } from './markup';
import { block, picture } from './pages/text';

/** Structured settings, as the editor stores them; `btoa` is there in browsers, too. */
const data = (value: unknown) => `data:text/plain;base64,${btoa(JSON.stringify(value))}`;

/** Everything that a text can hold, for looking at editors. "{media}" stands for the host of pictures. */
export const everything = [
  '<h1>Wind park</h1><p>The <strong>first</strong> turbine <em>stands</em>, <a href="https://halvern.example/wind" target="_blank" rel="nofollow">see for yourself</a>.</p>',
  `<p>Thank you, ${block('mention-block', { 'user-id': objectId('user', 3), label: '@Ingrid Solberg' }, '@Ingrid Solberg')}! ${block('hashtag-block', { label: 'wind' }, '#wind')}</p>`,
  '<ul><li><span style="color: #e03e2d;">red</span></li><li>plain<ol><li>deeper</li></ol></li></ul>',
  '<blockquote><p>One says</p><blockquote><p>what another said.</p></blockquote></blockquote>',
  '<table><tbody><tr><th>Place</th><th>Turbines</th></tr><tr><td>Malmö</td><td>&nbsp;</td></tr></tbody></table>',
  picture('hills-forest.jpg', 'Hills'),
  gallery('thumbnails', ['team-workshop.jpg', 'team-kassel.jpg', 'plant-store.jpg']),
  film('The film'),
  attachment('wind.pdf', 'All figures'),
  block(
    'static-content-block',
    { 'widget-title': 'Good to know' },
    '<p>Hello {{user.profile.firstName}}.</p>',
  ),
  block(
    'accordion-block',
    {},
    '<div data-panel=""><div data-title="">Why wind?</div><div data-content=""><p>It is there.</p><p>At night, too.</p></div></div>',
  ),
  block('infobox-block', { type: 'idea' }, '<h1>An idea</h1><p>Write it down.</p>'),
  block('button-block', { link: '/pages' }, 'All pages'),
  block('group-subscription-block', { 'group-id': objectId('group', 4), 'join-label': 'Join us' }),
  block('create-post-block', {
    type: 'field',
    text: 'Tell us about it',
    'channel-id': objectId('channel', 1),
  }),
  block('embedded-block', { url: 'https://halvern.example/map', height: '160' }),
  block('halvern-energy', { 'widget-title': 'Energy', plants: data([{ name: 'Kassel', energy: 412 }]) }),
  widget('Infobox', 'Older box', { type: 'info' }),
  '<p>The end.</p>',
].join('');

/** An update keeps its media behind its text. */
export const updateWithStrip = `<p>The first turbine stands.</p><div class="media-box">${[
  '<img height="900" width="1600" title="" src="{media}/image/upload/v1700002000/hills-forest.jpg" data-src="{media}/image/upload/v1700002000/hills-forest.jpg" alt="Hills">',
  '<img height="900" width="1600" title="" src="{media}/image/upload/v1700002000/team-kassel.jpg" data-src="{media}/image/upload/v1700002000/team-kassel.jpg" alt="">',
  film('The film'),
  gallery('thumbnails', ['team-workshop.jpg', 'plant-store.jpg']),
  attachment('wind.pdf', 'All figures').replace(/<\/?p>/g, ''),
].join('')}</div>`;
