/** The settings of quick links displayed as a list. */
import { commonConfigMessages, createTranslator } from '../common/messages';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { ConfigSection } from '../layout/ConfigSection';
import {
  createDefaultLinks,
  createLinksSchema,
  type LinksConfigValues,
  LinksFieldArray,
} from './LinksFieldArray';

const linkListConfigMessages = {
  ...commonConfigMessages,
  'Link list widget': 'widgets.config.link-list.heading',
  'You have to add at least one link': 'widgets.config.link-list.errors.min-links',
  Links: 'widgets.config.link-list.links',
  Link: 'widgets.config.link-list.link',
  Icon: 'widgets.config.link-list.icon',
  'Add link': 'widgets.config.link-list.add-link',
} as const;
const t = createTranslator(linkListConfigMessages);

export const LinkListConfigDialog = (props: ConfigDialogProps<LinksConfigValues>) => (
  <ConfigDialog
    {...props}
    title={t('Link list widget')}
    width={600}
    defaults={createDefaultLinks()}
    createSchema={() => ({ links: createLinksSchema(t) })}
  >
    <ConfigSection title={t('Links')}>
      <LinksFieldArray t={t} />
    </ConfigSection>
  </ConfigDialog>
);
