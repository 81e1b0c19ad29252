import { accessors } from './accessors';
import { account } from './account';
import { answers } from './answers';
import { articles } from './articles';
import { bookmarks } from './bookmarks';
import { chat } from './chat';
import { club } from './club';
import { comments } from './comments';
import { control } from './control';
import { conversations } from './conversations';
import { devices } from './devices';
import { directory } from './directory';
import { groups } from './groups';
import { hashtags } from './hashtags';
import { hr } from './hr';
import { integrations } from './integrations';
import { journeys } from './journeys';
import { library } from './library';
import { media } from './media';
import { menu } from './menu';
import { news } from './news';
import { notifications } from './notifications';
import { outside } from './outside';
import { pages } from './pages';
import { plugins } from './plugins';
import { profiles } from './profiles';
import { questions } from './questions';
import { reactions } from './reactions';
import { reviews } from './reviews';
import { search } from './search';
import { serviceDesk } from './service-desk';
import { session } from './session';
import { shortcuts } from './shortcuts';
import { shorts } from './shorts';
import { signin } from './signin';
import { statics } from './statics';
import { statistics } from './statistics';
import { theming } from './theming';
import { tickets } from './tickets';
import { tracking } from './tracking';
import { uploads } from './uploads';
import { users } from './users';
import { webPart } from './web-part';
import { widgetForms } from './widget-forms';
import { writing } from './writing';

/** One router an area; the first that knows a path answers. */
export const routes = [
  control,
  questions,
  uploads,
  statics,
  session,
  signin,
  account,
  directory,
  profiles,
  users,
  groups,
  accessors,
  shorts,
  reviews,
  statistics,
  articles,
  answers,
  conversations,
  search,
  widgetForms,
  news,
  reactions,
  bookmarks,
  comments,
  notifications,
  hashtags,
  shortcuts,
  menu,
  pages,
  plugins,
  chat,
  club,
  integrations,
  serviceDesk,
  theming,
  tracking,
  library,
  media,
  journeys,
  devices,
  outside,
  hr,
  writing,
  tickets,
  webPart,
];
