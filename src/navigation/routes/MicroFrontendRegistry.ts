/** The parts of the app that a branch has replaced with micro-frontends, by name, such as "chat". */
import type { MicroFrontends } from '~/foundation/server/records';
import { BaseApi } from '~/foundation/server/rest/BaseApi';

class MicroFrontendApi extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api/microfrontends' });
  }

  getAll = () => this.get<MicroFrontends>({});
}

let loading: Promise<MicroFrontends> | undefined;
let known: MicroFrontends | undefined;

export const MicroFrontendRegistry = {
  /** Loads the registry once. If the request fails, the app's own parts are used. */
  load(): Promise<MicroFrontends> {
    loading ??= new MicroFrontendApi()
      .getAll()
      .catch(() => null)
      .then(registry => (known = registry ?? {}));
    return loading;
  },

  /** Undefined until `load` has finished. */
  get(): MicroFrontends | undefined {
    return known;
  },
};
