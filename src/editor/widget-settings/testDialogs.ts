/** For unit tests: opens settings dialogs and operates them through their accessible names. */
import { afterEach, vi } from 'vitest';
import { renderContent } from '~/content/testContent';
import { loadWidgetClass } from '~/content/widgets/widgetCatalogue';
import { readWidgetValues } from '~/content/widgets/widgetValues';
import { unmount } from '~/foundation/state/dom/mount';
import { parseStored } from '~/ui/util/inertHtml';
import { installWidgetSettings } from '.';

// Dialogs left open would otherwise be found by the next test, whose controls can have the same
// names.
afterEach(() => {
  for (const container of document.querySelectorAll('[id*="config-modal"]')) unmount(container);
});

/** Validation and its effects take several event-loop turns. */
async function settle(action: () => unknown) {
  await action();
  // The turns run one after the other, so work that is scheduled in one of them can finish in a
  // later one.
  for (let turn = 0; turn < 5; turn++) await new Promise(resolve => setTimeout(resolve));
}

/**
 * An aria-label takes precedence, followed by the element that aria-labelledby refers to, the
 * surrounding label and finally the control's own text.
 */
function getName(element: Element) {
  const labelId = element.getAttribute('aria-labelledby');
  const label = labelId ? document.getElementById(labelId) : (element.closest('label') ?? element);
  return element.getAttribute('aria-label') ?? label?.textContent?.trim();
}

/**
 * The name must match completely. Several controls can share one, for example in lists, and are
 * returned in document order, hence the index in press and fill.
 */
export const findControls = (name: string) =>
  [
    ...document.querySelectorAll<HTMLInputElement>('[role="dialog"] :is(input, textarea, select, button)'),
  ].filter(element => getName(element) === name);

/** Dialogs and their parts may still load. */
const waitForControl = (name: string, index: number) =>
  vi.waitFor(() => findControls(name)[index] ?? Promise.reject(new Error(`There is no "${name}".`)));

export const press = (name: string, index = 0) =>
  settle(async () => (await waitForControl(name, index)).click());

/**
 * Replaces the whole text at once and does not simulate single keys.
 */
export const fill = (name: string, text: string, index = 0) =>
  settle(async () => {
    const input = await waitForControl(name, index);
    // React overrides the `value` property of the element itself to track changes. The setter of
    // the prototype bypasses this, so React notices the difference when the event arrives.
    Reflect.set(Object.getPrototypeOf(input), 'value', text, input);
    input.dispatchEvent(
      new Event(input instanceof HTMLSelectElement ? 'change' : 'input', { bubbles: true }),
    );
  });

export const getErrors = () =>
  [...document.querySelectorAll('form [role="alert"]')].map(line => line.textContent);

/**
 * Call `setUpApp` first. Without `stored`, opens the dialog of a new widget. `save` clicks OK and returns the result.
 */
export async function openWidgetDialog(type: string, stored?: string) {
  installWidgetSettings();
  // Stored markup is first rendered as in the editor, and its first widget wrapper supplies both
  // the values and the HTML for the dialog. Without a wrapper the dialog opens as for a new
  // widget.
  const wrapper = stored
    ? (await renderContent(stored, { isEditor: true })).querySelector('[data-react-src]')
    : null;
  const Widget = await loadWidgetClass(`trovane.content.widgets.${type}`);
  const onSave = vi.fn<(markup: string) => void>();
  const options = wrapper ? { widgetWrapperHTML: wrapper.outerHTML, isEdit: true } : {};
  await settle(() =>
    new Widget().renderDialog?.(onSave, undefined, wrapper ? readWidgetValues(wrapper) : undefined, options),
  );
  return {
    async save() {
      await press('OK');
      // Uses the latest call, so a dialog can be saved repeatedly.
      return parseStored(onSave.mock.lastCall?.[0] ?? '').firstElementChild;
    },
  };
}
