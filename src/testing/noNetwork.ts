/**
 * Replaces `fetch` before the app's modules initialise. Their start-up requests get an empty response; any other
 * request stays pending, unless the test mocks it.
 */
const startUpRequest = /\/auth\/discover|\/ixa\.\w+\.json/;

globalThis.fetch = input => {
  const url = input instanceof Request ? input.url : String(input);
  return startUpRequest.test(url) ? Promise.resolve(Response.json({})) : new Promise(() => undefined);
};
