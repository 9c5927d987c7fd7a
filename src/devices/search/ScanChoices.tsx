/*
 * Shows a prompt and one button for each code it is given, and hands the pressed code to its
 * caller. It keeps no state, so the buttons stay until the caller stops rendering it.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { Text } from '@/components/display/Text';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

interface ScanChoicesProps {
  /**
   * Buttons are keyed and identified by position, so equal codes don't clash: with testID "search"
   * the second is "search-scan-choice-1".
   */
  codes: readonly string[];
  onChoose: (code: string) => void;
  testID?: string;
}

/** Asks which of several barcodes in a photo is meant. */
export function ScanChoices({ codes, onChoose, testID }: ScanChoicesProps) {
  const t = useT();
  return (
    <View style={styles.choices} testID={testID && `${testID}-scan-choices`}>
      <Text variant="bodyMedium">{t('common.search.manyBarcodes')}</Text>
      <ButtonsRow>
        {codes.map((code, index) => (
          <AppButton
            key={index}
            size="sm"
            variant="secondary"
            title={code}
            onPress={() => onChoose(code)}
            testID={testID && `${testID}-scan-choice-${index}`}
          />
        ))}
      </ButtonsRow>
    </View>
  );
}

const styles = StyleSheet.create({
  choices: { gap: spacing.xs },
});
