/** Selects which posts of a news feed have a large picture. */
import type { NewsFeedLayout } from '~/content/widgets/newsFeed/feedSettings';
import { LayoutChooser } from '~/ui/widgets/controls/LayoutChooser';
import { useField } from '../form/useField';
import { FieldComponentWrapper } from '../layout/frame';
import { t } from './newsFeedConfigMessages';

/**
 * Connects the layout chooser to a form field: the field's value is the selected layout, and a
 * choice is written back with `setValue`.
 */
interface NewsFeedLayoutChooserProps {
  selected?: NewsFeedLayout;
  onChange: (layout: NewsFeedLayout) => void;
}

/**
 * The value is also part of the picture's file name, so `compact` uses `feed-layout-compact.svg`.
 * Another layout needs a picture named in this way.
 */
const layouts = [
  ['enhanced', 'Enhanced'],
  ['standard', 'Standard'],
  ['compact', 'Compact'],
] as const;

function NewsFeedLayoutChooser(props: NewsFeedLayoutChooserProps) {
  const items = layouts.map(([value, title]) => ({
    value,
    title: t(title),
    image: `/img/shared/feed-layout-${value}.svg`,
  }));
  return <LayoutChooser {...props} items={items} aria-label={t('Layout')} />;
}

/**
 * The inline `display: block` overrides the wrapper's flex column, and with it the vertical
 * centring.
 */
export function LayoutChooserField({ name }: { name: string }) {
  const field = useField<NewsFeedLayout>(name);
  return (
    <FieldComponentWrapper style={{ display: 'block' }}>
      <NewsFeedLayoutChooser selected={field.value} onChange={field.setValue} />
    </FieldComponentWrapper>
  );
}
