/** The texts of selects, including those for screen readers; the select library only has English ones. */
import type { AriaLiveMessages, GroupBase } from 'react-select';

type Messages = AriaLiveMessages<unknown, boolean, GroupBase<unknown>>;

/** Only names are needed: browsers announce the role, the state and the keys of a list by themselves. */
const ariaLiveMessages: Messages = {
  guidance: () => '',
  onChange: ({ label = '', labels }) => label || labels.join(', '),
  // Only Apple's screen reader does not announce the highlighted option by itself.
  onFocus: ({ context, label = '', isAppleDevice }) => (context === 'value' || isAppleDevice ? label : ''),
  onFilter: ({ resultsMessage }) => resultsMessage,
};

export const selectTexts = {
  noOptionsMessage: () => we.i18n.get('selects.no-options'),
  loadingMessage: () => we.i18n.get('selects.loading'),
  screenReaderStatus: ({ count }: { count: number }) => (count ? '' : we.i18n.get('selects.no-options')),
  ariaLiveMessages,
};
