/** A request to an endpoint, with the user, the parameters and the body. */
import type { Platform } from '../../src/foundation/server/records';
import { present } from '../present';
import type { DemoState, Person, Session } from '../state';
import { invalidParameter, missingParameter } from './errors';

export type Body = { [name: string]: unknown };

/** The user for whom records are shown. There is no `person` in the public area. */
export interface Reader {
  person?: Person;
}

export class Call {
  constructor(
    readonly state: DemoState,
    readonly request: Request,
    /** The URL without the session suffix. */
    readonly url: URL,
    readonly params: { [name: string]: string },
    readonly reader: Reader,
    readonly session: Session | undefined,
    readonly body: Body,
  ) {}

  param(name: string): string {
    return this.params[name] ?? '';
  }

  query(name: string): string | undefined {
    return this.url.searchParams.get(name) || undefined;
  }

  /** Returns an integer from the query, or undefined if it is missing. */
  number(name: string): number | undefined {
    const text = this.url.searchParams.get(name);
    if (text === null || text === '') return undefined;
    if (!/^\d{1,9}$/.test(text)) throw invalidParameter(name);
    return Number(text);
  }

  get platform(): Platform {
    const platform = this.query('platform');
    return platform === 'ios' || platform === 'android' ? platform : 'web';
  }

  /** Returns a string from the body, or undefined if it is missing. */
  text(name: string): string | undefined {
    const value = this.body[name];
    if (value === undefined || value === null) return undefined;
    if (typeof value !== 'string') throw invalidParameter(name);
    return value;
  }

  required(name: string): string {
    const value = this.text(name)?.trim();
    if (!value) throw missingParameter(name);
    return value;
  }

  texts(name: string): string[] | undefined {
    const value = this.body[name];
    if (value === undefined) return undefined;
    if (!Array.isArray(value) || value.some(entry => typeof entry !== 'string')) throw invalidParameter(name);
    return value as string[];
  }
}

/** A request of a signed-in user. */
export class UserCall extends Call {
  declare readonly session: Session;
  get me(): Person {
    return present(this.reader.person);
  }
}
