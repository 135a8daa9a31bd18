/** Third-party pages: the plugin for fault reports with its back office, and a weather page. */
import { readFile } from 'node:fs/promises';
import type { Api } from '../http/api';
import { menuId } from '../ids';

/**
 * Looked up by the part after the first dot of a file name, so the names in `FILES` need exactly
 * one dot and one of these endings.
 */
const TYPES: Record<string, string> = { html: 'text/html', css: 'text/css', js: 'text/javascript' };

/**
 * Maps paths to files. The pattern `{.+}` lets a deep link contain slashes, so `faults/7/a/b`
 * gives the same page as `faults/7`.
 */
const FILES = {
  'faults/:id': 'faults.html',
  'faults/:id/:deepLink{.+}': 'faults.html',
  'backoffice/:id': 'backoffice.html',
  weather: 'weather.html',
  wetter: 'wetter.html',
  'faults.js': 'faults.js',
  'connection.js': 'connection.js',
  'plugin.css': 'plugin.css',
};

export function pluginRoutes(api: Api) {
  for (const [path, file] of Object.entries(FILES))
    api.open('GET', `/demo/plugins/${path}`, async () => {
      const text = await readFile(new URL(`../data/plugins/${file}`, import.meta.url), 'utf8');
      // The placeholder becomes the menu ID of the phone book. Only its first occurrence in a file
      // is replaced, and files without it are sent unchanged.
      return new Response(text.replace('{{emergencyPage}}', menuId('phone-book')), {
        headers: { 'Content-Type': `${TYPES[file.split('.')[1]]}; charset=utf-8` },
      });
    });
}
