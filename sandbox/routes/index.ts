import { control } from './control';
import { media } from './media';
import { menu } from './menu';
import { news } from './news';
import { session } from './session';
import { statics } from './statics';
import { tracking } from './tracking';
import { users } from './users';

/** One router an area; the first that knows a path answers. */
export const routes = [control, statics, session, users, news, menu, tracking, media];
