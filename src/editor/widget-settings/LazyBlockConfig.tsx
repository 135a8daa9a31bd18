/** The content of a block's settings modal. If its code cannot be loaded, the modal closes and an error is shown. */
import { type ComponentType, useEffect, useState } from 'react';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import type { BlockConfigLoader } from './blockDialogs';
import type { BlockConfigProps } from './common/BlockConfig';

export function LazyBlockConfig({ load, ...props }: BlockConfigProps & { load: BlockConfigLoader }) {
  const [Config, setConfig] = useState<ComponentType<BlockConfigProps>>();
  const { closeModal } = props;
  useEffect(() => {
    load().then(
      loaded => setConfig(() => loaded),
      error => {
        closeModal();
        reportLoadFailure(error);
      },
    );
  }, [load, closeModal]);
  return Config ? <Config {...props} /> : null;
}
