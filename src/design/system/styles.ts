import { firstStyles } from './firstStyles';
import { moreStyles } from './moreStyles';

/** The look of every "ds-" class as plain text, for the editor's frame. */
export const designSystemStyles = `${firstStyles}\n${moreStyles}`;
