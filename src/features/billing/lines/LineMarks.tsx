/*
 * Gathers the warnings and facts about a line into one wrapping row: short stock, a refusal, where
 * the line came from, the prescription mark and the server's warnings, in that order. Everything
 * comes from props, and with nothing to tell it draws nothing.
 */
import { StyleSheet, View } from 'react-native';

import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import type { Product } from '@/features/catalog/products/product';
import { localizeError } from '@/i18n/localizeError';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { BillLine } from '../bill/bill';
import type { QuoteWarning } from '../quote/saleQuote';

interface LineMarksProps {
  product: Pick<Product, 'requiresPrescription' | 'schedule'>;
  source: BillLine['source'];
  isShort: boolean;
  /** Why the server doesn't sell it so; empty when it does. */
  refusal: string;
  warnings: readonly QuoteWarning[];
  testID: string;
}

/**
 * Partial, because a schedule may have no entry here; the lookup then gives undefined and no
 * letter is shown.
 */
const SCHEDULE_LETTERS: Partial<Record<string, string>> = {
  ScheduleH: 'H',
  ScheduleH1: 'H1',
  ScheduleX: 'X',
};

/**
 * The keys have to match the values of a line's source, which is used as the index. The ending
 * closes the chip's testID, as in cart-0-voice.
 */
const SOURCES = {
  Voice: { label: 'billing.line.byVoice', icon: 'microphone', ending: 'voice' },
  Prescription: { label: 'billing.line.fromRx', icon: 'file-document-outline', ending: 'prescription' },
} as const;

/** The notes on a line that matter before it is sold. */
export function LineMarks({ product, source, isShort, refusal, warnings, testID }: LineMarksProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const rx = prescriptionMark(product);
  // Stays empty for a line without a source, and no chip of origin is drawn.
  const origin = source && SOURCES[source];
  // An empty row would still take a gap in a parent that spaces its children, so null is returned
  // instead. A new kind of mark has to be added to this check, or it won't show when it stands
  // alone.
  if (!isShort && !refusal && !origin && !rx && warnings.length === 0) return null;

  return (
    <View style={styles.marks}>
      {isShort && (
        <StatusChip
          size="sm"
          tone="error"
          icon="package-variant-remove"
          label={t('billing.line.notEnoughStock')}
          testID={`${testID}-short`}
        />
      )}
      {refusal && (
        <Text variant="bodyMedium" style={{ color: colors.error }} testID={`${testID}-refused`}>
          {refusal}
        </Text>
      )}
      {origin && (
        <StatusChip
          size="sm"
          icon={origin.icon}
          label={t(origin.label)}
          testID={`${testID}-${origin.ending}`}
        />
      )}
      {rx && <StatusChip size="sm" tone="info" icon="prescription" label={rx} />}
      {warnings.map(({ code, message }) => (
        <StatusChip
          key={`${code} ${message}`}
          size="sm"
          tone="warning"
          icon="alert-outline"
          label={localizeError(code, message)}
        />
      ))}
    </View>
  );
}

/** The mark of a medicine's schedule, the same in every language, as it stands on the pack. */
function prescriptionMark({ requiresPrescription, schedule }: LineMarksProps['product']): string | null {
  // With ScheduleH1 the mark is "Rx · H1" if a prescription is required and "Schedule H1" if not.
  // Without a letter it is "Rx" or null.
  const letter = SCHEDULE_LETTERS[schedule];
  if (requiresPrescription) return letter ? `Rx · ${letter}` : 'Rx';
  return letter ? `Schedule ${letter}` : null;
}

const styles = StyleSheet.create({
  marks: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
});
