/** The request headers by which the backend identifies this app, its version and its features. */
import { App } from '../../app/App';
import { describeApp, features } from './appIdentity';

export const AppHeaders = {
  get trovaneApp(): string {
    return describeApp(App.branchSlug, App.distConfig.type);
  },
  get xTrovaneAppVersion(): string {
    return we.version;
  },
  xTrovaneFeatures: features,
};
