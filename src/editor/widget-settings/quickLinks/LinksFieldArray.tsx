/** The links of a link list or of link tiles, as rows with icon, title and target. */
import { nanoid } from 'nanoid';
import { styled } from 'styled-components';
import { array, object, string } from 'yup';
import type { QuickLink } from '~/content/widgets/quickLinks/quickLinkItems';
import { Icon } from '~/ui/icons/Icon';
import { ThemeColors } from '~/ui/theme/palette';
import type { Translator } from '../common/messages';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { ConfigTextField } from '../fields/ConfigTextField';
import { createRequiredTextSchema } from '../fields/createRequiredTextSchema';
import { DraggableListField } from '../fields/DraggableListField';
import { IconPickerField } from '../fields/IconPickerField';
import { NARROW } from '../layout/frame';

export interface LinksConfigValues extends WidgetSettingsValues {
  links: QuickLink[];
  /** Empty colours use the branch's branding. */
  bgColor?: string;
  textColor?: string;
}

type LinksTranslator = Translator<
  'Title' | 'Links' | 'Link' | 'Icon' | 'Add link' | 'You have to add at least one link'
>;

export const createDefaultLinks = () => ({ links: Array.from({ length: 3 }, () => ({ id: nanoid() })) });

export function createLinksSchema(t: LinksTranslator) {
  const link = object({
    id: string().required(),
    title: createRequiredTextSchema(we.i18n.get('Link title')),
    link: createRequiredTextSchema(t('Link')),
  });
  return array(link.required().label(t('Link')))
    .required()
    .min(1, t('You have to add at least one link'))
    .label(t('Links'));
}

export const LinksFieldArray = ({ t }: { t: LinksTranslator }) => (
  <DraggableListField
    name="links"
    addItemLabel={t('Add link')}
    renderItem={(_link, index) => (
      <Row>
        <IconPickerField
          name={`links.${index}.icon`}
          aria-label={t('Icon')}
          formatOptionLabel={({ label }) => label || <NoIcon name="star" />}
          isClearable
          height={48}
          menuPlacement="auto"
          menuPosition="fixed"
          menuPortalTarget={document.body}
        />
        <ConfigTextField
          name={`links.${index}.title`}
          aria-label={we.i18n.get('Link title')}
          placeholder={t('Title')}
          autoComplete="off"
        />
        <ConfigTextField
          name={`links.${index}.link`}
          inputMode="url"
          aria-label={t('Link')}
          placeholder={we.i18n.get('widgets.config.portfolio.url.placeholder')}
        />
      </Row>
    )}
  />
);

/** Shows that the empty select is for icons. */
const NoIcon = styled(Icon)`
  color: ${ThemeColors.textPlaceholder};
  font-size: 16px;
`;

const Row = styled.div`
  display: grid;
  flex: 1;
  grid-template-columns: 65px repeat(2, minmax(0, 1fr));
  align-items: start;
  gap: 5px;

  ${NARROW} {
    grid-template-columns: 65px minmax(0, 1fr);
    padding-bottom: 16px;

    > :last-child {
      grid-column: span 2;
    }
  }
`;
