/** The settings of a portfolio: its panels. Their descriptions are edited in place. */
import { nanoid } from 'nanoid';
import { array, object, string } from 'yup';
import { createRequiredTextSchema } from '../fields/createRequiredTextSchema';
import { DraggableListField } from '../fields/DraggableListField';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { createCropSchema } from '../image/cropInfo';
import { createUploadingSchema } from '../image/useImageUpload';
import { ConfigSection } from '../layout/ConfigSection';
import { PanelFieldItem } from './PanelFieldItem';
import type { PortfolioConfigValues, PortfolioPanelEntry } from './PortfolioConfigValues';
import { t } from './portfolioConfigMessages';

function createSchema() {
  const panel = object({
    id: string().required(),
    title: createRequiredTextSchema(t('Panel title')),
    url: string().label(we.i18n.get('Url')),
    imageUrl: string().label(we.i18n.get('File Url')),
    cropInfo: createCropSchema(),
    isUploading: createUploadingSchema(),
  });
  return {
    panels: array(panel.required().label(we.i18n.get('Panel'))).min(
      1,
      t('You have to add at least one panel'),
    ),
  };
}

const PanelFieldArray = () => (
  <DraggableListField<PortfolioPanelEntry>
    name="panels"
    addItemLabel={t('Add item')}
    itemHeight={125}
    maxItemsBeforeScroll={4}
    renderItem={(panel, index) => <PanelFieldItem panel={panel} index={index} />}
  />
);

export const PortfolioConfigDialog = (props: ConfigDialogProps<PortfolioConfigValues>) => (
  <ConfigDialog
    {...props}
    title={t('Portfolio widget')}
    width={650}
    defaults={{ panels: Array.from({ length: 3 }, () => ({ id: nanoid() })) }}
    createSchema={createSchema}
  >
    <ConfigSection
      title={t('Items')}
      hint={{
        content: t('Images should be in <0/>16:9 format with a size of <0/>at least 1000 x 562 pixels.'),
        ariaLabel: t('Hint: Images should be in 16:9 format with a size of at least 1000 x 562 pixels.'),
      }}
    >
      <PanelFieldArray />
    </ConfigSection>
  </ConfigDialog>
);
