/** A row of a settings dialog: a label with an optional hint, and its fields. */
import { createContext, type ReactNode, useContext, useId } from 'react';
import { styled } from 'styled-components';
import { NARROW } from './frame';
import { HintTooltip, type HintTooltipProps } from './HintTooltip';

export interface ConfigFormRowProps {
  label?: ReactNode;
  hint?: HintTooltipProps;
  /** Places the label above the fields. */
  twoLines?: boolean;
  wrapContent?: boolean;
  noColon?: boolean;
  /** Greys out the label; the caller has to disable the fields. */
  disabled?: boolean;
  children?: ReactNode;
}

/** Id of the label that applies to the fields inside. */
export const RowLabelId = createContext<string | undefined>(undefined);

/** Returns the attributes that label a field: with its own label, that of its row, or its placeholder. */
export function useFieldLabel(label?: string, placeholder?: ReactNode) {
  const rowLabelId = useContext(RowLabelId);
  if (!label && rowLabelId) return { 'aria-labelledby': rowLabelId };
  return { 'aria-label': label ?? (typeof placeholder === 'string' ? placeholder : undefined) };
}

export function ConfigFormRow({
  label,
  hint,
  twoLines,
  wrapContent,
  noColon,
  disabled,
  children,
}: ConfigFormRowProps) {
  const id = useId();
  return (
    <Row $twoLines={twoLines}>
      <Label className="ui-commons__config-input__label" $disabled={disabled}>
        {label && <span id={id}>{label}</span>}
        <LabelEnd>
          {label && !noColon && ':'}
          {hint && <HintTooltip {...hint} className="ui-commons__config-input__hint" />}
        </LabelEnd>
      </Label>
      <Content $wrap={wrapContent}>
        <RowLabelId value={label ? id : undefined}>{children}</RowLabelId>
      </Content>
    </Row>
  );
}

const Row = styled.div<{ $twoLines?: boolean }>`
  display: grid;
  grid-template-columns: ${({ $twoLines }) => ($twoLines ? '' : '190px')} minmax(0, 1fr);
  align-items: start;
  margin-top: 8px;

  ${NARROW} {
    grid-template-columns: minmax(0, 1fr);

    &:has(> * > .ui-commons__toggle-switch__wrapper) {
      grid-template-columns: minmax(0, 1fr) auto;
      align-items: center;
    }
  }
`;

const Label = styled.div<{ $disabled?: boolean }>`
  padding: 13px 12px 13px 0;
  color: var(${({ $disabled }) => ($disabled ? '--text-tertiary' : '--text-secondary')});

  ${NARROW} {
    padding-block: 6px;

    &:has(> :only-child:empty) {
      display: none;
    }
  }
`;

/** Keeps the hint on the same line as the last word. */
const LabelEnd = styled.span`
  white-space: nowrap;
`;

const Content = styled.div<{ $wrap?: boolean }>`
  display: flex;
  flex-wrap: ${({ $wrap }) => ($wrap ? 'wrap' : 'nowrap')};
  align-items: center;
  min-height: 48px;
`;
