/** Selects a news page or a channel. The form keeps both selections, but only that of the chosen type is stored. */
import type { ObjectShape } from 'yup';
import type { Translator } from '../common/messages';
import {
  type ChannelOption,
  type LabeledOption,
  loadManagedChannelOptions,
  loadNewsPageOptions,
} from '../common/optionLoaders';
import { AsyncSelectField } from '../fields/AsyncSelectField';
import { createOptionSchema } from '../fields/createOptionSchema';
import { useField } from '../form/useField';
import { ChoicesAndField } from './ChoicesAndField';

/**
 * Holds the source part of a news widget's form, from the choice of type through validation to the
 * stored IDs. `sourceType` decides everywhere: which select is shown, which selection is required
 * and which ID is stored. Switching the type therefore does not clear the other selection, and it
 * is still there after switching back.
 */
export const ConfigSourceType = { PAGE: 'page', CHANNEL: 'channel' } as const;
export type ConfigSourceType = (typeof ConfigSourceType)[keyof typeof ConfigSourceType];
const { PAGE, CHANNEL } = ConfigSourceType;

export interface NewsSourceValues {
  sourceType: ConfigSourceType;
  newsPageId?: LabeledOption;
  channelId?: ChannelOption;
}

type SourceTranslator = Translator<'News Page' | 'Channel' | 'Search channel...' | 'Search news page...'>;

/**
 * Only the visible select is validated, so an empty selection of the other type cannot block
 * saving.
 */
export const createSourceSchema = ({ sourceType }: NewsSourceValues, t: SourceTranslator): ObjectShape =>
  sourceType === CHANNEL
    ? { channelId: createOptionSchema(t('Channel')) }
    : { newsPageId: createOptionSchema(t('News Page')) };

/**
 * With the type `channel`, page "p" and channel "c", the result is an undefined `newspageId` and
 * the `channelId` "c".
 */
export const toStoredSource = ({ sourceType, newsPageId, channelId }: NewsSourceValues) => ({
  newspageId: sourceType === PAGE ? newsPageId?.value : undefined,
  channelId: sourceType === CHANNEL ? channelId?.value : undefined,
});

/**
 * The `key` makes React mount a new select when the type changes, so no internal state of the
 * previous one, such as loaded options, carries over.
 */
export function NewsSourceField({ t }: { t: SourceTranslator }) {
  const isChannel = useField<ConfigSourceType>('sourceType').value === CHANNEL;
  const name = isChannel ? 'channelId' : 'newsPageId';
  return (
    <ChoicesAndField name="sourceType" choices={{ [PAGE]: t('News Page'), [CHANNEL]: t('Channel') }}>
      <AsyncSelectField<ChannelOption>
        key={name}
        name={name}
        placeholder={t(isChannel ? 'Search channel...' : 'Search news page...')}
        loadOptions={isChannel ? loadManagedChannelOptions : loadNewsPageOptions}
        isClearable={false}
      />
    </ChoicesAndField>
  );
}
