/*
 * Lays a finished reading out for comparison with the paper: how it was read and what was found,
 * then notes and warnings, the header details, and a card for each medicine. Rows and the `used`
 * flag belong to the parent, and each choice or edit goes back to it through a callback; the only
 * state kept here is whether the raw text is unfolded. Whether the photo itself or its recognised
 * text was read decides which of the notes make sense.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { headerFields, prefillFrom } from './prescriptionDetails';
import {
  isGuesswork,
  type PrescriptionReading,
  type ReadingCandidate,
  type ReadSummary,
} from './prescriptionReading';
import type { PrescriptionRow } from './prescriptionRow';
import { WrittenMedicine } from './WrittenMedicine';

interface PrescriptionReviewProps {
  reading: PrescriptionReading;
  read: ReadSummary;
  rows: readonly PrescriptionRow[];
  /** Whether the read details are on the bill's prescription card. */
  used: boolean;
  /** The user is a pharmacist and may confirm scheduled medicines. */
  canConfirmScheduled: boolean;
  onUse: () => void;
  /**
   * Receives the whole row; the sheet takes just its key from it to find the row to change.
   */
  onChoose: (row: PrescriptionRow, candidate: ReadingCandidate) => void;
  /**
   * The patch is merged over the existing row, so it needs to hold only the fields that change.
   */
  onChange: (key: string, patch: Partial<PrescriptionRow>) => void;
}

/** The details and medicines that were read from a prescription, to be compared with the paper. */
export function PrescriptionReview({
  reading,
  read,
  rows,
  used,
  canConfirmScheduled,
  onUse,
  onChoose,
  onChange,
}: PrescriptionReviewProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const [showsText, setShowsText] = useState(false);
  const { matched, ambiguous, unmatched, notice, ai } = reading;
  // Either sign is enough to treat the photo itself as the source. The raw text and the
  // low-confidence warning are then left out, and the summary names the provider.
  const isPhoto = read.source === 'photo' || reading.input === 'Image';
  // An empty name falls back to the general wording as well as a missing one.
  const provider = ai?.provider || t('prescriptions.review.provider');
  // A reading without a line count is reported as 0 lines.
  const count = read.lineCount ?? 0;

  // Chooses the sentence about the way of reading. The photo case comes first because scripts and
  // line count are used only for recognised text: 12 lines whose scripts include 'Devanagari' give
  // the Devanagari sentence with count 12, but a photo read by the provider gives neither.
  function howItWasRead(): string {
    if (isPhoto) return t('prescriptions.review.byAi', { provider });
    const hasDevanagari = read.scripts.includes('Devanagari');
    return t(hasDevanagari ? 'prescriptions.review.byServerDevanagari' : 'prescriptions.review.byServer', {
      count,
    });
  }

  // The two parts of the summary are joined without a separator, so any space between them has to
  // come from the translations. `notice` and `moreLines` are shown whatever the source, and an
  // empty list of rows gets a warning of its own so that the heading doesn't stand alone.
  return (
    <>
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }} testID="rx-read-summary">
        {howItWasRead() + t('prescriptions.review.counts', { matched, ambiguous, unmatched })}
      </Text>
      {!isPhoto && read.text !== '' && (
        <View>
          <DisclosureButton
            size="sm"
            title={t('prescriptions.review.textRead')}
            expanded={showsText}
            onPress={() => setShowsText(!showsText)}
            testID="rx-read-text-toggle"
          />
          {showsText && (
            <Text
              selectable
              variant="bodyMedium"
              style={[styles.text, { backgroundColor: colors.surfaceContainer }]}
              testID="rx-read-text"
            >
              {read.text}
            </Text>
          )}
        </View>
      )}
      {!isPhoto && isGuesswork(read) && (
        <InfoNote compact tone="warning" testID="rx-read-low">
          {t('prescriptions.review.lowConfidence')}
        </InfoNote>
      )}
      {notice && (
        <InfoNote compact testID="rx-read-notice">
          {notice}
        </InfoNote>
      )}
      {ai?.status === 'Used' && (
        <InfoNote compact testID="rx-read-ai">
          {t('prescriptions.review.aiHelped', { provider })}
        </InfoNote>
      )}
      <ReadDetails reading={reading} used={used} onUse={onUse} />
      <SectionHeader title={t('prescriptions.review.medicines', { count: rows.length })} />
      {rows.length === 0 && (
        <InfoNote compact tone="warning" testID="rx-read-no-lines">
          {t('prescriptions.review.noLines')}
        </InfoNote>
      )}
      {rows.map((row, index) => (
        <WrittenMedicine
          key={row.key}
          row={row}
          index={index}
          canConfirmScheduled={canConfirmScheduled}
          onChoose={(candidate) => onChoose(row, candidate)}
          onChange={(patch) => onChange(row.key, patch)}
        />
      ))}
      {reading.moreLines && (
        <InfoNote compact tone="warning">
          {t('prescriptions.review.moreLines')}
        </InfoNote>
      )}
    </>
  );
}

interface ReadDetailsProps {
  reading: PrescriptionReading;
  /** Whether the read details are on the bill's prescription card. */
  used: boolean;
  /**
   * Called by the button, which is replaced by a success note once `used` is true.
   */
  onUse: () => void;
}

/** Who prescribed for whom and when, and how sure the reading is of it. */
function ReadDetails({ reading, used, onUse }: ReadDetailsProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Builds the prefill just to see whether it would hold anything. Its keys are counted, not its
  // values, and with no keys the button is disabled, as there would be nothing to put on the card.
  const hasPrefill = Object.keys(prefillFrom(reading)).length > 0;

  // A field that was not found keeps its label, shows the "not found" text and gets no chip. Only
  // 'High' is green; any other confidence is a warning. The cast merely satisfies the type of the
  // translation keys: for 'Low' the key ends in `.Low`, and if that has no text, the chip shows
  // 'Low' itself.
  return (
    <View style={styles.details} testID="rx-read-details">
      <SectionHeader title={t('prescriptions.review.details')} />
      {headerFields(t, reading).map(({ key, label, field }) => (
        <View key={key} style={styles.field} testID={`rx-read-field-${key}`}>
          <View style={styles.texts}>
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              {label}
            </Text>
            <Text variant="bodyLarge">{field?.value ?? t('prescriptions.review.notFound')}</Text>
          </View>
          {field && (
            <StatusChip
              size="sm"
              tone={field.confidence === 'High' ? 'success' : 'warning'}
              label={t(`prescriptions.confidence.${field.confidence as 'High'}`, {
                defaultValue: field.confidence,
              })}
            />
          )}
        </View>
      ))}
      {used ? (
        <InfoNote compact tone="success" accessibilityLiveRegion="polite" testID="rx-read-used">
          {t('prescriptions.review.used')}
        </InfoNote>
      ) : (
        <AppButton
          variant="tonal"
          title={t('prescriptions.review.useDetails')}
          accessibilityHint={t('prescriptions.review.useDetailsHint')}
          disabled={!hasPrefill}
          onPress={onUse}
          style={styles.use}
          testID="rx-read-use"
        />
      )}
    </View>
  );
}

/**
 * `texts` takes the free width of a field's row, so a long value wraps and the chip keeps its
 * place at the end.
 */
const styles = StyleSheet.create({
  text: { padding: spacing.md, borderRadius: radius.control, fontFamily: 'monospace' },
  details: { gap: spacing.sm },
  field: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1 },
  use: { alignSelf: 'flex-start' },
});
