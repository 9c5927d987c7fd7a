/*
 * Draws the request side of a correction as one card: its reason, number and status, who asked for
 * it and when, and the notes. While the status is 'Submitted' it also tells who can decide, or
 * that nobody can. It only displays what it is given and changes nothing.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { SuccessMark } from '@/components/display/SuccessMark';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ADJUSTMENT_STATUS, reasonMeta, type StockAdjustment } from './adjustment';
import { reasonLabel } from './adjustmentTexts';
import { momentText } from '../stockTexts';

interface AdjustmentRequestProps {
  adjustment: StockAdjustment;
  /**
   * Turns on the success mark. An approved status alone doesn't, so the caller has to tell the two
   * apart.
   */
  wasApprovedHere: boolean;
  /** Whether the viewer may change the rule by which nobody can approve. */
  canChangeRules: boolean;
}

/** The notes and reason of a correction, and whom it waits for. */
export function AdjustmentRequest({ adjustment, wasApprovedHere, canChangeRules }: AdjustmentRequestProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const isPhone = useResponsive().sizeClass === 'compact';
  const { reason, number, status, requestedByName: name, requestedAt, pendingWith, notes } = adjustment;
  const { icon, direction } = reasonMeta(reason);
  const quiet = { color: colors.onSurfaceVariant };
  // Has three outcomes. Without pendingWith it is undefined and the line is left out; an empty
  // list joins to an empty text, which leads to the message that nobody can approve; two approvers
  // give "A (a1), B (b2)".
  const approvers = pendingWith?.map((approver) => `${approver.name} (${approver.username})`).join(', ');
  // Made once and placed in one of two spots: at the right of the header, or below it on a phone
  // when there is a number.
  const chip = <TableChip size="md" short={isPhone} table={ADJUSTMENT_STATUS} value={status} />;
  // On a phone the number needs the whole line.
  const isChipBelow = isPhone && Boolean(number);

  // A reason that adds is green and one that removes is rose; slate is for a reason whose
  // direction is 0, which could go either way. When nobody can approve, canChangeRules only
  // selects the wording.
  return (
    <AppCard
      icon={icon}
      iconTone={direction > 0 ? 'green' : direction < 0 ? 'rose' : 'slate'}
      title={reasonLabel(reason)}
      subtitle={number ?? undefined}
      right={isChipBelow ? undefined : chip}
    >
      {isChipBelow && chip}
      <View style={styles.facts}>
        <Text variant="bodyMedium">{t('stock.adjust.askedBy', { name })}</Text>
        {status === 'Submitted' && pendingWith && (
          <Text variant="bodyMedium" testID="adjustment-pending-with">
            {approvers
              ? t('stock.adjust.pendingWith', { names: approvers })
              : t(canChangeRules ? 'stock.adjust.nobodyApproves' : 'stock.adjust.pendingWithNobody')}
          </Text>
        )}
        <Text variant="bodyMedium" style={quiet}>
          {momentText(requestedAt)}
        </Text>
      </View>
      <SuccessMark
        visible={wasApprovedHere}
        label={t('stock.adjustmentStatus.approved')}
        testID="adjustment-approved-mark"
      />
      {notes && <Text variant="bodyLarge">{notes}</Text>}
    </AppCard>
  );
}

const styles = StyleSheet.create({ facts: { gap: spacing.xs } });
