/** Pictures, attachments and videos of a text as a justified grid that can be collapsed and expanded. */
import { memo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import {
  calculateLayout,
  type GridGalleryItem,
  generateRenderSrc,
  getMinAspectRatio,
  type LayoutOptions,
} from './layout';
import { Tile } from './tiles';

export interface GridGalleryProps extends Omit<LayoutOptions, 'collapsed'> {
  data: GridGalleryItem[];
  /** Whether a collapsible gallery starts collapsed. Only false prevents it. */
  collapsed?: boolean;
  /** Called when one of the gallery's videos starts. */
  onPlayVideo?: () => void;
}

function Gallery({ data, collapsed: initial, onPlayVideo, ...options }: GridGalleryProps) {
  const [collapsed, setCollapsed] = useState(!!options.collapsible && initial !== false);
  const rows = calculateLayout(data, { ...options, collapsed });
  const grid = useRef<HTMLDivElement>(null);
  /**
   * Moves the focus along with the tile, which is now in another row. The page scrolls to it only for keyboard users.
   */
  const toggle = () => {
    flushSync(() => setCollapsed(!collapsed));
    const preventScroll = document.body.classList.contains('using-mouse');
    grid.current?.querySelector<HTMLElement>('.type-collapse button')?.focus({ preventScroll });
  };
  if (!rows.length) return null;
  return (
    <Grid className="grid-gallery" ref={grid} $space={App.isCompact ? 3 : 5}>
      {rows.map((row, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: rows have no identity of their own.
        <div className="grid-gallery-row" key={index}>
          {row.items.map((item, place) => (
            <Tile
              // biome-ignore lint/suspicious/noArrayIndexKey: the same picture can be in a row twice.
              key={`${place} ${item.type} ${item.filename}`}
              item={item}
              isCollapsed={collapsed}
              onToggle={toggle}
              onPlayVideo={onPlayVideo}
            />
          ))}
        </div>
      ))}
    </Grid>
  );
}

export const GridGallery = Object.assign(memo(Gallery), { getMinAspectRatio, generateRenderSrc });

const Grid = styled.div<{ $space: number }>`
  display: grid;
  gap: ${({ $space }) => $space}px;
  width: 100%;
  margin-top: 1em;

  .grid-gallery-row {
    display: flex;
    gap: ${({ $space }) => $space}px;
  }
`;
