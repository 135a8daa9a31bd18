/** The parts of the app that a branch has replaced by micro-frontends, by name: "chat" stands for the chat. */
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
  /** Asked for once. Without a response the app's own parts stand. */
  load(): Promise<MicroFrontends> {
    loading ??= new MicroFrontendApi()
      .getAll()
      .catch(() => null)
      .then(registry => (known = registry ?? {}));
    return loading;
  },

  /** Nothing before it is loaded. */
  get(): MicroFrontends | undefined {
    return known;
  },
};
