/** Parses filter expressions such as `profile.location eq "Plant Nord" and (trovane.status eq "activated")`. */
import { invalidParameter } from '../http/errors';

/**
 * Turns a filter expression into a function that tests one record, which it reads through a
 * callback from path to text. The expression is first split into tokens, and nested readers then
 * consume them from left to right through a shared position. Syntax errors are thrown while
 * parsing, before any record is tested.
 */
export type Test = (read: (path: string) => string) => boolean;

const TOKEN = /\s*(?:([()])|"((?:[^"\\]|\\.)*)"|([\w.\-/]+))/y;

interface Token {
  kind: 'mark' | 'value' | 'word';
  text: string;
}

function tokensOf(expression: string): Token[] {
  const text = expression.trimEnd();
  const tokens: Token[] = [];
  // The sticky pattern is shared and keeps its position between calls, so each call has to start
  // it at 0.
  TOKEN.lastIndex = 0;
  while (TOKEN.lastIndex < text.length) {
    const found = TOKEN.exec(text);
    if (!found) throw invalidParameter('filter');
    const [, mark, value, word] = found;
    if (mark) tokens.push({ kind: 'mark', text: mark });
    else if (value !== undefined) tokens.push({ kind: 'value', text: value.replace(/\\(.)/g, '$1') });
    else tokens.push({ kind: 'word', text: word });
  }
  return tokens;
}

/** "and" has precedence over "or". An empty expression matches everything. */
export function parseFilter(expression: string | undefined): Test {
  const tokens = tokensOf(expression ?? '');
  if (tokens.length === 0) return () => true;
  let position = 0;
  // Quoted text is never an operator, so a value "and" does not continue a chain.
  const isNext = (text: string) =>
    tokens[position]?.kind !== 'value' && tokens[position]?.text.toLowerCase() === text;
  const take = (kind: Token['kind'], text?: string): string => {
    const token = tokens[position++];
    if (token?.kind !== kind || (text && token.text.toLowerCase() !== text)) throw invalidParameter('filter');
    return token.text;
  };

  const readTerm = (): Test => {
    if (isNext('(')) {
      position++;
      const inner = readEither();
      take('mark', ')');
      return inner;
    }
    const path = take('word');
    take('word', 'eq');
    const value = take('value');
    return read => read(path) === value;
  };
  const readChain = (word: string, readPart: () => Test, join: (tests: Test[]) => Test) => (): Test => {
    const tests = [readPart()];
    while (isNext(word)) {
      position++;
      tests.push(readPart());
    }
    return tests.length === 1 ? tests[0] : join(tests);
  };
  const readBoth = readChain('and', readTerm, tests => read => tests.every(test => test(read)));
  // Each part of an "or" is a whole "and" chain: a eq "1" or b eq "2" and c eq "3" groups the last
  // two.
  const readEither: () => Test = readChain('or', readBoth, tests => read => tests.some(test => test(read)));

  const test = readEither();
  // Leftover tokens, such as a surplus closing bracket, make the expression invalid.
  if (position < tokens.length) throw invalidParameter('filter');
  return test;
}
