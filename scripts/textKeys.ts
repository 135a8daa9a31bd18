/** Finds the text keys that a module asks for and no resource file has. */

const textCall = /\b(?:i18n\s*\??\.get|translate)\(/g;
/** In files that take `get` out of the texts, its bare calls count as well. */
const takesGet = /\{[^{}]*\bget\b[^{}]*\}\s*=\s*(?:we\.)?i18n/;
const bareCall = /(?:\bi18n\s*\??\.get|\btranslate|(?<![.\w])get)\(/g;
/** `const text = key => we.i18n.get(key)`, with or without a prefix: it would hide its callers' keys. */
const wrapper =
  /\bconst \w+ = \((\w+): string\b[^)]*\)(?:: string)? =>\s*(?:we\.)?i18n\.get\((?:`[^`]*\$\{\1\}`|(?:\w+ \+ )?\1\b)/g;
/** `const buttonConfigMessages = { 'Message id': 'text.key' }`: the settings dialogs look their texts up in these. */
const messageMap = /\bconst \w+Messages = \{[\s\S]*?\}(?: as const)?;$/gm;
const messageKey = /:\s*('[\w.-]+')(?=\s*[,}])/g;
const token = /'(?:[^'\\\n]|\\.)*'|"(?:[^"\\\n]|\\.)*"|`(?:\$\{[^}]*\}|[^`])*`|\?\?|\?\.|[!=]==|\|\||\S/g;

/** The string literals that the expression at `start` can evaluate to, through conditions and constants. */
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
  // A function that ends in between has another variable of that name.
  if (declaration >= 0 && !/^\s{0,2}\};?$/m.test(code.slice(declaration, start)))
    return readKeys(code, declaration + `const ${name} =`.length);
  return tokens.filter(
    (text, index) =>
      /^['"`]./.test(text) &&
      [undefined, '?', ':', '??', '||'].includes(tokens[index - 1]) &&
      [undefined, ':'].includes(tokens[index + 1]),
  );
}

/** A template needs at least one key that fits all its fixed pieces. */
function isKnown(literal: string, keys: Set<string>): boolean {
  const pieces = literal
    .slice(1, -1)
    .replace(/\\(.)/g, '$1')
    .split(/\$\{[^}]*\}/);
  if (pieces.length === 1) return keys.has(pieces[0]);
  const pattern = new RegExp(`^${pieces.map(piece => piece.replace(/\W/g, '\\$&')).join('.*')}$`);
  return [...keys].some(key => pattern.test(key));
}

/** One message per fault, each starting with its line number. */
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
