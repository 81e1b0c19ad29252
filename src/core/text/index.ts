import { register } from '../registry';
import * as bytes from '../util/bytes';
import * as addresses from './addresses';
import * as dates from './dates';
import * as htmlText from './html-text';
import * as mediaBox from './media-box';

const text = { ...htmlText, ...addresses, ...dates, ...mediaBox, ...bytes };

declare module '@/core/registry' {
  interface Registered {
    'we.util.text': typeof text;
  }
}

/** The older core's text utilities; newer code imports the functions from their modules. */
register('we.util.text', text);
