/** A Teams host for tests. It talks to the client SDK as the Teams phone app does, through objects in the page. */
import type { BrowserContext, Page } from 'playwright-core';

interface Request {
  id: number;
  uuidAsString?: string;
  func: string;
  args: string[];
}

const respond = (page: Page, { id, uuidAsString }: Request, args: unknown[]) =>
  page.evaluate(`onNativeMessage(${JSON.stringify({ data: { id, uuidAsString, args } })})`);

/** The SDK accepts only https, which the demo does not speak: the browser gets the app's files under that scheme too. */
export const toSecureURL = (url: string) => url.replace(/^http:/, 'https:');

export async function installTeamsHost(context: BrowserContext, appURL: string) {
  await context.route(`${toSecureURL(appURL)}/**`, async route => {
    const url = route
      .request()
      .url()
      .replace(/^https:/, 'http:');
    await route.fulfill({ response: await route.fetch({ url }) });
  });
  let signOn: { opener: Page; request: Request; popup: Page } | undefined;

  await context.exposeBinding('sendToTeams', async ({ page }, message: string) => {
    const request: Request = JSON.parse(message);
    if (request.func === 'initialize')
      await respond(page, request, [page === signOn?.popup ? 'authentication' : 'content', 'android']);
    else if (request.func === 'authentication.authenticate') {
      signOn = { opener: page, request, popup: await context.newPage() };
      // Redirects pass by the route above, so the popup stays with http.
      await signOn.popup.goto(request.args[0].replaceAll('https', 'http'), { waitUntil: 'commit' });
    } else if (request.func === 'authentication.authenticate.success' && signOn)
      await respond(signOn.opener, signOn.request, [true, request.args[0]]);
  });
  await context.addInitScript(
    'nativeInterface = { framelessPostMessage: message => void sendToTeams(message) }',
  );
  // The SDK asks its maker for the current list of hosts.
  await context.route('https://*.office.net/**', route => route.abort());
}
