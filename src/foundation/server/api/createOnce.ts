/**
 * Sends a request that creates a record. If the response is lost, the backend may have created the record all the same,
 * and another request would create a second one. So the newest records are searched for it: at once, and again before
 * the user's next attempt.
 */
import type { Id, Timestamp } from '../records';
import { toErrorRecord } from '../rest/errorRecord';
import { type ApiError, ClientErrorType } from './ApiError';

interface Creation<Created, Call> {
  /** Must be the same for another attempt with the same content. */
  key: string;
  send(): Call;
  getNewest(): PromiseLike<{ data?: Created[] } | null>;
  /** Whether this user could have created the record with this request. */
  matches(record: Created): boolean;
  getTime(record: Created): Timestamp | undefined;
  /** When the newest record that is already shown was created. Without it, the device's clock decides. */
  since?: number;
}

/** In ms. How far the clocks of device and backend may differ. */
const CLOCK_TOLERANCE = 30_000;
const lostTypes: string[] = [ClientErrorType.badConnection, ClientErrorType.serverDown];
const isLost = (error: ApiError | Error) =>
  lostTypes.includes(error instanceof Error ? toErrorRecord(error).type : error.type);

/** By key: the time since when a record may be that of the first attempt whose result is unknown. */
const unconfirmed = new Map<string, number>();
const knownIDs = new Set<Id>();

/** Returns the same kind of promise as `send`. */
export function createOnce<Created extends { id: Id }, Call extends PromiseLike<Created>>(
  creation: Creation<Created, Call>,
): Call {
  const { key, send, getNewest, matches, getTime, since = Date.now() - CLOCK_TOLERANCE } = creation;
  const start = unconfirmed.get(key) ?? since;

  const isCreated = (record: Created) =>
    !knownIDs.has(record.id) && Date.parse(getTime(record) ?? '') > start && matches(record);
  const find = () =>
    getNewest().then(
      newest => newest?.data?.find(isCreated),
      () => undefined,
    );
  const confirm = (record: Created) => {
    unconfirmed.delete(key);
    if (record?.id) knownIDs.add(record.id);
    return record;
  };
  const attempt = () =>
    send().then(confirm, (error: ApiError | Error) => {
      if (!isLost(error)) throw error;
      unconfirmed.set(key, start);
      return find().then(record => {
        if (!record) throw error;
        return confirm(record);
      });
    });
  const result = unconfirmed.has(key)
    ? find().then(record => (record ? confirm(record) : attempt()))
    : attempt();
  return result as PromiseLike<Created> as Call;
}
