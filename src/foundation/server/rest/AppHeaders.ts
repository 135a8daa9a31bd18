/** The texts by which the backend recognises this app, its version and what it can do. */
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
