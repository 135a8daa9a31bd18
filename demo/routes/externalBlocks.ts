/** The registry of third-party content blocks: a departure board and an organisation chart. */
import { readFile } from 'node:fs/promises';
import type { ExternalWidget } from '../../src/foundation/server/records';
import type { Api } from '../http/api';
import { HERE } from '../http/links';
import { ORG_CHART_SCRIPT, orgChartRoutes } from './orgChart';

/**
 * Used for both the registry entry and the route that delivers the script, so the two addresses
 * cannot drift apart.
 */
const SCRIPT = '/demo/blocks/departures.js';

export function externalBlockRoutes(api: Api) {
  orgChartRoutes(api);

  api.user('GET', '/api/widgets', (): ExternalWidget[] => [
    { url: `${HERE}${SCRIPT}`, elements: ['valley-departures'], attributes: ['stop', 'departures', 'greet'] },
    { url: `${HERE}${ORG_CHART_SCRIPT}`, elements: [], attributes: [] },
  ]);

  api.open('GET', SCRIPT, async () => {
    // The path is relative to this module, so it does not depend on the folder in which the server
    // was started. The file is read at each request, so edits show without a restart.
    const script = await readFile(new URL('../data/widgetPages/departures.js', import.meta.url), 'utf8');
    return new Response(script, { headers: { 'Content-Type': 'text/javascript; charset=utf-8' } });
  });
}
