/** The registry of micro-frontends. It is empty, unless the setting `chatMicroFrontend` registers a fake chat. */
import { readFile } from 'node:fs/promises';
import type { MicroFrontends } from '../../src/foundation/server/records';
import type { Api } from '../http/api';
import { HERE } from '../http/links';

const SCRIPT = '/demo/frontends/chat.js';

export function microFrontendRoutes(api: Api) {
  api.user('GET', '/api/microfrontends', ({ state }): MicroFrontends => {
    // The address of the frontend is that of the script route below, with the fragment `#demoChat`
    // added. Both use `SCRIPT`, so they change together.
    const chat = { frontend: `${HERE}${SCRIPT}#demoChat`, backend: `${HERE}/api` };
    return state.settings.chatMicroFrontend ? { chat } : {};
  });

  api.open('GET', SCRIPT, async () => {
    // The path is relative to this module, not to the working directory. The file is read on every
    // request, so an edit shows without a restart.
    const script = await readFile(new URL('../data/chatFrontend.js', import.meta.url), 'utf8');
    return new Response(script, { headers: { 'Content-Type': 'text/javascript; charset=utf-8' } });
  });
}
