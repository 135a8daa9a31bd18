/** One link of a breadcrumb trail. */
import type { AnchorHTMLAttributes, MouseEventHandler } from 'react';
import { styled } from 'styled-components';
import { ThemeColors } from '~/ui/theme/palette';
import { toPlainText } from '~/ui/util/text/plainText';
import uiUtil from '~/ui/util/ui';

export interface Breadcrumb {
  /** The title as stored. */
  title?: string;
  link?: string;
}

export type BreadcrumbClickHandler = (breadcrumb: Breadcrumb) => MouseEventHandler<HTMLAnchorElement>;

interface BreadcrumbItemProps extends AnchorHTMLAttributes<HTMLAnchorElement> {
  data: Breadcrumb;
  clickHandler: BreadcrumbClickHandler;
}

export function BreadcrumbItem({ data, clickHandler, color, ...rest }: BreadcrumbItemProps) {
  if (!data.title) return null;
  return (
    <LinkStyled
      {...rest}
      tabIndex={0}
      href={uiUtil.parseInternalLink(null, data.link) ?? undefined}
      onClick={clickHandler(data)}
      $color={color}
    >
      <TitleStyled>{toPlainText(data.title)}</TitleStyled>
    </LinkStyled>
  );
}

const LinkStyled = styled.a<{ $color?: string }>`
  position: relative;
  flex: none;
  max-width: 100%;
  min-height: 14px;
  padding-right: 25px;
  font-size: 12px;
  white-space: nowrap;

  &,
  &:visited {
    color: ${({ $color }) => $color};
  }

  &:not(:last-child)::after {
    position: absolute;
    top: 50%;
    right: 11px;
    content: '›';
    pointer-events: none;
    transform: translateY(-50%);
  }
`;

const TitleStyled = styled.span`
  display: block;
  max-height: 34px;
  overflow: hidden;
  color: ${({ theme }) => theme.colors?.textTertiary ?? ThemeColors.textTertiary};
  font-size: 13px;
  line-height: 16px;
  text-overflow: ellipsis;
`;
