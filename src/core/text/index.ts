import { register } from '../registry';
import * as functions from './functions';

const text = { ...functions };

/** Scripts find them on one object, which they may change; newer code imports the functions from their modules. */
register('we.util.text', text);
