/** A fake of the Teams phone app. It communicates with the client SDK through global objects in the page. */
import type { BrowserContext, Page } from 'playwright-core';

interface Request {
  id: number;
  uuidAsString?: string;
  func: string;
  args: string[];
}

const respond = (page: Page, { id, uuidAsString }: Request, args: unknown[]) =>
  page.evaluate(`onNativeMessage(${JSON.stringify({ data: { id, uuidAsString, args } })})`);

/** The SDK requires HTTPS, which the demo does not support. `installTeamsHost` also serves the app at these URLs. */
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
      // The popup uses HTTP, because redirects are not handled by the route above.
      await signOn.popup.goto(request.args[0].replaceAll('https', 'http'), { waitUntil: 'commit' });
    } else if (request.func === 'authentication.authenticate.success' && signOn)
      await respond(signOn.opener, signOn.request, [true, request.args[0]]);
  });
  await context.addInitScript(
    'nativeInterface = { framelessPostMessage: message => void sendToTeams(message) }',
  );
  // The SDK requests the current list of valid hosts.
  await context.route('https://*.office.net/**', route => route.abort());
}
