/** The parts of the app that a branch has replaced with micro-frontends, by name, such as "chat". */
import type { MicroFrontends } from '~/foundation/server/records';
import { BaseApi } from '~/foundation/server/rest/BaseApi';

let loading: Promise<MicroFrontends> | undefined;
let known: MicroFrontends | undefined;

export const MicroFrontendRegistry = {
  /** Loads the registry once. If the request fails, the app's own parts are used, and the next call tries again. */
  load(): Promise<MicroFrontends> {
    loading ??= new BaseApi({ pathPrefix: '/api/microfrontends' }).get<MicroFrontends>({}).then(
      registry => (known = registry ?? {}),
      () => {
        loading = undefined;
        return {};
      },
    );
    return loading;
  },

  /** Undefined until `load` has succeeded. */
  get(): MicroFrontends | undefined {
    return known;
  },
};
