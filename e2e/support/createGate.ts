/** Returns a promise with which tests delay requests, and the function that resolves it. */
export function createGate() {
  let release = () => {};
  const released = new Promise<void>(resolve => {
    release = resolve;
  });
  return { released, release };
}
