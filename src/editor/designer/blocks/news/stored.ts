/*
 * Copies only the settings of a news block, the same way on reading and writing.
 */
import { registerContainer } from '../../document/convert';
import { copySettings } from './settings';

const copy = ({ settings }: Record<string, unknown>) => ({ settings: copySettings(settings) });

registerContainer('news', { read: copy, write: copy });
