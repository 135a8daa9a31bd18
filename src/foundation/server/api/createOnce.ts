/**
 * Sends a request that creates a record. If the response is lost, the backend may have created the record all the same,
 * and another request would create a second one. So the newest records are searched for it: at once, and again before
 * the user's next attempt.
 */
import { DraftStore } from '../../state/storage/DraftStore';
import type { Id, Timestamp } from '../records';
import { toErrorRecord } from '../rest/errorRecord';
import { type ApiError, ClientErrorType, isAborted } from './ApiError';
import { limitSearch, type SharedLimit } from './limitTime';

interface Creation<Created, Call> {
  /** The id of where the record belongs, a space, and what is the same for another attempt with the same content. */
  key: string;
  send(): Call;
  /** `since` is the time before which the record cannot have been created. All requests together have one `limit`. */
  getNewest(since: number, limit: SharedLimit): PromiseLike<{ data?: Created[] } | null>;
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
/** Whether the backend may have acted all the same. */
export const isLost = (error: ApiError | Error): boolean =>
  lostTypes.includes(error instanceof Error ? toErrorRecord(error).type : error.type);

/** Between which times a record may be that of an attempt whose result is unknown. */
interface Attempt {
  start: number;
  end: number;
}

/** By parent, then by the start of the content. Stored, since the app may end before it gets the response. */
const attempts = new DraftStore<{ byContent: Record<string, Attempt> }>('create-attempts');
const MAX_CONTENT_LENGTH = 200;

const getAttempts = (parentID: Id) => attempts.get(parentID)?.byContent ?? {};

function splitKey(key: string): [Id, string] {
  const end = key.indexOf(' ');
  return [key.slice(0, end), key.slice(end + 1).slice(0, MAX_CONTENT_LENGTH)];
}

function saveAttempt(key: string, attempt?: Attempt) {
  const [parentID, content] = splitKey(key);
  const { [content]: _former, ...others } = getAttempts(parentID);
  const byContent = attempt ? { ...others, [content]: attempt } : others;
  attempts.save(parentID, Object.keys(byContent).length ? { byContent } : undefined);
}

const knownIDs = new Set<Id>();
/** In ms. How far the backend's clock is ahead of the device's, according to the latest record created here. */
let clockDifference = 0;
const getBackendTime = () => Date.now() + clockDifference;

/** Once the user has emptied the field of this parent, the same text again is meant as a new record. */
export function forgetAttempts(parentID: Id) {
  attempts.save(parentID);
}

/** For a temporary parent that a real one has replaced. */
export function moveAttempts(formerID: Id, id: Id) {
  const byContent = { ...getAttempts(formerID), ...getAttempts(id) };
  if (!attempts.get(formerID)) return;
  attempts.save(id, { byContent });
  attempts.save(formerID);
}

function findCreated<Created extends { id: Id }>(
  { getNewest, matches, getTime }: Pick<Creation<Created, unknown>, 'getNewest' | 'matches' | 'getTime'>,
  { start, end }: Attempt,
): PromiseLike<Created | undefined> {
  // Another search for the same record may end first.
  const known = new Set(knownIDs);
  const isCreated = (record: Created) => {
    const time = Date.parse(getTime(record) ?? '');
    return !known.has(record.id) && time > start && time < end && matches(record);
  };
  return getNewest(start, limitSearch()).then(newest => newest?.data?.find(isCreated));
}

function confirm<Created extends { id: Id }>(key: string, record: Created) {
  saveAttempt(key);
  if (record?.id) knownIDs.add(record.id);
  return record;
}

/**
 * Returns a function that searches for the record of an attempt which another tab has begun, or which the end of the app
 * has interrupted. If there is none, the attempt stays noted, as the request may still be on its way, and also if
 * `isWanted` refuses what was found.
 */
export function prepareSearch<Created extends { id: Id }>(
  creation: Omit<Creation<Created, unknown>, 'send'>,
  isWanted: () => boolean | Promise<boolean> = () => true,
) {
  const [parentID, content] = splitKey(creation.key);
  const attempt = getAttempts(parentID)[content];
  return async () => {
    const record = attempt && (await findCreated(creation, attempt));
    return record && (await isWanted()) ? confirm(creation.key, record) : undefined;
  };
}

/** Returns the same kind of promise as `send`. */
export function createOnce<Created extends { id: Id }, Call extends PromiseLike<Created>>(
  creation: Creation<Created, Call>,
): Call {
  const { key, send, getTime, since = getBackendTime() - CLOCK_TOLERANCE } = creation;
  const [parentID, content] = splitKey(key);
  const former = getAttempts(parentID)[content];
  const start = former?.start ?? Math.max(since, getBackendTime() - LONGEST_DISTANCE);
  const getWindow = () => ({ start, end: getBackendTime() + LONGEST_DISTANCE });
  // A sign-out deletes the attempts, and nothing may be stored after it.
  const change = (changed?: Attempt) => getAttempts(parentID)[content] && saveAttempt(key, changed);

  const onCreated = (record: Created) => {
    const time = Date.parse((record && getTime(record)) ?? '');
    if (time) clockDifference = time - Date.now();
    return confirm(key, record);
  };
  const attempt = () => {
    saveAttempt(key, getWindow());
    return send().then(onCreated, (error: ApiError | Error) => {
      if (!isLost(error)) {
        // An aborted request may have reached the backend all the same.
        if (!isAborted(error)) change(former);
        throw error;
      }
      change(getWindow());
      const refuse = () => {
        throw error;
      };
      return findCreated(creation, { start, end: Number.POSITIVE_INFINITY }).then(
        record => (record ? confirm(key, record) : refuse()),
        refuse,
      );
    });
  };
  if (!former) return attempt() as PromiseLike<Created> as Call;
  return findCreated(creation, former).then(
    record => (record ? confirm(key, record) : attempt()),
    (error: ApiError | Error) => {
      // It is still unknown whether the record exists, so it must not be created again.
      if (isLost(error)) throw error;
      return attempt();
    },
  ) as PromiseLike<Created> as Call;
}
