/** For unit tests: renders stored markup as readers and the editor see it, and reads it back like the editor. */
import { afterEach, expect } from 'vitest';
import { parseStored } from '~/ui/util/inertHtml';
import { sanitize } from '~/ui/util/ui/html';
import contentBlockRegistry from './blocks/ContentBlockRegistry';
import { WidgetMgr } from './widgets/WidgetMgr';
import { loadWidgetClass } from './widgets/widgetCatalogue';
import { readWidgetValues } from './widgets/widgetValues';

const cleanUps: (() => void)[] = [];
afterEach(() => {
  for (const cleanUp of cleanUps.splice(0)) cleanUp();
});

/** Returns a widget's markup with the attributes that `getCode` always writes. `attributes` can override them. */
export function widgetMarkup(type: string, attributes: Record<string, string> = {}, html = ''): string {
  const element = parseStored(html);
  const name = `trovane.content.${type === 'VideoBlock' ? 'video' : 'widgets'}.${type}`;
  const all = { src: `internal://${name}`, type, title: '', ...attributes };
  for (const [key, value] of Object.entries(all))
    element.setAttribute(key === 'class' || key === 'style' ? key : `data-widget-${key}`, value);
  return element.outerHTML;
}

/** Call `setUpApp` first. Resolves when all widgets and blocks have rendered. */
export async function renderContent(
  html: string,
  { isEditor = false, isContentPage = false } = {},
): Promise<HTMLElement> {
  contentBlockRegistry.defineBlocks();
  const root = document.createElement('div');
  root.className = isEditor ? 'mce-content-body' : 'page';
  root.innerHTML = sanitize(html);
  document.body.append(root);
  const manager = new WidgetMgr('test', isEditor, isContentPage);
  cleanUps.push(() => {
    manager.dispose();
    root.remove();
  });
  await manager.render(root);
  return root;
}

/**
 * Returns the stored form of the editor's content: unmounts blocks from the inside out, and lets widgets write their
 * code.
 */
export async function readContent(root: HTMLElement): Promise<string> {
  const copy = root.cloneNode(true) as HTMLElement;
  for (const element of [...copy.querySelectorAll<Element & { unmount?(): void }>('*')].reverse())
    element.unmount?.();
  const next = () => copy.querySelector('[data-react-src]');
  for (let wrapper = next(); wrapper; wrapper = next()) {
    const Widget = await loadWidgetClass(wrapper.getAttribute('data-react-src') ?? '');
    wrapper.outerHTML = new Widget().getCode?.(readWidgetValues(wrapper) ?? {}, wrapper.outerHTML) ?? '';
  }
  return copy.innerHTML;
}

function sortAttributes(html: string): string {
  const root = parseStored(html);
  for (const element of root.querySelectorAll('*'))
    for (const attribute of [...element.attributes].sort((a, b) => a.name.localeCompare(b.name)))
      element.setAttributeNode(element.removeAttributeNode(attribute));
  return root.innerHTML;
}

/**
 * Renders stored markup in the editor, reads it back and compares it with `expected`, ignoring the order of attributes.
 */
export async function expectRoundTrip(stored: string, expected = stored) {
  const written = await readContent(await renderContent(stored, { isEditor: true }));
  expect(sortAttributes(written)).toBe(sortAttributes(expected));
}
