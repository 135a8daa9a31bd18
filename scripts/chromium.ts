/** Finds the browser for the tests: `CHROMIUM_PATH`, or one that is installed. Installs Chromium if there is none. */
import { execFileSync, spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium } from 'playwright-core';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

/** On macOS and Windows, browsers are not on the PATH. */
const installedApps = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  ...[process.env.PROGRAMFILES, process.env.LOCALAPPDATA].flatMap(folder =>
    folder ? [join(folder, 'Google/Chrome/Application/chrome.exe')] : [],
  ),
];

const isExecutable = (file: string) => {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
};

function findChromium(): string | undefined {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  const folders = (process.env.PATH ?? '').split(delimiter);
  const onPath = names.flatMap(name => folders.map(folder => join(folder, name)));
  return [...onPath, ...installedApps, chromium.executablePath()].find(isExecutable);
}

export function ensureChromium(): string {
  const found = findChromium();
  if (found) return found;
  if (process.getuid?.() === 0 && spawnSync('apt-get', ['--version']).status === 0) {
    console.log('No Chromium found: installing the system’s package …');
    // In seconds: the system may be installing something else.
    const wait = ['-o', 'DPkg::Lock::Timeout=300'];
    spawnSync('apt-get', [...wait, 'update'], { stdio: 'ignore' });
    spawnSync('apt-get', [...wait, 'install', '-y', '--no-install-recommends', 'chromium'], {
      stdio: 'ignore',
    });
  }
  if (!findChromium()) {
    console.log('No Chromium found: downloading one …');
    execFileSync(process.execPath, ['node_modules/playwright-core/cli.js', 'install', 'chromium'], {
      stdio: 'inherit',
    });
  }
  const installed = findChromium();
  if (!installed)
    throw new Error('Chromium could not be installed. Set CHROMIUM_PATH to an installed Chromium or Chrome.');
  return installed;
}

const disabledFeatures = [
  // The pop-ups of the address bar are separate web pages, and take seconds of CPU time for each new window.
  'WebUIOmniboxPopup',
  'WebUIOmniboxAimPopup',
  'WebUIOmniboxFullPopup',
  'InitialWebUI',
  'WebUIReloadButton',
  'PreloadTopChromeWebUI',
  // Playwright's own list, which has to be repeated: if the switch is given twice, only the last one applies.
  'AimEnabled',
  'AvoidCorsURLLoaderRestartOnRedirect',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsFirstBalancedModeAutoEnable',
  'HttpsUpgrades',
  'LensOverlay',
  'MediaRouter',
  'NetworkTimeServiceQuerying',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
  'SuppressFullscreenFromUnfocusedView',
  // Not `ThirdPartyStoragePartitioning`: people's browsers separate the storage of a frame, too.
];

/** Playwright's switches that would make the browser more lenient than the one that people use. */
const ignoreDefaultArgs = [
  '--disable-back-forward-cache',
  '--disable-popup-blocking',
  '--disable-ipc-flooding-protection',
  '--hide-scrollbars',
];

/**
 * Launches the browser without background activity, for the tests and the benchmark. With `HEADED`, it is visible and
 * slow enough to watch.
 */
export const getLaunchOptions = () => ({
  executablePath: ensureChromium(),
  ...(process.env.HEADED && { headless: false, slowMo: 200 }),
  ignoreDefaultArgs,
  args: [
    '--disable-background-networking',
    '--disable-component-update',
    '--disable-sync',
    '--no-first-run',
    `--disable-features=${disabledFeatures.join(',')}`,
  ],
});
