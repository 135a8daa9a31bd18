/** The views of an accordion: expandable panels for readers, editable boxes in the editor. */

import { type KeyboardEvent, useState } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { type Markup, withMarkup } from '~/foundation/app/markup';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { Icon } from '~/ui/icons/Icon';
import { editorMarkup } from '../../editorMarkup';
import { useRenderMark } from '../useRenderMark';
import type { AccordionPanel } from './accordionPanels';
import { initialPanelStates, useAccordionItems } from './useAccordionItems';

export interface AccordionProps {
  panels: AccordionPanel[];
  autoCollapse?: boolean;
  expandFirstByDefault?: boolean;
  headingLevel?: number;
}

/** Reads the markup only once: rendering it again would destroy the widgets and the caret inside it. */
function usePanelMarkup(panels: AccordionPanel[], empty: Markup | '' = '') {
  const [markup] = useState(() =>
    panels.map(({ title, content }, id) => ({
      id,
      title: withMarkup(title || empty),
      content: withMarkup(content || empty),
    })),
  );
  return markup;
}

/** The app's global key handler runs only in accessibility mode, and must not click a second time. */
function clickByKey(event: KeyboardEvent<HTMLElement>) {
  if (event.target !== event.currentTarget || !Accessibility.isTriggerKey(event.nativeEvent)) return;
  event.preventDefault();
  event.stopPropagation();
  event.currentTarget.click();
}

export function AccordionView({
  panels,
  autoCollapse,
  expandFirstByDefault,
  headingLevel = 2,
}: AccordionProps) {
  useRenderMark('render_accordion');
  const { states, contents, toggleItem, finishTransition } = useAccordionItems(
    initialPanelStates(panels, expandFirstByDefault),
    !autoCollapse,
  );
  return usePanelMarkup(panels).map(({ id, title, content }) => {
    const { expanded, height } = states[id];
    return (
      <Panel key={id} data-panel="">
        <Heading role="heading" aria-level={headingLevel} onClick={() => toggleItem(id)}>
          <Title
            data-title=""
            role="button"
            tabIndex={0}
            aria-expanded={expanded}
            onKeyDown={clickByKey}
            {...title}
          />
          <Expander name="down" />
          {/* The search within the page clicks this button: early iOS let scripts click nothing else. */}
          {App.isIOS && <button type="button" style={{ display: 'none' }} />}
        </Heading>
        <Content
          data-content=""
          ref={element => {
            contents.current[id] = element;
          }}
          style={{ height }}
          $isExpanded={expanded}
          onTransitionEnd={({ target, currentTarget }) => target === currentTarget && finishTransition(id)}
          {...content}
        />
      </Panel>
    );
  });
}

export function AccordionEditorView({ panels }: Pick<AccordionProps, 'panels'>) {
  return usePanelMarkup(panels, editorMarkup.bogusLineBreak).map(({ id, title, content }) => (
    <EditorPanel key={id} data-panel="">
      <div data-title="" contentEditable {...title} />
      <div data-content="" contentEditable {...content} />
    </EditorPanel>
  ));
}

const Panel = styled.div`
  & + & {
    border-top: 1px solid var(--border);
  }
`;

const Heading = styled.div`
  position: relative;
  cursor: pointer;
`;

const Title = styled.div`
  min-height: 56px;
  padding: 16px 36px 16px 0;
  font: 600 17px / 24px var(--font);

  && > * {
    margin: 0;
  }

  @container column (width < 240px) {
    padding-right: 26px;
    font-size: 15px;
    line-height: 22px;
  }
`;

const Expander = styled(Icon)`
  position: absolute;
  right: 0;
  bottom: 16px;
  color: var(--text-secondary);
  font-size: 20px;
  line-height: 24px;
  transition: rotate 0.2s;

  [aria-expanded='true'] + & {
    rotate: 180deg;
  }
`;

/** The margin leaves space for the shadows and focus outlines of the content. */
const Content = styled.div<{ $isExpanded: boolean }>`
  --page-inset: 0px;

  margin-inline: -6px;
  padding-inline: 6px;
  overflow: hidden;
  color: var(--text-secondary);
  visibility: ${({ $isExpanded }) => ($isExpanded ? 'inherit' : 'hidden')};
  transition:
    height 0.2s cubic-bezier(0, 1, 0.5, 1),
    visibility 0s ${({ $isExpanded }) => ($isExpanded ? 0 : 0.2)}s;

  & > img {
    display: block;
    margin-top: 1em;
  }

  && > :first-child {
    margin-top: 0;
  }

  &::after {
    display: block;
    height: 16px;
    content: '';
  }
`;

const EditorPanel = styled.div`
  display: flex;
  flex-direction: column;
  gap: 4px;

  & + & {
    margin-top: 12px;
  }

  & > div {
    padding: 8px;
    border: 1px dashed lightblue;
    cursor: text;
    user-select: text;
  }

  & > [data-title] {
    font-weight: 700;
  }

  & > div > img {
    margin-top: 1em;
  }

  && > div > :first-child {
    margin-top: 0;
  }
`;
