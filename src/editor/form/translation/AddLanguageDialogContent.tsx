/** Content of the add-language dialog: the language, and whether it starts empty, copied or translated. */
import { type Ref, useImperativeHandle, useState } from 'react';
import { styled } from 'styled-components';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import type { Language } from '~/foundation/state/i18n/languages';
import { ToggleSwitch } from '~/ui/widgets/controls/ToggleSwitch';
import { BaseSelect } from '~/ui/widgets/select/BaseSelect';
import { getSelectLabel } from './languageLabels';

export interface AddLanguageValues {
  languageToAdd: string;
  copyContent: boolean;
  copySourceLang: string;
  autoTranslate: boolean;
}

export interface AddLanguageProps {
  allowAutoTranslate: boolean;
  availableLanguages: Language[];
  usedLanguages: Language[];
  /** Resolves to whether the language was added. Once the signal is aborted, it must not be. */
  onAddLanguage(values: AddLanguageValues, signal: AbortSignal): Promise<boolean>;
}

export interface AddLanguageHandle {
  /** Both resolve to whether the dialog may close. */
  submit(signal: AbortSignal): Promise<boolean>;
  close(): Promise<boolean>;
}

export function AddLanguageDialogContent({
  allowAutoTranslate,
  availableLanguages,
  usedLanguages,
  onAddLanguage,
  ref,
}: AddLanguageProps & { ref: Ref<AddLanguageHandle> }) {
  const [languageToAdd, setLanguageToAdd] = useState(availableLanguages[0]?.locale ?? '');
  const [copyContent, setCopyContent] = useState(false);
  const [copySourceLang, setCopySourceLang] = useState(usedLanguages[0]?.locale ?? '');
  const [autoTranslate, setAutoTranslate] = useState(false);
  useImperativeHandle(ref, () => ({
    submit: signal =>
      onAddLanguage(
        { languageToAdd, copyContent, copySourceLang, autoTranslate: copyContent && autoTranslate },
        signal,
      ),
    close: async () => true,
  }));

  if (!availableLanguages.length) return <p>{we.i18n.get('TranslationSwitcher.add.no-remaining-locales')}</p>;
  return (
    <Rows>
      <LanguageRow
        id="language-select"
        label={we.i18n.get('TranslationSwitcher.add.description')}
        languages={availableLanguages}
        value={languageToAdd}
        onChange={setLanguageToAdd}
      />
      <ToggleRow
        id="copy-toggle"
        label={we.i18n.get('TranslationSwitcher.add.copy')}
        value={copyContent}
        onChange={setCopyContent}
      />
      {copyContent && allowAutoTranslate && (
        <ToggleRow
          id="autotranslation-toggle"
          label={we.i18n.get('TranslationSwitcher.add.copy.autotranslate')}
          value={autoTranslate}
          onChange={setAutoTranslate}
        />
      )}
      {copyContent && (
        <LanguageRow
          id="copy-language-select"
          label={we.i18n.get('TranslationSwitcher.add.copy.decide')}
          languages={usedLanguages}
          value={copySourceLang}
          onChange={setCopySourceLang}
        />
      )}
    </Rows>
  );
}

interface RowProps<Value> {
  id: string;
  label: string;
  value: Value;
  onChange(value: Value): void;
}

function LanguageRow({
  id,
  label,
  languages,
  value,
  onChange,
}: RowProps<string> & { languages: Language[] }) {
  return (
    <SelectRow>
      <label htmlFor={id}>{label}</label>
      <BaseSelect
        className="language-select"
        inputId={id}
        menuPosition="fixed"
        menuPlacement="auto"
        options={languages.map(language => ({ value: language.locale, label: getSelectLabel(language) }))}
        value={value}
        onChange={option => option && onChange(String(option.value))}
      />
    </SelectRow>
  );
}

function ToggleRow({ id, label, value, onChange }: RowProps<boolean>) {
  return (
    <SwitchRow $isOn={value} onClick={() => onChange(!value)}>
      <span id={`${id}-label`}>{label}</span>
      <ToggleSwitch
        id={id}
        aria-labelledby={`${id}-label`}
        status={value}
        onKeyDown={event => {
          if (!Accessibility.isTriggerEvent(event)) return;
          event.preventDefault();
          onChange(!value);
        }}
      />
    </SwitchRow>
  );
}

const Rows = styled.div`
  display: flex;
  flex-direction: column;
  gap: 15px;
  color: var(--text-secondary);
`;

const SelectRow = styled.div`
  display: flex;
  flex-direction: column;
  gap: 6px;
`;

const SwitchRow = styled.div<{ $isOn: boolean }>`
  display: flex;
  align-items: center;
  justify-content: space-between;
  gap: 15px;
  min-height: 32px;
  color: ${({ $isOn }) => ($isOn ? 'var(--branch-dark)' : 'inherit')};
  cursor: pointer;
`;
