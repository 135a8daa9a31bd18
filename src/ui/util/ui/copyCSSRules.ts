/** Copies the rules of a style sheet, also to another document, such as the editor's frame. */
export function copyCSSRules(source?: HTMLStyleElement | null, target?: HTMLStyleElement | null) {
  const sheet = target?.sheet;
  if (!sheet) return;
  for (const rule of source?.sheet?.cssRules ?? []) sheet.insertRule(rule.cssText, sheet.cssRules.length);
}
