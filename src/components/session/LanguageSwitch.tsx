/*
 * Binds the app's language to a segmented field: the context gives the value, and a press goes
 * straight to setLanguage.
 */
import { LANGUAGES } from '@/i18n/languages';
import { useLanguage } from '@/i18n/useLanguage';

import { SegmentedField } from '../fields/SegmentedField';

interface LanguageSwitchProps {
  /** Lower, and without its label. */
  compact?: boolean;
  testID?: string;
}

/**
 * Built once, since each label comes from LANGUAGES and not from the translations, and so stays
 * the same in every language.
 */
const OPTIONS = LANGUAGES.map(({ code, label }) => ({ value: code, label }));

/** Changes the language of every text at once. */
export function LanguageSwitch({ compact = false, testID = 'language-switch' }: LanguageSwitchProps) {
  const { language, setLanguage, t } = useLanguage();
  return (
    <SegmentedField
      label={t('common.language.title')}
      hideLabel={compact}
      size={compact ? 'sm' : 'md'}
      value={language}
      options={OPTIONS}
      onChange={setLanguage}
      testID={testID}
    />
  );
}
