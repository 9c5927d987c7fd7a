import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { ACTION_ICONS } from '@/components/display/icons';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useFocused } from '@/components/fields/OutlinedInput';
import { SearchInput, type SearchInputProps } from '@/components/fields/SearchInput';
import { FadeInView } from '@/components/motion/FadeInView';
import { useAction } from '@/data/useAction';
import type { ScanCartItem } from '@/devices/scanning/scanCart';
import type { DecodedBarcode, ScanResult } from '@/devices/scanning/scanResult';
import { useBarcodeScanner } from '@/devices/scanning/useBarcodeScanner';
import { LanguagePicker } from '@/devices/voice/LanguagePicker';
import { MicButton } from '@/devices/voice/MicButton';
import { useVoice } from '@/devices/voice/useVoice';
import { useVoiceControls, useVoiceInput } from '@/devices/voice/useVoiceInput';
import { VoicePanel } from '@/devices/voice/VoicePanel';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { ScanButton } from './ScanButton';

/** What a search field tells about a scan. */
interface ScanHandlers {
  /** A code was read. Gives the field its barcode button. */
  onScan?: (code: string) => void;
  /** The camera knew the product. */
  onScanProduct?: (productId: string) => void;
  /** The name on a box that isn't in the catalog. */
  onScanReadName?: (name: string) => void;
  /** Takes what was scanned into the camera's own cart, where the device has one. */
  onScanSession?: (items: ScanCartItem[], skipped: string[]) => void | Promise<void>;
  onScanSessionEnd?: (added: number) => void;
  /** Scan as soon as the field is shown. */
  scanOnMount?: boolean;
}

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
      {scannerHint && <ScannerReady isReady={isFocused} />}
    </View>
  );
}

interface ScanChoicesProps {
  codes: readonly string[];
  onChoose: (code: string) => void;
  testID?: string;
}

/** Asks which of several barcodes in a photo is meant. */
function ScanChoices({ codes, onChoose, testID }: ScanChoicesProps) {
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

/**
 * Tells that a barcode scanner, which types like a keyboard, will type into the field. It keeps its place when
 * the field is left: a press on what stands below would miss if that moved away under the finger.
 */
function ScannerReady({ isReady }: { isReady: boolean }) {
  const t = useT();
  const [hasPlace, setHasPlace] = useState(false);
  if (isReady && !hasPlace) setHasPlace(true);
  if (!hasPlace) return null;

  return (
    <View style={[styles.hint, !isReady && styles.away]} aria-hidden={!isReady}>
      <FadeInView duration="fast">
        <StatusChip
          size="sm"
          icon={ACTION_ICONS.scan}
          label={t('common.search.scannerReady')}
          numberOfLines={1}
        />
      </FadeInView>
    </View>
  );
}

const LONGEST_SEARCH = 100;

/** Recognizers end what they take for a sentence. */
const SENTENCE_END = /[!,.?।]+$/;

/** Puts what is said into a search; null where the device can't hear, or the search doesn't ask for it. */
function useVoiceSearch(isWanted: boolean, onChangeText: (text: string) => void) {
  const { available } = useVoice();
  const search = (spoken: string) => onChangeText(spoken.slice(0, LONGEST_SEARCH));
  const voice = useVoiceInput({
    context: 'products',
    onResult: ([best]) => best && search(best.transcript.replace(SENTENCE_END, '')),
  });
  const { panel, ...controls } = useVoiceControls(voice);
  if (!isWanted || !available) return null;

  const onPickAlternative = (transcript: string) => {
    search(transcript);
    voice.cancel();
  };
  return { ...controls, panel: { ...panel, onPickAlternative } };
}

/** Runs the camera for a search field, one scan at a time. */
function useSearchScan(handlers: ScanHandlers) {
  const scanner = useBarcodeScanner();
  const { run, busy, error } = useAction();
  const [choices, setChoices] = useState<readonly DecodedBarcode[]>([]);
  /** The screen may have changed while the camera was open. */
  const latest = useRef(handlers);
  useEffect(() => {
    latest.current = handlers;
  });

  function report(result: ScanResult | null): void {
    const { onScan, onScanProduct, onScanReadName } = latest.current;
    if (!result) return;
    if ('productId' in result) onScanProduct?.(result.productId);
    else if ('readName' in result) onScanReadName?.(result.readName);
    else if (result.choices && result.choices.length > 1) setChoices(result.choices);
    else onScan?.(result.value);
  }

  const scan = () =>
    run(async () => {
      setChoices([]);
      if (!latest.current.onScanSession || !scanner.session) return report(await scanner.scan());
      const { added } = await scanner.session({
        onCommit: (items, skipped) => latest.current.onScanSession?.(items, skipped),
      });
      latest.current.onScanSessionEnd?.(added);
    });

  const scanAtOnce = useEffectEvent(() => {
    if (handlers.scanOnMount && handlers.onScan) void scan();
  });
  useEffect(() => scanAtOnce(), []);

  return {
    scan,
    isScanning: busy,
    error: error?.message,
    choices,
    choose(code: string) {
      setChoices([]);
      handlers.onScan?.(code);
    },
  };
}

const styles = StyleSheet.create({
  search: { gap: spacing.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  input: { flex: 1 },
  choices: { gap: spacing.xs },
  hint: { alignSelf: 'flex-start' },
  away: { opacity: 0 },
});
