/** Shows the browser runtime's action sheet and confirm dialog. Loaded when one of them is first needed. */
import { type ReactNode, useEffect } from 'react';
import { mount, unmount } from '../../state/dom/mount';
import type { ConfirmOptions, SheetOptions } from '../RuntimeAdapter';
import { ActionSheet } from './ActionSheet';
import { Layer } from './Layer';
import { WebRuntimeConfirm } from './WebRuntimeConfirm';

export async function showActionSheet<T>(container: Element, options: SheetOptions<T>): Promise<T | null> {
  return showAlone<T | null>(container, null, finish => (
    <Layer>
      <ActionSheet {...options} onClose={() => unmount(container)} onFinish={finish} />
    </Layer>
  ));
}

export async function showConfirm(container: Element, options: ConfirmOptions): Promise<boolean> {
  return showAlone(container, false, finish => {
    const end = (isConfirmed: boolean) => {
      finish(isConfirmed);
      unmount(container);
    };
    return (
      <WebRuntimeConfirm
        {...options}
        description={options.message}
        isShown
        onSubmit={() => end(true)}
        onClose={() => end(false)}
      />
    );
  });
}

/** Unmounts what the container still shows, which then resolves as cancelled. */
async function showAlone<T>(
  container: Element,
  cancelled: T,
  renderContent: (finish: (result: T | Promise<T>) => void) => ReactNode,
): Promise<T> {
  const { BaseProviders } = await import('~/ui/BaseProviders');
  unmount(container);
  return new Promise(resolve => {
    mount(
      container,
      <BaseProviders>
        {renderContent(resolve)}
        <AtEnd run={() => resolve(cancelled)} />
      </BaseProviders>,
    );
  });
}

function AtEnd({ run }: { run: () => void }) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the end counts
  useEffect(() => run, []);
  return null;
}
