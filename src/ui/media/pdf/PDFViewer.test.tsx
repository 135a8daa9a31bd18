// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { mount } from '~/foundation/state/dom/mount';
import { PDFViewer } from './PDFViewer';

/**
 * The viewer runs here against a replaced document opener, so neither the PDF renderer nor its
 * worker is needed. The mock's factory runs before this module's own constants exist, hence the
 * hoisted object. It is copied at each opening, so a test has to set the page count before it
 * mounts the viewer. With zero pages, the first test renders no page component.
 */
const pdf = vi.hoisted(() => ({ numPages: 0, ratio: 1, readText: async () => '' }));
vi.mock('./openDocument', () => ({ openDocument: async () => ({ ...pdf }) }));

test('limits the zoom, and closes on a click beside the document', async () => {
  Object.assign(we, { i18n: { get: (key: string) => key } });
  window.scrollTo = vi.fn() as never;
  const domNode = document.createElement('div');
  const onLoadSuccess = vi.fn();
  const props = { domNode, domContainer: document.body, file: 'a.pdf', documentName: 'a', width: 800 };
  mount(domNode, <PDFViewer {...props} onLoadSuccess={onLoadSuccess} closeOnOverlayClick />);
  await vi.waitFor(() => expect(onLoadSuccess).toHaveBeenCalled());

  const find = (part: string) => document.querySelector<HTMLElement>(`.ui-commons__pdf-viewer__${part}`);
  // Yields after each click so that the new scale is rendered before the attribute is read again;
  // the cap of 20 ends the loop if the button never becomes disabled.
  const countClicks = async (label: string) => {
    const button = document.querySelector<HTMLElement>(`[aria-label="${label}"]`);
    let clicks = 0;
    for (; button?.getAttribute('aria-disabled') === 'false' && clicks < 20; clicks += 1) {
      button.click();
      await Promise.resolve();
    }
    return clicks;
  };
  await vi.waitFor(() => expect(find('document')).not.toBeNull());
  // Five steps of 0.2 lead from 1 to about 2, then nine lead down to about 0.2.
  expect([await countClicks('icons.zoom-in'), await countClicks('icons.zoom-out')]).toEqual([5, 9]);
  find('document')?.click();
  expect(find('wrapper')).not.toBeNull();
  find('bottom-bar')?.click();
  expect(find('wrapper')).toBeNull();
});

test('a document that claims countless pages gets further ones when its end comes near', async () => {
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  pdf.numPages = 300_000;
  const domNode = document.createElement('div');
  const props = { domNode, domContainer: document.body, file: 'a.pdf', documentName: 'a', width: 800 };
  mount(domNode, <PDFViewer {...props} />);
  const countPages = () => document.querySelectorAll('.ui-commons__pdf-viewer__page-wrapper').length;
  await vi.waitFor(() => expect(countPages()).toBe(2000));
  const scroller = document.querySelector('.ui-commons__pdf-viewer__document-wrapper')!;
  // jsdom has no layout, so all scroll measures are 0; a height of 800 makes the check 0 < 2400
  // true.
  vi.spyOn(scroller, 'clientHeight', 'get').mockReturnValue(800);
  scroller.dispatchEvent(new Event('scroll'));
  await vi.waitFor(() => expect(countPages()).toBe(4000));
});
