/** Chooses a news page or a channel. The form keeps both choices; only that of the chosen kind is stored. */
import { styled } from 'styled-components';
import { type ObjectShape, object, string } from 'yup';
import type { Translator } from '../common/messages';
import {
  type ChannelOption,
  type LabeledOption,
  loadManagedChannelOptions,
  loadNewsPageOptions,
} from '../common/optionLoaders';
import { AsyncSelectField } from '../fields/AsyncSelectField';
import { ConfigRadioField } from '../fields/ConfigRadioField';
import { useField } from '../form/useField';
import { FieldComponentWrapper } from '../layout/frame';

export const ConfigSourceType = { PAGE: 'page', CHANNEL: 'channel' } as const;
export type ConfigSourceType = (typeof ConfigSourceType)[keyof typeof ConfigSourceType];
const { PAGE, CHANNEL } = ConfigSourceType;

export interface NewsSourceValues {
  sourceType: ConfigSourceType;
  newsPageId?: LabeledOption;
  channelId?: ChannelOption;
}

type SourceTranslator = Translator<'News Page' | 'Channel' | 'Search channel...' | 'Search news page...'>;

/** A source without a title counts as not chosen. */
function requiredOption(label: string) {
  const text = string().required().label(label);
  return object({ value: text, label: text }).required().label(label);
}

export const createSourceSchema = ({ sourceType }: NewsSourceValues, t: SourceTranslator): ObjectShape =>
  sourceType === CHANNEL
    ? { channelId: requiredOption(t('Channel')) }
    : { newsPageId: requiredOption(t('News Page')) };

export const toStoredSource = ({ sourceType, newsPageId, channelId }: NewsSourceValues) => ({
  newspageId: sourceType === PAGE ? newsPageId?.value : undefined,
  channelId: sourceType === CHANNEL ? channelId?.value : undefined,
});

export function NewsSourceField({ t }: { t: SourceTranslator }) {
  const isChannel = useField<ConfigSourceType>('sourceType').value === CHANNEL;
  const name = isChannel ? 'channelId' : 'newsPageId';
  return (
    <ChoicesAndField>
      <ConfigRadioField name="sourceType" value={PAGE} label={t('News Page')} />
      <ConfigRadioField name="sourceType" value={CHANNEL} label={t('Channel')} />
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

/** Radio buttons or a switch, and below them the field that belongs to the choice. */
export const ChoicesAndField = styled(FieldComponentWrapper)`
  padding-top: 8px;

  > label + div {
    margin-top: 8px;
  }
`;
