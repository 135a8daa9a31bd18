/** Writes two style elements of the start page: safe-area insets, and rules for individual pages. */
import { NativeBridge } from '~/foundation/runtime/NativeBridge';

type Rules = Record<string, Record<string, string | number>>;

let lastInlineStyles = '';

/** Styles only use the properties "--custom-safe-area-inset-…"; their values depend on the shell. */
export function applySafeAreaInsets() {
  const element = document.getElementById('safe-area-styles');
  if (!element) return;
  const declarations = ['top', 'bottom', 'left', 'right'].map(side => {
    const fallback = NativeBridge.isSecondaryBridge ? `env(safe-area-inset-${side}, 0px)` : '0px';
    return `--custom-safe-area-inset-${side}: var(--safe-area-inset-${side}, ${fallback});`;
  });
  element.textContent = `:root {\n${declarations.join('\n')}\n}`;
}

export function applyInlineStyles(rules?: Rules | string | null) {
  const text = withoutScripts(typeof rules === 'object' && rules ? toStyleText(rules) : (rules ?? ''));
  if (text && text === lastInlineStyles) return;
  const element = document.getElementById('inline-styles');
  if (!element) return;
  element.textContent = text;
  lastInlineStyles = text;
}

/** Repeats the removal, as the remaining characters may form the scheme again. */
function withoutScripts(text: string): string {
  const rest = text.replace(/javascript:/gi, '');
  return rest === text ? text : withoutScripts(rest);
}

const toStyleText = (rules: Rules) =>
  Object.entries(rules)
    .map(([selector, declarations]) => {
      const texts = Object.entries(declarations).map(([property, value]) => `${property}:${value};`);
      return `${selector}{${texts.join('')}}`;
    })
    .join('');
