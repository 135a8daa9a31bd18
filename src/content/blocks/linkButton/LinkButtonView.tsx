/** The view of a link button, and its preview in the editor, which is not a link. */

import { styled } from 'styled-components';
import { withMarkup } from '~/foundation/app/markup';
import { useRenderMark } from '../useRenderMark';
import { type LinkButtonProps, linkButtonClass } from './LinkButtonBlockUtil';

/** The colours come from content. As inline style values they cannot inject other styles. */
const getLook = ({ label, backgroundColor, textColor }: LinkButtonProps) => ({
  className: `${linkButtonClass} ui-commons__button-widget`,
  style: { backgroundColor, color: textColor },
  ...withMarkup(label),
});

export function LinkButtonView(props: LinkButtonProps) {
  useRenderMark('render_button_widget');
  return (
    <LinkButton
      {...getLook(props)}
      href={props.link}
      target="_blank"
      rel="noopener noreferrer"
      tabIndex={0}
    />
  );
}

export const LinkButtonPlaceholder = (props: LinkButtonProps) => (
  <Placeholder as="span" {...getLook(props)} />
);

const LinkButton = styled.a`
  display: inline-block;
  max-width: 100%;
  min-height: 40px;
  padding: 9px 20px;
  border-radius: 20px;
  background-color: var(--branch);
  color: var(--branch-text);
  font: 600 15px / 22px var(--font);
  text-align: center;
  vertical-align: top;
  overflow-wrap: anywhere;
  user-select: none;
  transition: opacity 150ms ease-out;

  &&& {
    text-decoration: none;
  }

  &:is(:focus, :active),
  .mouse &:hover {
    opacity: 0.85;
  }

  && > p {
    margin: 0;
  }
`;

const Placeholder = styled(LinkButton)`
  cursor: move;
`;
