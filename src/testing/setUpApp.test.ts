// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { setUpApp } from '.';

/**
 * One value for each thing that a setup replaces: session, flags, device and texts.
 */
const readState = () => [
  we.authMgr.getUser()?.id,
  we.authMgr.hasFlag(FeatureFlag.CAMPAIGNS),
  App.isMobile,
  we.i18n.get('MultiSelect.blankslate'),
];

test('replaces the state of the previous call', () => {
  setUpApp({ user: { id: 'u2' }, flags: [FeatureFlag.CAMPAIGNS], device: 'phone', language: 'de' });
  expect(readState()).toEqual(['u2', true, true, 'Keine Einträge vorhanden.']);
  // Leaves a recorded call on the first mock, which the next setup must not carry over.
  NavigationMgr.goTo('/home');

  // Omitted options must return to their defaults, not keep the phone and German of the first
  // call.
  const { navigation } = setUpApp({ user: null });
  expect(readState()).toEqual([undefined, false, false, 'No entries available.']);
  expect(navigation.goTo).not.toHaveBeenCalled();
});
