// @vitest-environment jsdom
import { readFileSync } from 'node:fs';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Branch } from '~/foundation/server/records';
import { applyTheming, getEnhancedTheme, getThemeInfo } from './branchTheme';
import { getContrast, getNativeRGBA, getReadableShade, isDarkerColor, mixColors } from './colors';
import { applyInlineStyles } from './pageStyles';
import { ThemeColors } from './palette';
import { syncBranchTheme } from './syncBranchTheme';
import { themeStore } from './themeStore';

/**
 * Replaced by the listener that the code under test registers, so that a test can announce a
 * changed branch.
 */
let branchChanged = () => {};
let branch: Pick<Branch, 'colors' | 'image'>;
let isAdminPanel = false;
// The functions read the variables above when called, so a test can switch the branch or panel
// without a new mock.
Object.assign(we, {
  authMgr: {
    on: (_: string, listener: () => void) => (branchChanged = listener),
    getBranch: () => branch,
    isAdminPanel: () => isAdminPanel,
  },
});

// applyTheming and applyInlineStyles write into these elements, so each test gets empty ones. The
// modules' own state is kept.
beforeEach(() => {
  document.head.innerHTML = '<style id="theme-styles"></style><style id="inline-styles"></style>';
});

test.each(['#ffffff', '#ffe600', '#7a7a7a', '#e0533d', '#0b6b61', '#101010', '#000'])(
  'text stays readable on and in the branch colour %s',
  async backgroundColor => {
    // The wanted text colour equals the background, a contrast of 1, so getReadableText has to
    // pass over it and choose another.
    await applyTheming({ colors: { backgroundColor, textColor: backgroundColor } });
    // Reads the written rule back into an object, for example "--branch:#000000" into the key
    // "--branch" with the value "#000000".
    const properties = Object.fromEntries(
      [...(document.getElementById('theme-styles')?.textContent ?? '').matchAll(/(--[\w-]+):([^;}]+)/g)].map(
        ([, name, value]) => [name, value],
      ),
    );
    const pairs = [
      ['--branch-text', '--branch'],
      ['--branch-text', '--branch-hover'],
      ['--branch-dark', '--branch-tint'],
    ].map(([text, ground]) => getContrast(properties[text], properties[ground]));
    // Checking the lowest contrast makes a single unreadable pair fail the test.
    expect(Math.min(...pairs)).toBeGreaterThanOrEqual(4.5);
    // For white, every share mixed in getTint is white again, with a contrast of 1, so the tint
    // has to come from the darkened colour.
    expect(getContrast(properties['--branch-tint'], '#ffffff')).toBeGreaterThan(1.1);
    expect(
      getContrast(getThemeInfo().bgColorDarkened2 ?? '', ThemeColors.backgroundSecondary),
    ).toBeGreaterThan(4.5);
  },
);

test('ignores a colour value that contains other rules', async () => {
  // The value is no colour as a whole, so describeBranch sets no bgColor and toTheming returns no
  // properties.
  await applyTheming({ colors: { backgroundColor: '#123456;}body{display:none' } });
  expect(document.getElementById('theme-styles')?.textContent).toBe('');
});

test('the admin panel has its own colours, which can be overridden', async () => {
  await applyTheming({ colors: { backgroundColor: '#0b6b61' } });
  // Overrides are spread last, so red wins over both the branch's and the admin panel's text
  // colour.
  expect(getEnhancedTheme({ textColor: 'red' })).toMatchObject({ bgColor: '#0b6b61', textColor: 'red' });
  isAdminPanel = true;
  expect(getEnhancedTheme({ textColor: 'red' })).toMatchObject({ bgColor: '#00a4fd', textColor: 'red' });
  // No hook resets this variable, and later tests would otherwise see the admin colours.
  isAdminPanel = false;
});

test('updates the shared theme with the branch, but only if something has changed', async () => {
  const subscriber = vi.fn();
  themeStore.subscribe(subscriber);
  branch = {
    colors: { backgroundColor: '#0b6b61' },
    image: { original: { url: 'https://img.example/logo.png' } },
  };
  await applyTheming(branch);
  syncBranchTheme();
  expect(themeStore.get()).toMatchObject({
    logoURL: 'https://img.example/logo.png',
    colors: { clientPrimary: '#0b6b61' },
  });

  // This branch has no image, so the old logo's URL must be cleared, not kept.
  branch = { colors: { backgroundColor: '#aa0000' } };
  branchChanged();
  // The branch is the same as in the call before, so this must add no notification.
  branchChanged();
  expect(subscriber).toHaveBeenCalledTimes(2);
  expect(themeStore.get()).toMatchObject({
    logoURL: '',
    bgColor: '#aa0000',
    colors: { clientPrimary: '#aa0000' },
  });
});

test('parses, mixes and compares colours', () => {
  // A share of 0.8 black leaves a fifth of white: 255 × 0.2 = 51.
  expect(mixColors('#ffffff', '#000000', 0.8)).toBe('rgba(51,51,51,1)');
  // The opacity becomes a byte: 0.5 × 255 = 127.5, rounded up to 128.
  expect(getNativeRGBA('rgb(1, 2, 3)', 0.5)).toEqual([1, 2, 3, 128]);
  // With 300, pure white still does not count as darker, but a colour one step below it in each
  // channel does.
  expect([isDarkerColor('#808080'), isDarkerColor('#fff', 300), isDarkerColor('#fefefe', 300)]).toEqual([
    false,
    false,
    true,
  ]);
  expect(getReadableShade('#0b6b61')).toBe('#0b6b61');
});

test('sets the inline rules of a page once, without script URLs', () => {
  const element = document.getElementById('inline-styles') as HTMLElement;
  // Removing the inner "javascript:" once would join the rest into a new "JavaScript:", so removal
  // has to repeat and ignore case.
  const rules = { '.a': { background: 'url(JavaScjavascript:ript:x)', 'min-height': '3px' } };
  applyInlineStyles(rules);
  expect(element.textContent).toBe('.a{background:url(x);min-height:3px;}');
  // A changed text shows whether the same rules are written a second time; they must not be.
  element.textContent = '.b{}';
  applyInlineStyles(rules);
  expect(element.textContent).toBe('.b{}');
  // Empty rules differ from the last ones, so they do clear the element.
  applyInlineStyles('');
  expect(element.textContent).toBe('');
});

test('the style sheet and `ThemeColors` have the same colours', () => {
  // The path is relative to the working directory, so the tests have to run from the project's
  // root.
  const css = readFileSync('src/ui/theme/base.css', 'utf8');
  const { text, textSecondary, textTertiary, backgroundPrimary, hairline, borderSolid, red, green, blue } =
    ThemeColors;
  const pairs = {
    text,
    'text-secondary': textSecondary,
    'text-tertiary': textTertiary,
    ground: backgroundPrimary,
    hairline,
    border: borderSolid,
    red,
    green,
    branch: blue,
  };
  // Compares exact text, so a different spacing or letter case in the style sheet fails even if
  // the colour is equal.
  for (const [name, value] of Object.entries(pairs)) expect(css).toContain(`--${name}: ${value};`);
});
