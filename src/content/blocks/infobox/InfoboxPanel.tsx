/** The view of an infobox: coloured border, icon, heading and text. */

import { styled } from 'styled-components';
import { withMarkup } from '~/foundation/app/markup';
import { Icon } from '~/ui/icons/Icon';
import type { IconName } from '~/ui/icons/IconChar';
import { type InfoboxContent, type InfoboxType, normalizeInfoboxType } from './infoboxMarkup';

export interface InfoboxProps extends InfoboxContent {
  type?: string;
}

const CLASS = 'ui-commons__infobox-widget';

export const infoboxLooks: Record<InfoboxType, { color: string; icon: IconName }> = {
  info: { color: '#42a5f5', icon: 'info' },
  warning: { color: '#f9667d', icon: 'attention' },
  idea: { color: '#ffdc00', icon: 'light' },
};

export function InfoboxPanel({ type: storedType, title, text }: InfoboxProps) {
  const type = normalizeInfoboxType(storedType);
  const { color, icon } = infoboxLooks[type];
  return (
    <Panel className={CLASS} role="note" $color={color}>
      <Badge className={`${CLASS}__icon-${type}`}>
        <Icon name={icon} />
      </Badge>
      {title && (
        <Title className={`${CLASS}__title`} data-infobox-title="">
          {title}
        </Title>
      )}
      {text && <Text className={`${CLASS}__content`} data-infobox-content="" {...withMarkup(text)} />}
    </Panel>
  );
}

const NARROW = '@media (max-width: 600px)';
/** The icon is above the text, where long words would break next to it. */
const NARROW_COLUMN = '@container column (width < 300px)';

const Panel = styled.div<{ $color: string }>`
  --infobox-color: ${({ $color }) => $color};

  position: relative;
  display: grid;
  align-content: center;
  gap: 4px;
  min-height: 80px;
  padding: 16px 16px 16px 66px;
  border-left: 3px solid var(--infobox-color);
  overflow-wrap: anywhere;

  ${NARROW} {
    padding-left: 58px;
    border-left-width: 7px;
  }

  ${NARROW_COLUMN} {
    padding: 12px;
  }
`;

const Badge = styled.div`
  position: absolute;
  top: 20px;
  left: 14px;
  display: grid;
  place-content: center;
  width: 38px;
  height: 38px;
  border-radius: 50%;
  background: var(--infobox-color);
  color: var(--text);
  font-size: 22px;
  line-height: 1;

  ${NARROW} {
    left: 9px;
  }

  ${NARROW_COLUMN} {
    position: static;
    margin-bottom: 4px;
  }
`;

const Title = styled.div`
  color: var(--text);
  font: var(--font-first-card-title);

  ${NARROW} {
    font-size: 19px;
    line-height: 26px;
  }
`;

const Text = styled.div`
  color: var(--text-secondary);
  font: var(--font-text);

  && p {
    min-height: 1lh;
    margin: 0;
  }
`;
