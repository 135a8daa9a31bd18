/** Faults that the checks of imports and markup must report, and valid code that they must accept. */
import { expect, test } from 'vitest';
import { findAffectedTests } from './affectedTests';
import { findImportFaults } from './checkImports';
import { findMarkupFaults } from './checkMarkup';

/**
 * Runs the checks on small source texts held in memory, passing a function that looks files up in
 * an object instead of reading the disk. The files here are the common ground of the import cases,
 * each of which adds its own.
 */
const tree = { 'src/news/feed.ts': '', 'src/ui/a.ts': '', 'src/testing/kit.ts': '' };

// With a pattern, a case must yield exactly one fault, which matches it; with undefined, none at
// all.
test.each<[Record<string, string>, RegExp | undefined]>([
  [{ 'src/ui/b.ts': "import { x } from '~/news/feed';" }, /ui may import news only lazily/],
  [{ 'src/chat/b.ts': "export * from '~/search/c';" }, /chat may import search only lazily/],
  [{ 'src/ui/b.ts': "import '~/news/feed.css';" }, /only lazily/],
  [{ 'src/ui/b.ts': "import type { X } from '~/news/feed';\nconst x = import('~/news/feed');" }, undefined],
  [{ 'src/news/b.ts': "import {\n  x,\n} from '../ui/a';" }, /begin with ~\//],
  [{ 'src/ui/b.ts': "import('~/ui/a');" }, /are relative/],
  [{ 'src/ui/b.ts': "import '~/testing/kit';" }, /only tests/],
  [{ 'src/ui/b.test.ts': "import '~/testing/kit';\nimport '~/news/feed';" }, undefined],
  [{ 'src/ui/a.ts': "import './b';", 'src/ui/b/index.ts': "import '../a';" }, /cycle/],
  [{ 'src/ui/A.tsx': '' }, /letter case/],
  [{ 'src/ui/A/index.ts': '' }, /letter case/],
])('imports: %j', (files, fault) => {
  // Files of the case come last and win, which lets the case with the cycle give `src/ui/a.ts` an
  // import.
  const all: Record<string, string> = { ...tree, ...files };
  const faults = findImportFaults(Object.keys(all), file => all[file]);
  expect(faults).toEqual(fault ? [expect.stringMatching(fault)] : []);
});

// The number is how many faults the line must yield. The last case has a comparison and a comment,
// neither of which is an assignment.
test.each([
  ['element.innerHTML = user.name;', 1],
  ["element['outerHTML'] += name;", 1],
  ['<p dangerouslySetInnerHTML={{ __html: name }} />', 1],
  ['createEl("p", "", title as Markup);', 1],
  ['showWritten(element, title as Written);', 1],
  ['Object.assign(createEl("p"), { id, innerHTML: title });', 1],
  ['element.append(...parseStored(name).childNodes);', 1],
  ["if (element.innerHTML === '') return; // innerHTML = x", 0],
])('markup: %s', (code, count) => {
  // The path matters: no rule exempts `src/news/a.ts`, so all of them apply.
  expect(findMarkupFaults('src/news/a.ts', code)).toHaveLength(count);
});

// The test in `news` reaches the leaf through `feed.ts`, although it loads that lazily itself. The
// one in `chat` is not expected, since there the lazy import is in the module between them.
// `other.test.ts` imports nothing and counts for its area alone.
test('a change affects the tests of its area and those that import it', () => {
  const files: Record<string, string> = {
    'src/ui/leaf.ts': '',
    'src/ui/other.test.ts': '',
    'src/news/feed.ts': "import '~/ui/leaf';",
    'src/news/feed.test.ts': "const feed = import('./feed');",
    'src/chat/lazy.ts': "import('~/ui/leaf');",
    'src/chat/lazy.test.ts': "import './lazy';",
  };
  expect(findAffectedTests(['src/ui/leaf.ts'], Object.keys(files), file => files[file]).sort()).toEqual([
    'src/news/feed.test.ts',
    'src/ui/other.test.ts',
  ]);
});
