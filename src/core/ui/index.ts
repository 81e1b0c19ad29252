import { register } from '../registry';
import * as colours from '../util/colours';
import { strToHash } from '../util/common';
import * as html from '../util/html';
import { emailValidation } from '../util/link-patterns';
import * as contentImages from './content-images';
import * as device from './device';
import * as forms from './forms';
import * as links from './links';
import * as openLink from './open-link';
import * as pageStyles from './page-styles';
import * as people from './people';
import * as pluginAdmin from './plugin-admin';
import * as scroll from './scroll';
import { uiState } from './state';
import * as theme from './theme';
import * as video from './video';

const members = {
  ...colours,
  ...html,
  ...contentImages,
  ...device,
  ...forms,
  ...links,
  ...openLink,
  ...pageStyles,
  ...people,
  ...pluginAdmin,
  ...scroll,
  ...theme,
  ...video,
  emailValidation,
  _getStringToHash: strToHash,
};

declare module '@/core/registry' {
  interface Registered {
    'we.util.ui': typeof uiState & typeof members;
  }
}

/** The older core's interface utilities; newer code imports the functions from their modules. */
register('we.util.ui', Object.assign(uiState, members));
