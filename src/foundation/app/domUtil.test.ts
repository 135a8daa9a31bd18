// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { domUtil } from './domUtil';

test('`dataset` returns the attributes that the filter accepts, under the names it returns', () => {
  const element = domUtil.createEl('div', 'box', null, { 'data-conf-size': 2 });
  // The filter cuts the ten characters of `data-conf-` off, which leaves `size`; without a filter,
  // the browser's own `dataset` naming gives `confSize`. Attribute values are strings, so 2
  // returns as '2'.
  const settings = domUtil.dataset(element, ({ name, value }) =>
    name.startsWith('data-conf-') ? { name: name.slice('data-conf-'.length), value } : undefined,
  );
  expect([settings, domUtil.dataset(element)]).toEqual([{ size: '2' }, { confSize: '2' }]);
});
