import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { InfoNote } from '@/components/feedback/InfoNote';
import { SearchInput, type SearchInputProps } from '@/components/fields/SearchInput';
import { useFocused } from '@/components/fields/useFocused';
import { LanguagePicker } from '@/devices/voice/LanguagePicker';
import { MicButton } from '@/devices/voice/MicButton';
import { VoicePanel } from '@/devices/voice/VoicePanel';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { ScanButton } from './ScanButton';
import { ScanChoices } from './ScanChoices';
import { ScannerReady } from './ScannerReady';
import { useSearchScan, type ScanHandlers } from './useSearchScan';
import { useVoiceSearch } from './useVoiceSearch';

interface AppSearchProps extends SearchInputProps, ScanHandlers {
  /** Opens a scanner of the screen's own; `onScan` scans here instead. */
  onScanPress?: () => void;
  /** Says, while the field has the focus, that a scanner may type into it. */
  scannerHint?: boolean;
  /** Offers a microphone where the device can hear. */
  voice?: boolean;
  voiceLabel?: string;
  style?: StyleProp<ViewStyle>;
}

/** The one search field: typed, spoken or scanned. */
export function AppSearch({
  placeholder,
  onScan,
  onScanProduct,
  onScanReadName,
  onScanSession,
  onScanSessionEnd,
  scanOnMount,
  onScanPress,
  scannerHint = false,
  voice = false,
  voiceLabel,
  style,
  onFocus,
  onBlur,
  ...input
}: AppSearchProps) {
  const t = useT();
  const { onChangeText, testID } = input;
  const [isFocused, focusHandlers] = useFocused({ onFocus, onBlur });
  const speech = useVoiceSearch(voice, onChangeText);
  const scanner = useSearchScan({
    onScan,
    onScanProduct,
    onScanReadName,
    onScanSession,
    onScanSessionEnd,
    scanOnMount,
  });
  const openScanner = onScan ? scanner.scan : onScanPress;

  return (
    <View style={[styles.search, style]}>
      <View style={styles.row}>
        <View style={styles.input}>
          <SearchInput
            {...input}
            placeholder={placeholder ?? t('common.search.placeholder')}
            {...focusHandlers}
          />
        </View>
        {speech && (
          <MicButton
            {...speech.mic}
            accessibilityLabel={speech.isListening ? t('common.search.stopListening') : voiceLabel}
            testID={`${testID ?? 'search'}-mic`}
          />
        )}
        {openScanner && (
          <ScanButton onPress={() => void openScanner()} disabled={scanner.isScanning} testID={testID} />
        )}
      </View>
      {scanner.error && (
        <InfoNote
          compact
          tone="error"
          accessibilityLiveRegion="polite"
          testID={testID && `${testID}-scan-error`}
        >
          {scanner.error}
        </InfoNote>
      )}
      {scanner.choices.length > 0 && (
        <ScanChoices
          codes={scanner.choices.map(({ value }) => value)}
          onChoose={scanner.choose}
          testID={testID}
        />
      )}
      {speech && <VoicePanel {...speech.panel} testID={testID ? `${testID}-voice` : undefined} />}
      {speech && <LanguagePicker {...speech.picker} />}
      {scannerHint && isFocused && <ScannerReady />}
    </View>
  );
}

const styles = StyleSheet.create({
  search: { gap: spacing.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  input: { flex: 1 },
});
