/**
 * Sends a request that creates a record. If the response is lost, the backend may have created the record all the same,
 * and another request would create a second one. So the newest records are searched for it: at once, and again before
 * the user's next attempt.
 */
import type { Id, Timestamp } from '../records';
import { toErrorRecord } from '../rest/errorRecord';
import { type ApiError, ClientErrorType } from './ApiError';

interface Creation<Created, Call> {
  /** The id of where the record belongs, a space, and what is the same for another attempt with the same content. */
  key: string;
  send(): Call;
  getNewest(): PromiseLike<{ data?: Created[] } | null>;
  /** Whether this user could have created the record with this request. */
  matches(record: Created): boolean;
  getTime(record: Created): Timestamp | undefined;
  /** When the newest record that is already shown was created. Without it, the device's clock decides. */
  since?: number;
}

/** In ms. How far the clocks of device and backend may differ before the difference is known. */
const CLOCK_TOLERANCE = 5 * 60_000;
/** In ms. Records that are older or newer than an attempt by more than this were created in another way. */
const LONGEST_DISTANCE = 10 * 60_000;
const lostTypes: string[] = [ClientErrorType.badConnection, ClientErrorType.serverDown];
const isLost = (error: ApiError | Error) =>
  lostTypes.includes(error instanceof Error ? toErrorRecord(error).type : error.type);

/** By key: between which times a record may be that of an attempt whose result is unknown. */
const unconfirmed = new Map<string, { start: number; end: number }>();
const knownIDs = new Set<Id>();
/** In ms. How far the backend's clock is ahead of the device's, according to the latest record created here. */
let clockDifference = 0;
const getBackendTime = () => Date.now() + clockDifference;

/** Once the user has emptied the field of this parent, the same text again is meant as a new record. */
export function forgetAttempts(parentID: Id) {
  for (const key of unconfirmed.keys()) if (key.startsWith(`${parentID} `)) unconfirmed.delete(key);
}

/** Returns the same kind of promise as `send`. */
export function createOnce<Created extends { id: Id }, Call extends PromiseLike<Created>>(
  creation: Creation<Created, Call>,
): Call {
  const { key, send, getNewest, matches, getTime, since = getBackendTime() - CLOCK_TOLERANCE } = creation;
  const former = unconfirmed.get(key);
  const start = former?.start ?? Math.max(since, getBackendTime() - LONGEST_DISTANCE);

  const find = (end = Number.POSITIVE_INFINITY) => {
    const isCreated = (record: Created) => {
      const time = Date.parse(getTime(record) ?? '');
      return !knownIDs.has(record.id) && time > start && time < end && matches(record);
    };
    return getNewest().then(newest => newest?.data?.find(isCreated));
  };
  const confirm = (record: Created) => {
    unconfirmed.delete(key);
    if (record?.id) knownIDs.add(record.id);
    return record;
  };
  const onCreated = (record: Created) => {
    const time = Date.parse((record && getTime(record)) ?? '');
    if (time) clockDifference = time - Date.now();
    return confirm(record);
  };
  const attempt = () =>
    send().then(onCreated, (error: ApiError | Error) => {
      if (!isLost(error)) throw error;
      unconfirmed.set(key, { start, end: getBackendTime() + LONGEST_DISTANCE });
      const refuse = () => {
        throw error;
      };
      return find().then(record => (record ? confirm(record) : refuse()), refuse);
    });
  if (!former) return attempt() as PromiseLike<Created> as Call;
  return find(former.end).then(
    record => (record ? confirm(record) : attempt()),
    (error: ApiError | Error) => {
      // It is still unknown whether the record exists, so it must not be created again.
      if (isLost(error)) throw error;
      return attempt();
    },
  ) as PromiseLike<Created> as Call;
}
