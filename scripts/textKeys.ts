/** Finds the text keys that a module uses but that are missing in the resource files. */

const textCall = /\b(?:i18n\s*\??\.get(?:Markup)?|translate)\(/g;
/** Files that destructure `get` from `i18n` also call it without a receiver. */
const takesGet = /\{[^{}]*\bget\b[^{}]*\}\s*=\s*(?:we\.)?i18n/;
const bareCall = /(?:\bi18n\s*\??\.get(?:Markup)?|\btranslate|(?<![.\w])get)\(/g;
/** For example `const text = key => we.i18n.get(key)`. Such wrappers would hide the keys of their callers. */
const wrapper =
  /\bconst \w+ = \((\w+): string\b[^)]*\)(?:: string)? =>\s*(?:we\.)?i18n\.get(?:Markup)?\((?:`[^`]*\$\{\1\}`|(?:\w+ \+ )?\1\b)/g;
/** For example `const buttonConfigMessages = { 'Message id': 'text.key' }`, as in the settings dialogs. */
const messageMap = /\bconst \w+Messages = \{[\s\S]*?\}(?: as const)?;$/gm;
const messageKey = /:\s*('[\w.-]+')(?=\s*[,}])/g;
const token = /'(?:[^'\\\n]|\\.)*'|"(?:[^"\\\n]|\\.)*"|`(?:\$\{[^}]*\}|[^`])*`|\?\?|\?\.|[!=]==|\|\||\S/g;

/** Returns the string literals that the expression at `start` can evaluate to. Follows conditions and constants. */
function readKeys(code: string, start: number): string[] {
  const tokens: string[] = [];
  let depth = 0;
  for (const [text] of code.slice(start, start + 1000).matchAll(token)) {
    if (depth === 0 && /^[,);]$/.test(text)) break;
    if (/^[([{]$/.test(text)) depth++;
    else if (/^[)\]}]$/.test(text)) depth--;
    else if (depth === 0) tokens.push(text);
  }
  const name = tokens.join('');
  const declaration = /^\w+$/.test(name) ? code.slice(0, start).lastIndexOf(`const ${name} =`) : -1;
  // If a function ends in between, the constant belongs to that function.
  if (declaration >= 0 && !/^\s{0,2}\};?$/m.test(code.slice(declaration, start)))
    return readKeys(code, declaration + `const ${name} =`.length);
  return tokens.filter(
    (text, index) =>
      /^['"`]./.test(text) &&
      [undefined, '?', ':', '??', '||'].includes(tokens[index - 1]) &&
      [undefined, ':'].includes(tokens[index + 1]),
  );
}

/** For a template, at least one key must match its fixed pieces. */
function isKnown(literal: string, keys: Set<string>): boolean {
  const pieces = literal
    .slice(1, -1)
    .replace(/\\(.)/g, '$1')
    .split(/\$\{[^}]*\}/);
  if (pieces.length === 1) return keys.has(pieces[0]);
  const pattern = new RegExp(`^${pieces.map(piece => piece.replace(/\W/g, '\\$&')).join('.*')}$`);
  return [...keys].some(key => pattern.test(key));
}

/** Returns one message per fault, starting with the line number. */
export function findTextKeyFaults(code: string, keys: Set<string>): string[] {
  const lineOf = (index: number) => code.slice(0, index).split('\n').length;
  const faults = [...code.matchAll(wrapper)].map(
    ({ index }) =>
      `${lineOf(index)}: this wrapper hides text keys from the check; pass whole keys to i18n.get`,
  );
  for (const call of code.matchAll(takesGet.test(code) ? bareCall : textCall))
    for (const literal of readKeys(code, call.index + call[0].length))
      if (!isKnown(literal, keys))
        faults.push(`${lineOf(call.index)}: ${literal} is in no file of resources/`);
  for (const map of code.matchAll(messageMap))
    for (const { 1: literal, index } of map[0].matchAll(messageKey))
      if (!isKnown(literal, keys))
        faults.push(`${lineOf(map.index + index)}: ${literal} is in no file of resources/`);
  return faults;
}
