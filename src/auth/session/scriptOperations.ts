import { AuthMgr } from './AuthMgr';
import * as appLinks from './appLinks';

/** Scripts find these on `we.authMgr` as well. */
Object.assign(AuthMgr, appLinks);
