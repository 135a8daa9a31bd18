// @vitest-environment jsdom
import { expect, test } from 'vitest';
import type { FieldContents } from '../FormContents';
import { TextField } from './TextField';

/**
 * Opens the field in the order it needs: `switchLanguage` puts the value into the input, which
 * `render` has to create first. It skips saving because no locale is set yet and `saveValue` would
 * throw. Typing fires no event, as the field reads the input when it saves.
 */
function open(contents: FieldContents<string>) {
  const field = new TextField({ slug: 'title', contents, required: true });
  const parent = document.createElement('div');
  field.render(parent);
  field.switchLanguage('en_US', true);
  const type = (text: string) => {
    parent.querySelector('input')!.value = text;
  };
  return { field, type };
}

// Each row has a name, the stored contents, the typed text (undefined for none), the expected
// change set and the expected `hasChanged`. A stored null that stays empty is still listed as null
// in the change set, yet does not count as a change.
test.each<[string, FieldContents<string>, string | undefined, FieldContents<string>, boolean]>([
  ['no edit', { en_US: 'a', de_DE: 'b' }, undefined, {}, false],
  ['no edit, with line breaks that the input changes', { en_US: 'a\r\nb' }, undefined, {}, false],
  ['an edit in one language', { en_US: 'a', de_DE: 'b' }, 'c', { en_US: 'c' }, true],
  ['clearing a value', { en_US: 'a' }, '', { en_US: null }, true],
  ['a value that stays empty', { en_US: null }, undefined, { en_US: null }, false],
  ['a first value', { en_US: null }, 'a', { en_US: 'a' }, true],
  ['no edit of a stored entity', { en_US: 'R&amp;D <b>day</b>' }, 'R&D day', {}, false],
  ['typing special characters', { en_US: 'if a<b' }, 'if a<c & d', { en_US: 'if a<c & d' }, true],
  ['typing markup', { en_US: 'a & b' }, 'a &amp; <b>', { en_US: 'a &amp;amp; &lt;b&gt;' }, true],
])('returns changed contents after %s', (_, contents, typed, changeSet, hasChanged) => {
  const { field, type } = open(contents);
  if (typed !== undefined) type(typed);
  expect([field.getUpdatedContents(), field.hasChanged()]).toEqual([changeSet, hasChanged]);
});

// Adding French saves the input first and so copies "typed". Italian is added without a copy,
// stays null and is left out, as it has no baseline. Spanish vanishes on removal for the same
// reason, while German was stored and becomes null.
test('a new language copies the typed text, and only stored languages are deleted on the server', () => {
  const { field, type } = open({ en_US: 'a', de_DE: 'b' });
  type('typed');
  field.addLanguage('fr_FR', true, 'en_US');
  field.addLanguage('it_IT', false, 'en_US');
  field.addLanguage('es_ES', true, 'en_US');
  field.removeLanguage('es_ES');
  field.removeLanguage('de_DE');
  expect(field.getUpdatedContents()).toEqual({ en_US: 'typed', fr_FR: 'typed', de_DE: null });
});

// A null value is not a string and is skipped. Opening German and leaving it saves the empty input
// as a text, which then counts as blank. A field without any locale returns false.
test('the required check returns the first empty language, ignoring those that were never opened', () => {
  const { field } = open({ en_US: 'a', de_DE: null });
  expect(field.checkRequired()).toBe(true);
  field.switchLanguage('de_DE');
  field.switchLanguage('en_US');
  expect(field.checkRequired()).toBe('de_DE');
  expect(new TextField({ required: true }).checkRequired(true)).toBe(false);
});
