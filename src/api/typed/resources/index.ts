import { EmailService } from '../email-service';
import { chunkedMedia, media, medialibrary } from '../media';
import { account } from './account';
import { analytics, communityManagement, emailPerformance, sentiment } from './analytics';
import { administration } from './branch';
import { integrations, mergeDev } from './integrations';
import { news } from './news';
import { pages } from './pages';
import { branchGroups, people } from './people';
import { workflow } from './workflow';

/** The tree of the typed client. Scripts of tenants reach it, too, so the names stay. */
export const resources = {
  ...account,
  ...administration,
  ...news,
  ...pages,
  ...people,
  ...workflow,
  analytics,
  branchGroups,
  chunkedMedia,
  communityManagement,
  email: () => new EmailService(),
  emailPerformance,
  integrations,
  media,
  medialibrary,
  mergeDev,
  sentiment,
};
