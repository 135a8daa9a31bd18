/** Chooses which posts of a news feed show their picture large. */
import type { NewsFeedLayout } from '~/content/widgets/newsFeed/feedSettings';
import { LayoutChooser } from '~/ui/widgets/controls/LayoutChooser';
import { useField } from '../form/useField';
import { FieldComponentWrapper } from '../layout/frame';
import { t } from './newsFeedConfigMessages';

export function LayoutChooserField({ name }: { name: string }) {
  const field = useField<NewsFeedLayout>(name);
  const titles = { enhanced: t('Enhanced'), standard: t('Standard'), compact: t('Compact') };
  const items = (['enhanced', 'standard', 'compact'] as const).map(value => ({
    value,
    title: titles[value],
    image: `/img/shared/feed-layout-${value}.svg`,
  }));
  return (
    <FieldComponentWrapper style={{ display: 'block' }}>
      <LayoutChooser
        items={items}
        selected={field.value}
        onChange={field.setValue}
        aria-label={t('Layout')}
      />
    </FieldComponentWrapper>
  );
}
