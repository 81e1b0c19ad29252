/**
 * How each block is stored and read. A block whose conversion is not loaded would vanish from the text: every designer
 * has them all, whatever its extensions.
 */
import './conversions';
import './media/stored';
import './news/stored';
