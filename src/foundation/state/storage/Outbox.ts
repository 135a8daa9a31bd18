/**
 * What is being sent, stored on the device until it has arrived, with one entry for each conversation or form. What the
 * user types meanwhile is a draft of its own.
 */
import { hasSessionEnded } from '../../server/session/signOut';
import { DraftStore } from './DraftStore';

interface OutboxHost<D> {
  storageKey: string;
  /** The part of a draft that survives a restart. */
  toStored(draft: D): D | undefined;
  /** Puts what could not be sent in front of what was typed since. */
  putBack(id: string, draft: D): void;
}

interface Sending<D, Result> {
  id: string;
  draft: D;
  result: Promise<Result>;
}

/** In ms. How long to wait for another tab that is still sending. */
const MAX_WAIT = 150_000;

export class Outbox<D extends object, Result> {
  private readonly stored: DraftStore<D>;
  private readonly running = new Map<string, Sending<D, Result>>();

  constructor(private readonly host: OutboxHost<D>) {
    this.stored = new DraftStore(host.storageKey);
  }

  /** What is being sent, also by another tab, or was being sent when the app ended. */
  get(id: string): D | undefined {
    return this.running.get(id)?.draft ?? this.stored.get(id);
  }

  /** Before the result settles, the entry has been removed, and the draft of a failed call is put back. */
  send(id: string, draft: D, send: () => PromiseLike<Result>): Promise<Result> {
    this.stored.save(id, this.host.toStored(draft));
    const result = this.run(id, draft, send());
    void navigator.locks?.request(this.getLockName(id), () => result.catch(() => {}));
    return result;
  }

  /**
   * The result of what is being sent, for a screen that was opened meanwhile. If this page has not sent it, `prepare`
   * returns the function that searches for it, and the result fails if that finds nothing.
   */
  follow(id: string, prepare?: () => () => PromiseLike<Result | undefined>): Promise<Result> | undefined {
    const running = this.running.get(id);
    const draft = this.stored.get(id);
    if (running || !draft || !prepare) return running?.result;
    const search = prepare();
    const find = async () => {
      const found = await search();
      if (!found) throw new Error('Not sent');
      return found;
    };
    const signal = AbortSignal.timeout(MAX_WAIT);
    return this.run(id, draft, navigator.locks?.request(this.getLockName(id), { signal }, find) ?? find());
  }

  move(formerID: string, id: string) {
    const stored = this.stored.get(formerID);
    const running = this.running.get(formerID);
    if (stored) this.stored.save(id, stored);
    this.stored.save(formerID);
    if (!running) return;
    this.running.delete(formerID);
    running.id = id;
    this.running.set(id, running);
  }

  private run(id: string, draft: D, call: PromiseLike<Result>): Promise<Result> {
    const end = () => {
      this.running.delete(sending.id);
      const stored = this.stored.get(sending.id);
      // Another tab may have sent the next one meanwhile.
      if (stored && this.isSame(stored, draft)) this.stored.save(sending.id);
      // Without an entry, another tab has put it back already, or the person has signed out.
      return !!stored || !this.host.toStored(draft);
    };
    const result = Promise.resolve(call).then(
      value => {
        end();
        return value;
      },
      error => {
        // If somebody else has signed in instead, the entry stays until its writer returns.
        if (!hasSessionEnded() && end()) this.host.putBack(sending.id, draft);
        throw error;
      },
    );
    const sending: Sending<D, Result> = { id, draft, result };
    this.running.set(id, sending);
    return result;
  }

  private isSame(stored: D, draft: D) {
    const [first, second] = [stored, draft].map(value => JSON.stringify(this.host.toStored(value)));
    return first === second;
  }

  private getLockName(id: string) {
    return `${this.host.storageKey}/${id}`;
  }
}
