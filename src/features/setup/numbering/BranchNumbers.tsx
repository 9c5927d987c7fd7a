/*
 * Shows the number formats of one branch: how many of the standard documents have one, a button
 * for numbering the rest, and a row for each series. `BranchNumbers` works out the highest count
 * of the branch and hands it to each row, so that the bars of the rows share one scale. Nothing is
 * changed here: numbering and retiring are passed to the parent through two optional callbacks,
 * and without them their buttons don't appear.
 */
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { SilentIcon } from '@/components/display/SilentIcon';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { useCrowded } from '@/components/layout/useCrowded';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { ROW_INSET } from '@/components/lists/RowDivider';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { breakable } from '@/format/lineBreaks';
import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  DOCUMENT_TYPE_ICONS,
  DOCUMENT_TYPES,
  STANDARD_TYPES,
  type BranchNumbering,
  type NumberingSeries,
} from './numberingSeries';

interface BranchNumbersProps {
  group: BranchNumbering;
  /** Missing, like `onRetire`, for users who may only look. */
  onNumberAll?: (group: BranchNumbering) => void;
  /**
   * Even when given, it is offered only on active series; a retired row has no button.
   */
  onRetire?: (series: NumberingSeries) => void;
}

/** The numbering of one branch, and the documents that have none yet. */
export function BranchNumbers({ group, onNumberAll, onRetire }: BranchNumbersProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { code, name, series, missing } = group;
  // A branch whose name is null goes by its code alone.
  const title = name === null ? t('setup.numbering.branch', { code }) : `${name} (${code})`;
  const total = STANDARD_TYPES.length;
  // Without a `missing` list this equals `total`, but the bar is then hidden, so it doesn't claim
  // that all is numbered. An empty list does show the bar, full and in the success tone, and hides
  // the button. With 2 of 5 missing it would stand at 3 / 5.
  const numbered = total - (missing?.length ?? 0);
  // The 0 is needed because `Math.max` of nothing is -Infinity, which a branch without series
  // would get. Counts of 40, 10 and none give 40, and so bars of 1, 0.25 and 0.
  const busiest = Math.max(0, ...series.map(({ issuedThisYear }) => issuedThisYear ?? 0));

  return (
    <View style={styles.group}>
      <SectionHeader title={title} />
      {missing && (
        <ProgressBar
          value={numbered / total}
          tone={numbered < total ? 'primary' : 'success'}
          animate={false}
          label={t('setup.numbering.numbered', { numbered, total })}
          accessibilityLabel={t('setup.numbering.numberedA11y', { title, numbered, total })}
        />
      )}
      {missing && missing.length > 0 && onNumberAll && (
        <AppButton
          variant="tonal"
          icon="auto-fix"
          title={t('setup.numbering.numberAll', { code })}
          onPress={() => onNumberAll(group)}
          testID={`numbering-standard-${code}`}
        />
      )}
      {series.length > 0 ? (
        <ListGroup inset={ROW_INSET}>
          {series.map((one) => (
            <NumberRow key={one.id} series={one} busiest={busiest} onRetire={onRetire} />
          ))}
        </ListGroup>
      ) : (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('setup.numbering.noFormats')}
        </Text>
      )}
    </View>
  );
}

interface NumberRowProps {
  /**
   * Retired series may be among them: they keep their row, with a chip in place of the next
   * number.
   */
  series: NumberingSeries;
  /** The most that any series of the branch has issued this year. */
  busiest: number;
  onRetire?: (series: NumberingSeries) => void;
}

/**
 * Draws one series. The bar is left out when `busiest` is 0, as nothing was issued in the whole
 * branch and the share would be 0 / 0.
 */
function NumberRow({ series, busiest, onRetire }: NumberRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { documentType, branchCode, isActive, prefixTemplate, padWidth } = series;
  // A missing count is shown as 0, just as it counts for `busiest`, so the share never exceeds 1.
  const issued = series.issuedThisYear ?? 0;
  // A document type without an entry in the table shows its raw value instead of an empty title;
  // its icon falls back in the same way.
  const name = DOCUMENT_TYPES[documentType] ?? documentType;
  return (
    <RowWithButtons
      buttons={
        isActive &&
        onRetire && (
          <AppIconButton
            icon="archive-outline"
            accessibilityLabel={t('setup.numbering.retireA11y', { name })}
            onPress={() => onRetire(series)}
          />
        )
      }
    >
      <ListRow
        title={name}
        leading={{ icon: DOCUMENT_TYPE_ICONS[documentType] ?? 'file-document-outline', tone: 'blue' }}
        below={
          <View style={styles.below}>
            {isActive ? (
              <NextNumber value={series.nextNumberThisYear} />
            ) : (
              <StatusChip size="sm" variant="outline" label={t('setup.numbering.retired')} />
            )}
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              {t('setup.numbering.format', {
                prefix: breakable(prefixTemplate),
                digits: padWidth ?? 1,
                issued,
              })}
            </Text>
            {busiest > 0 && (
              <ProgressBar
                value={issued / busiest}
                height={4}
                animate={false}
                accessibilityLabel={t('setup.numbering.issuedA11y', { issued })}
              />
            )}
          </View>
        }
        testID={`numbering-${branchCode}-${documentType}`}
      />
    </RowWithButtons>
  );
}

/** The next number, drawn like the ticket that one takes from a machine. */
function NextNumber({ value }: { value: string }) {
  const t = useT();
  const { colors } = useAppTheme();
  // Where space is short the ticket gives up its icon and some padding, never the number. The
  // outer view is a single element for screen readers, so they hear its label and not the icon and
  // figures apart.
  const isCrowded = useCrowded();
  return (
    <View
      accessible
      role="img"
      aria-label={t('setup.numbering.nextA11y', { value })}
      style={[styles.ticket, isCrowded && styles.narrow, { borderColor: colors.outline }]}
    >
      {!isCrowded && <SilentIcon icon="ticket-confirmation-outline" size={16} />}
      <Text variant="labelLarge" style={styles.figures}>
        {value}
      </Text>
    </View>
  );
}

/**
 * `below` stretches its children so that the bar fills the row, while `ticket` opts out with
 * `alignSelf` and stays as wide as its number. `narrow` has to come after `ticket` in the style
 * array, or its smaller padding would be overridden. Figures of equal width keep the numbers of
 * the rows comparable.
 */
const styles = StyleSheet.create({
  group: { gap: spacing.sm },
  below: { flex: 1, gap: spacing.sm, alignItems: 'stretch' },
  ticket: {
    flexDirection: 'row',
    alignSelf: 'flex-start',
    alignItems: 'center',
    gap: spacing.xs,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xs,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: radius.sm,
  },
  narrow: { paddingHorizontal: spacing.xs },
  figures: { fontVariant: ['tabular-nums'] },
});
