import { register } from '../registry';
import * as functions from './functions';

const text = { ...functions };

declare module '@/core/registry' {
  interface Registered {
    'we.util.text': typeof text;
  }
}

/** Scripts find them on one object, which they may change; newer code imports the functions from their modules. */
register('we.util.text', text);
