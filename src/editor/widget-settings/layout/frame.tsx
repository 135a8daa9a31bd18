/** Layout components of the settings dialogs: panel, headings, sections, inputs and footer. */
import { type HTMLAttributes, useId } from 'react';
import { css, styled } from 'styled-components';
import { ThemeColors } from '~/ui/theme/palette';
import { narrowScreenWidth } from '~/ui/theme/StyleHelpers';
import { classNames } from '~/ui/util/classNames';

export const NARROW = `@media (max-width: ${narrowScreenWidth}px)`;

/** `$width` includes the modal's own padding of 24 px. */
export const BaseConfigWrapper = styled.div<{ $width?: number }>`
  width: ${({ $width = 550 }) => $width - 48}px;
  max-width: 100%;
  padding: 16px 26px 26px;
  font: var(--font-text);

  ${NARROW} {
    width: auto;
    padding: 0;
  }
`;

const Heading = styled.h2`
  font: 600 19px / 26px var(--font);
  text-align: center;
`;

/** Also labels the surrounding modal, which may have opened before its content was loaded. */
export function BaseConfigTitle(props: HTMLAttributes<HTMLHeadingElement>) {
  const id = useId();
  return (
    <Heading
      {...props}
      className={classNames('widget-config-title', props.className)}
      id={id}
      ref={heading => heading?.closest('[role="dialog"]')?.setAttribute('aria-labelledby', id)}
    />
  );
}

export const BaseConfigSection = styled.div.attrs({ className: 'ui-commons__base-config-section' })`
  margin-top: 40px;

  ${NARROW} {
    margin-top: 20px;
  }

  .ui-commons__base-config-section + & {
    margin-top: 20px;
    padding-top: 20px;
    border-top: 1px solid var(--hairline);
  }
`;

export const BaseSectionTitle = styled.h3.attrs({ className: 'widget-config-section-title' })`
  margin-bottom: 20px;
  font: 600 16px / 22px var(--font);

  ${NARROW} {
    margin-bottom: 8px;
  }
`;

export const inputLook = css`
  width: 100%;
  min-width: 0;
  height: 48px;
  padding: 0 12px;
  border: 1px solid var(--border);
  border-radius: var(--radius-field);
  background: var(--card);
  text-overflow: ellipsis;
  transition: border-color 150ms ease-out;

  &[aria-invalid='true'] {
    --input-accent: var(--red);

    border-color: var(--red);
  }

  &&:focus {
    border-color: var(--input-accent, var(--branch-mark));
    outline: none;
    box-shadow: 0 0 0 1px var(--input-accent, var(--branch-mark));
  }

  &:disabled {
    background: var(--ground);
    color: var(--text-tertiary);
  }

  /* Phones zoom in on fields with a smaller font. */
  ${NARROW} {
    font-size: 16px;
  }
`;

const editMarker = `url("data:image/svg+xml,${encodeURIComponent(
  `<svg xmlns="http://www.w3.org/2000/svg" width="14" height="14"><path d="M1.5 12.5v-3l8-8 3 3-8 8zM8 3l3 3" fill="none" stroke="${ThemeColors.textTertiary}" stroke-linejoin="round"/></svg>`,
)}")`;

const inlineLook = css`
  height: 24px;
  padding: 0 4px;
  border-radius: 4px;
  background: transparent;

  &:not(:focus, [aria-invalid='true']) {
    border-color: transparent;
  }

  &:hover:not(:focus) {
    padding-right: 22px;
    background: ${editMarker} no-repeat right 4px center;
  }
`;

/** `$inline`: looks like text, with a pencil icon on hover. */
export const BaseConfigInput = styled.input<{ $inline?: boolean }>`
  ${inputLook}
  ${({ $inline }) => $inline && inlineLook}
`;

export const BaseConfigFooter = styled.div`
  display: flex;
  align-items: center;
  justify-content: space-between;
  gap: 20px;
  margin-top: 30px;
`;

export const BaseActionButton = styled.button.attrs<{ $primary?: boolean }>(
  ({ $primary, type = 'button' }) => ({
    type,
    className: $primary ? 'default' : 'light neutral',
  }),
)`
  flex: 1;
  border-color: transparent;
`;

export const FieldComponentWrapper = styled.div`
  display: flex;
  flex-direction: column;
  justify-content: center;
  width: 100%;
  min-width: 0;
  min-height: 48px;
`;

/** Fields side by side with equal widths. */
export const FieldColumns = styled.div`
  display: flex;
  align-items: flex-start;
  gap: 8px;
  width: 100%;
  min-width: 0;
`;
