/*
 * Shows one area of the readiness report: a progress bar, the open checks as rows, and a row that
 * unfolds the finished ones. AreaSection splits the checks by status and gives each to a CheckRow,
 * which works out whether the app has a screen for putting it right. Only then can the row be
 * pressed, and it hands its check to onFix; the navigation is left to the parent. The sole state
 * is whether the finished checks are unfolded, and each section keeps its own.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { SilentIcon } from '@/components/display/SilentIcon';
import { StatusChip } from '@/components/display/StatusChip';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { ROW_INSET, RowDivider } from '@/components/lists/RowDivider';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { Collapsible } from '@/components/motion/Collapsible';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { CHECK_STATUS, fixScreenOf, type ReadinessArea, type ReadinessCheck } from './readiness';

interface AreaSectionProps {
  area: ReadinessArea;
  /**
   * Called only for an open check whose screen can be reached, because CheckRow sets no press
   * handler otherwise.
   */
  onFix: (check: ReadinessCheck) => void;
}

/** One area of the checklist: its open checks, with the done ones folded away. */
export function AreaSection({ area, onFix }: AreaSectionProps) {
  const t = useT();
  // Starts folded, so an area that is completely done shows just its heading, its bar and the row
  // that unfolds it.
  const [showsDone, setShowsDone] = useState(false);
  const { name, checks } = area;
  // Anything other than exactly 'Ok' counts as open, including a status this app does not know.
  // That agrees with CheckRow, which draws such a check as a warning.
  const finished = checks.filter(({ status }) => status === 'Ok');
  // One done check out of four gives done 1, total 4 and a bar at 0.25. groupChecks makes an area
  // only from checks that name it, so total is at least 1 and the division below cannot be 0 / 0.
  const progress = { area: name, done: finished.length, total: checks.length };

  return (
    <View style={styles.area}>
      <SectionHeader title={name} />
      <ProgressBar
        value={progress.done / progress.total}
        tone="success"
        height={6}
        animate={false}
        label={t('setup.readiness.areaDone', progress)}
        accessibilityLabel={t('setup.readiness.areaDoneA11y', progress)}
      />
      <ListGroup
        inset={ROW_INSET}
        footer={
          <Collapsible expanded={showsDone}>
            {finished.map((check) => (
              <View key={check.key}>
                <RowDivider inset={ROW_INSET} />
                <CheckRow check={check} onFix={onFix} />
              </View>
            ))}
          </Collapsible>
        }
      >
        {checks
          .filter(({ status }) => status !== 'Ok')
          .map((check) => (
            <CheckRow key={check.key} check={check} onFix={onFix} />
          ))}
        {finished.length > 0 && (
          <ListRow
            key="finished"
            title={
              showsDone
                ? t('setup.readiness.hideDone')
                : t('setup.readiness.doneCount', { count: finished.length })
            }
            leading={{ icon: showsDone ? 'eye-off-outline' : 'format-list-checks', tone: 'slate' }}
            chevron
            expanded={showsDone}
            onPress={() => setShowsDone(!showsDone)}
            accessibilityHint={t(showsDone ? 'setup.readiness.hideDoneHint' : 'setup.readiness.showDoneHint')}
          />
        )}
      </ListGroup>
    </View>
  );
}

/**
 * Draws a finished or an open check. An open one ends in one of two ways: a fix link that can be
 * pressed, or a chip with the fixIn text saying that it is put right elsewhere.
 */
function CheckRow({ check, onFix }: { check: ReadinessCheck; onFix: AreaSectionProps['onFix'] }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { key, title, detail, fixIn } = check;
  // The status comes from the server, so it may be missing from the table. Without the fallback,
  // CHECK_STATUS[status] would be undefined and reading its icon would throw.
  const status = Object.hasOwn(CHECK_STATUS, check.status) ? check.status : 'Warning';
  const isOpen = status !== 'Ok';
  // A finished check gets no screen, so its row cannot be pressed even when its key has one.
  const fixScreen = isOpen ? fixScreenOf(key) : undefined;
  // Knowing a route for the key is not enough: hasScreen must accept it too. If it does not, the
  // row looks the same as one whose key has no screen at all.
  const canFix = fixScreen !== undefined && hasScreen(fixScreen.route);

  return (
    <ListRow
      title={title}
      description={detail}
      descriptionLines={3}
      meta={isOpen && !canFix ? fixIn : undefined}
      leading={{ icon: CHECK_STATUS[status].icon ?? '', status: CHECK_STATUS[status].tone }}
      below={
        <>
          <TableChip table={CHECK_STATUS} value={status} />
          {isOpen && !canFix && (
            <StatusChip size="sm" variant="outline" label={t('setup.readiness.outside')} />
          )}
        </>
      }
      trailing={
        canFix && (
          <View style={styles.fix}>
            <Text variant="labelLarge" style={{ color: colors.primary }}>
              {t('setup.readiness.fix')}
            </Text>
            <SilentIcon icon="chevron-right" size={20} color={colors.primary} />
          </View>
        )
      }
      onPress={canFix ? () => onFix(check) : undefined}
      accessibilityHint={canFix ? t('setup.readiness.fixHint') : undefined}
      testID={`check-${key}`}
    />
  );
}

const styles = StyleSheet.create({
  area: { gap: spacing.sm },
  fix: { flexDirection: 'row', alignItems: 'center' },
});
