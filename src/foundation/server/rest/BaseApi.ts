/** The base class of the API classes; each of them covers one group of the backend's resources. */
import { ApiClient } from './ApiClient';
import type { ApiCallOptions } from './RequestBuilder';

type Call = Omit<ApiCallOptions, 'method' | 'baseUrl'>;

export class BaseApi {
  private readonly client: ApiClient;

  constructor({ pathPrefix }: { pathPrefix: string }) {
    this.client = new ApiClient({ baseUrl: pathPrefix });
  }

  get<T>(call: Call): Promise<T> {
    return this.client.get(call);
  }
  post<T>(call: Call): Promise<T> {
    return this.client.post(call);
  }
  put<T>(call: Call): Promise<T> {
    return this.client.put(call);
  }
  delete<T>(call: Call): Promise<T> {
    return this.client.delete(call);
  }
}
