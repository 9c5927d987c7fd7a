/*
 * Draws the top of a group's page in two parts. GroupHead shows the name, the status and product
 * count as chips, the approval line and the notes, while Findings shows what was reported about
 * the members. Both only read the group handed to them and keep no state, so a fresh group from
 * the caller is enough to update everything, including the status that decides which wording is
 * used.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { RecordName } from '@/components/display/Heading';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { formatBusinessDate } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { groupStatusChip, mayApprove, warningLines, type SubstitutionGroup } from './substitutionGroup';

/** What the group is called, and who stands behind it. */
export function GroupHead({ group }: { group: SubstitutionGroup }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { name, notes, status, members, approvedByName } = group;
  // Only the first ten characters are kept, the calendar day as it was written with its own
  // offset. '2026-04-01T02:00:00+05:30' gives '2026-04-01'; read as a UTC instant it would fall on
  // 31 March. A group without approvedAt passes undefined, and the approval line needs both the
  // Approved status and a date.
  const date = formatBusinessDate(group.approvedAt?.slice(0, 'YYYY-MM-DD'.length));
  return (
    <AppCard>
      <RecordName>{name}</RecordName>
      <View style={styles.chips}>
        <StatusChip {...groupStatusChip(t, group)} />
        <StatusChip label={t('substitutes.groups.products', { count: members.length })} />
      </View>
      {status === 'Approved' && date !== '' && (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }} testID="group-approved-by">
          {approvedByName
            ? t('substitutes.groups.approvedBy', { name: approvedByName, date })
            : t('substitutes.groups.approvedByPharmacist', { date })}
        </Text>
      )}
      {notes && <Text variant="bodyMedium">{notes}</Text>}
    </AppCard>
  );
}

/** What the server found about the members. */
export function Findings({ group }: { group: SubstitutionGroup }) {
  // Shows exactly one of the two notes, warnings or no warnings; the pending note is decided
  // separately by mayApprove and can follow either.
  const t = useT();
  const { warnings, status } = group;
  return (
    <>
      {warnings.length > 0 ? (
        <InfoNote
          tone="warning"
          title={t(
            status === 'Approved' ? 'substitutes.groups.warningsTitle' : 'substitutes.groups.checkFirst',
          )}
          testID="group-warnings"
        >
          {warningLines(t, warnings)
            .map(({ text }) => `• ${text}`)
            .join('\n')}
        </InfoNote>
      ) : (
        <InfoNote compact tone="neutral" testID="group-no-warnings">
          {t('substitutes.groups.noWarnings')}
        </InfoNote>
      )}
      {mayApprove(group) && <InfoNote compact>{t('substitutes.groups.pendingNote')}</InfoNote>}
    </>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
