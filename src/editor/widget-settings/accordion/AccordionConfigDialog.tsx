/** The settings of an accordion: the titles and the order of its panels. Their content is edited in place. */
import { nanoid } from 'nanoid';
import { array, object, string } from 'yup';
import { commonConfigMessages, createTranslator } from '../common/messages';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { ConfigTextField } from '../fields/ConfigTextField';
import { DraggableListField } from '../fields/DraggableListField';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { ConfigSection } from '../layout/ConfigSection';
import type { AccordionPanelEntry } from './panelEntries';

/**
 * Renders a form whose value is a list of panels, with one title field for each row. Field names
 * tie the parts together: the list is bound to "panels", and each row to a title inside it. The
 * schema requires at least one panel, but lets titles stay empty.
 */
export interface AccordionConfigValues extends WidgetSettingsValues {
  panels: AccordionPanelEntry[];
}

/**
 * The keys are the English texts passed to t, so rewording one means changing its calls as well.
 */
const accordionConfigMessages = {
  ...commonConfigMessages,
  'Accordion widget': 'widgets.config.accordion.heading',
  Panels: 'widgets.config.accordion.panels',
  Panel: 'widgets.config.accordion.panel',
  'Panel title': 'widgets.config.accordion.panel-title.placeholder',
  'You have to add at least one panel': 'widgets.config.accordion.errors.min-panels',
  'Add panel': 'widgets.config.accordion.add-panel',
} as const;
const t = createTranslator(accordionConfigMessages);

const createSchema = () => ({
  panels: array(object({ id: string().required() }).label(t('Panel'))).min(
    1,
    t('You have to add at least one panel'),
  ),
});

/**
 * Rows are bound by position, not by ID: the second panel has index 1 and edits panels.1.title.
 */
const AccordionPanelsField = () => (
  <DraggableListField
    name="panels"
    addItemLabel={t('Add panel')}
    renderItem={(_panel, index) => (
      <ConfigTextField name={`panels.${index}.title`} placeholder={t('Panel title')} autoComplete="off" />
    )}
  />
);

/**
 * The default list holds one panel with a new ID, which already meets the schema's minimum. Props
 * are spread first, so callers cannot override the title, the defaults or the schema.
 */
export const AccordionConfigDialog = (props: ConfigDialogProps<AccordionConfigValues>) => (
  <ConfigDialog
    {...props}
    title={t('Accordion widget')}
    defaults={{ panels: [{ id: nanoid() }] }}
    createSchema={createSchema}
  >
    <ConfigSection title={t('Panels')}>
      <AccordionPanelsField />
    </ConfigSection>
  </ConfigDialog>
);
