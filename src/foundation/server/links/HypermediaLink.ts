/** An action that a record offers. The link defines URL and method of the request; the app never builds these. */
import { Deferred } from '../../app/Deferred';
import type { ApiError } from '../api/ApiError';
import type { ApiCall } from '../api/call';
import type { Link, LinkParameter } from '../records';
import { parseLinkUrl } from './parseLinkUrl';

type ListedParameter = LinkParameter & { id: string };

export interface HypermediaLinkData extends Omit<Link, 'method' | 'parameters'> {
  method?: string;
  /** Some backends write null for none. */
  parameters?: Record<string, LinkParameter> | ListedParameter[] | null;
}

/** A record with links; `sessionID` is sent with every request that they make. */
export interface HypermediaEntity {
  ref?: string;
  links?: object;
  sessionID?: string;
}

export type LinkValues = Record<string, unknown>;

export class HypermediaLink<Data extends HypermediaLinkData = HypermediaLinkData> {
  readonly sessionID?: string;

  constructor(
    readonly entityRef: string | null,
    readonly action: string,
    readonly data: Data,
    readonly entity?: HypermediaEntity | null,
  ) {
    this.sessionID = entity?.sessionID;
  }

  hasParam(name: string): boolean {
    return !!this.data.parameters && Object.hasOwn(this.data.parameters, name);
  }

  /** Null when the link declares no parameters. */
  getEnumsParams(): Record<string, (string | number)[]> | null {
    if (!this.data.parameters) return null;
    const lists = this.declarations().flatMap(([name, { enum: values }]) => (values ? [[name, values]] : []));
    return Object.fromEntries(lists);
  }

  /** Parameters that the caller leaves out are sent with their declared values. */
  perform<T = unknown>(values?: LinkValues | null): ApiCall<T> {
    const params: LinkValues = { ...values };
    for (const [name, { value }] of this.declarations())
      if (!Object.hasOwn(params, name)) params[name] = value;
    if (this.sessionID) params.sessionID = this.sessionID;

    const address = parseLinkUrl(this.data.href);
    if (!address) return new Deferred<T, ApiError>().reject().promise();
    const { scheme, host, path, query } = address;
    const callParams = {
      apiPath: '',
      baseURL: `${scheme}://${host}`,
      type: this.data.method || 'GET',
      contentType: this.data.contentType || 'application/json; charset=UTF-8',
    };
    return we.api.call<T>((path + (query && `?${query}`)).replace(/^\/+/, ''), params, callParams, false);
  }

  performPromise<T = unknown>(values?: LinkValues | null): Promise<T> {
    return new Promise((resolve, reject) => void this.perform<T>(values).done(resolve).fail(reject));
  }

  private declarations(): [name: string, declaration: LinkParameter][] {
    const parameters = this.data.parameters ?? {};
    if (Array.isArray(parameters)) return parameters.map(declaration => [declaration.id, declaration]);
    return Object.entries(parameters);
  }
}
