/** The older core's text utilities. */
export * from '../util/bytes';
export * from './addresses';
export * from './dates';
export * from './html-text';
export * from './media-box';
export * from './script-text';
export { parseURLs } from './written-addresses';
