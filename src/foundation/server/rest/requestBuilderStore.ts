/** The app-wide request builder, shared by all bundles of the page. The session manager installs the real one. */
import { AdapterStore, adapterStore } from '../../app/adapterStore';
import { RequestBuilder } from './RequestBuilder';

const requestBuilderStore = adapterStore<RequestBuilder>(
  'trovaneApiRequestBuilder',
  () => new AdapterStore(new RequestBuilder({ baseUrl: 'http://localhost' })),
);

export const getRequestBuilder = (): RequestBuilder => requestBuilderStore.get();
export const setRequestBuilder = (builder: RequestBuilder) => requestBuilderStore.set(builder);
