/** The settings of quick links displayed as tiles: colours and links. */
import { styled } from 'styled-components';
import { string } from 'yup';
import { commonConfigMessages, createTranslator } from '../common/messages';
import { BrandingColorField } from '../fields/BrandingColorField';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';
import { BaseSectionTitle, FieldColumns } from '../layout/frame';
import {
  createDefaultLinks,
  createLinksSchema,
  type LinksConfigValues,
  LinksFieldArray,
} from './LinksFieldArray';

const linkTilesConfigMessages = {
  ...commonConfigMessages,
  'Link tiles widget': 'widgets.config.link-tiles.heading',
  'You have to add at least one link': 'widgets.config.link-tiles.errors.min-links',
  Links: 'widgets.config.link-tiles.links',
  Link: 'widgets.config.link-tiles.link',
  Icon: 'widgets.config.link-tiles.icon',
  Colors: 'widgets.config.link-tiles.colors.label',
  Background: 'widgets.config.link-tiles.colors.value.background',
  Text: 'widgets.config.link-tiles.colors.value.text',
  'Branding color': 'widgets.config.link-tiles.colors.value.branding-color',
  'Set branding color': 'widgets.config.link-tiles.colors.value.set-branding-color',
  'Add link': 'widgets.config.link-tiles.add-link',
} as const;
const t = createTranslator(linkTilesConfigMessages);

const createSchema = () => ({ bgColor: string(), textColor: string(), links: createLinksSchema(t) });

export function LinkTilesConfigDialog(props: ConfigDialogProps<LinksConfigValues>) {
  const texts = { placeholder: t('Branding color'), resetLabel: t('Set branding color') };
  return (
    <ConfigDialog
      {...props}
      title={t('Link tiles widget')}
      width={600}
      defaults={createDefaultLinks()}
      createSchema={createSchema}
    >
      <ConfigSection>
        <ConfigFormRow label={t('Colors')}>
          <FieldColumns>
            <BrandingColorField {...texts} name="bgColor" label={t('Background')} kind="background" />
            <BrandingColorField {...texts} name="textColor" label={t('Text')} kind="text" />
          </FieldColumns>
        </ConfigFormRow>
        <LinksTitle>{t('Links')}</LinksTitle>
        <LinksFieldArray t={t} />
      </ConfigSection>
    </ConfigDialog>
  );
}

const LinksTitle = styled(BaseSectionTitle)`
  margin-top: 20px;
`;
