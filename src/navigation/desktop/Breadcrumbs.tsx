/**
 * The path to a page as a row of links, for example below a search result. If they do not fit, only the first and last
 * are shown; the dots between them expand the row, which then scrolls.
 */
import { type HTMLAttributes, type MouseEvent, useLayoutEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { ThemeColors } from '~/ui/theme/palette';
import { ThemeProvider } from '~/ui/theme/ThemeProvider';
import { type Breadcrumb, type BreadcrumbClickHandler, BreadcrumbItem } from './BreadcrumbItem';

interface BreadcrumbsProps extends HTMLAttributes<HTMLDivElement> {
  breadcrumbs: Breadcrumb[];
  clickHandler: BreadcrumbClickHandler;
  color?: string;
}

let count = 0;
const createId = () => {
  count += 1;
  return `scroll-${count}`;
};

const stop = (event: MouseEvent) => event.stopPropagation();

export function Breadcrumbs({ breadcrumbs, clickHandler, color, ...rest }: BreadcrumbsProps) {
  const container = useRef<HTMLDivElement>(null);
  const [id] = useState(createId);
  useLayoutEffect(() => {
    if (container.current) collapse(container.current);
  });

  const expand = (event: MouseEvent) => {
    stop(event);
    container.current?.classList.remove('collapsed');
    container.current?.classList.add('scrollable');
  };
  return (
    <ThemeProvider>
      <TrailStyled {...rest} ref={container} $color={color}>
        <input type="checkbox" id={id} onClick={stop} />
        <div className="breadcrumb-scroll-container">
          <div className="trail">
            <DotsStyled type="button" aria-label={we.i18n.get('menu.showall')} onClick={expand}>
              ...
            </DotsStyled>
            {breadcrumbs.map(breadcrumb => (
              <BreadcrumbItem
                key={`${breadcrumb.link} ${breadcrumb.title}`}
                className="breadcrumb-item"
                data={breadcrumb}
                clickHandler={clickHandler}
                color="#bbb"
              />
            ))}
          </div>
        </div>
        {/* Hidden, because keyboard focus scrolls the row anyway. */}
        <div className="scroller" aria-hidden>
          <FlipStyled htmlFor={id} onClick={stop}>
            ⇥
          </FlipStyled>
        </div>
      </TrailStyled>
    </ThemeProvider>
  );
}

function collapse(container: HTMLElement) {
  let width = 0;
  for (const link of container.querySelectorAll('.breadcrumb-item')) {
    width += link.getBoundingClientRect().width;
    if (width <= container.clientWidth) continue;
    container.classList.add('collapsed');
    return;
  }
}

const DotsStyled = styled.button`
  position: relative;
  flex: none;
  order: 1;
  padding-right: 25px;
  font-size: 12px;
  cursor: pointer;
  transition:
    padding 0.2s,
    margin 0.2s;

  .mouse &:hover {
    margin-left: 6px;
    padding-right: 30px;
  }

  &::after {
    position: absolute;
    top: 50%;
    right: 11px;
    content: '›';
    pointer-events: none;
    transform: translateY(-50%);
  }

  .mobile & {
    pointer-events: none;
  }
`;

const FlipStyled = styled.label`
  font-size: 12px;
  cursor: pointer;
`;

const TrailStyled = styled.div<{ $color?: string }>`
  display: flex;
  align-items: center;
  overflow: hidden;
  color: ${({ $color, theme }) => $color || theme.colors?.greyLight || ThemeColors.greyLight};

  > input {
    display: none;
  }

  .breadcrumb-scroll-container {
    max-width: 95%;
    margin-right: 10px;
    overflow: auto hidden;
    scrollbar-width: none;
  }

  .breadcrumb-scroll-container::-webkit-scrollbar {
    display: none;
  }

  &:not(.collapsed) ${DotsStyled}, &:not(.scrollable) > .scroller, &.collapsed > .scroller {
    display: none;
  }

  .trail {
    display: flex;
    align-items: center;
    width: max-content;
    min-width: 100%;
    direction: ltr;
  }

  &.collapsed .trail {
    width: auto;
  }

  /* Shows the end of the row. */
  > input:checked + .breadcrumb-scroll-container {
    direction: rtl;
  }

  > input:checked ~ .scroller {
    transform: scaleX(-1);
  }

  &.collapsed .breadcrumb-item:not(:first-of-type, :last-of-type) {
    display: none;
  }

  &.collapsed .breadcrumb-item:last-of-type {
    order: 2;
  }
`;
