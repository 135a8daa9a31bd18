/** The chat's poll timer: every 5 seconds, backing off to 30 after ten unchanged responses in a row. */
const STEP = 5000;
const MAX_DELAY = 30_000;
const POLLS_BEFORE_BACKOFF = 10;

export class PollTimer {
  unchangedPolls = 0;
  private timer?: ReturnType<typeof setTimeout>;

  /** Does nothing while a poll is already scheduled. */
  start(poll: () => void) {
    const steps = 1 + Math.max(0, this.unchangedPolls - POLLS_BEFORE_BACKOFF + 1);
    this.timer ??= setTimeout(
      () => {
        this.timer = undefined;
        poll();
      },
      Math.min(steps * STEP, MAX_DELAY),
    );
  }

  stop() {
    clearTimeout(this.timer);
    this.timer = undefined;
  }
}

/** `appState` is not set before the first pause. */
export const isAppPaused = () => we.appState === 'paused';
