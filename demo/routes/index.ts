/** All endpoints of the demo backend. */
import type { Api } from '../http/api';
import { appConfig } from '../views/branch';
import { chatRoutes } from './chat';
import { commentRoutes } from './comments';
import { editingRoutes } from './editing';
import { externalBlockRoutes } from './externalBlocks';
import { findingRoutes } from './finding';
import { groupRoutes } from './groups';
import { installationRoutes } from './installations';
import { journeyRoutes } from './journeys';
import { mediaRoutes } from './media';
import { menuRoutes } from './menu';
import { microFrontendRoutes } from './microFrontends';
import { pageRoutes } from './pages';
import { pluginRoutes } from './plugins';
import { postRoutes } from './posts';
import { serviceRoutes } from './services';
import { sessionRoutes } from './session';
import { spaceRoutes } from './spaces';
import { statisticsRoutes } from './statistics';
import { userRoutes } from './users';

/**
 * The configuration is built from the state inside the handler, so every request for the JSON file
 * gets the settings as they are at that moment.
 */
const fileRoutes = (api: Api) => {
  api.open('GET', '/src/app.json', ({ state }) => appConfig(state));
};

/**
 * Each entry is a function that takes the `Api` and registers its own endpoints on it, so a new
 * group of endpoints takes effect through an entry here or through a call from one of these
 * functions. An entry returns nothing and has no other way to hand over its routes.
 */
export const ROUTES: ((api: Api) => void)[] = [
  fileRoutes,
  sessionRoutes,
  pageRoutes,
  menuRoutes,
  microFrontendRoutes,
  postRoutes,
  editingRoutes,
  journeyRoutes,
  commentRoutes,
  mediaRoutes,
  userRoutes,
  installationRoutes,
  groupRoutes,
  spaceRoutes,
  chatRoutes,
  externalBlockRoutes,
  pluginRoutes,
  findingRoutes,
  serviceRoutes,
  statisticsRoutes,
];
