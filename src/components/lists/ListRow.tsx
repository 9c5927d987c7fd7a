import { isValidElement, memo, type ReactElement, type ReactNode } from 'react';
import {
  StyleSheet,
  View,
  type AccessibilityProps,
  type StyleProp,
  type TextProps,
  type ViewStyle,
} from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import { chosenState, pressOnSpace } from '@/platform/controls';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { RowDivider, rowInset } from './RowDivider';
import { RowLeading, type Leading } from './RowLeading';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { TurningChevron } from '../display/TurningChevron';
import { useCrowded, useRoomyRows } from '../layout/useCrowded';
import { useResponsive } from '../layout/useResponsive';
import { HIDDEN } from '../motion/hidden';

export interface ListRowProps extends Pick<
  AccessibilityProps,
  'accessibilityLabel' | 'accessibilityHint' | 'accessibilityActions' | 'onAccessibilityAction'
> {
  title: ReactNode;
  description?: string | null;
  meta?: string | null;
  /** Chips and small buttons under the texts. */
  below?: ReactNode;
  leading?: ReactElement | Leading;
  /** Amounts, chips and buttons at the end. */
  trailing?: ReactNode;
  /**
   * Says that the row's words need a phone's whole width: what stands at the end goes below them. By default on
   * narrow phones only.
   */
  wordy?: boolean;
  /** At the very end: on to another page, or down and up for what the row folds out. */
  chevron?: boolean;
  onPress?: () => void;
  onLongPress?: () => void;
  disabled?: boolean;
  /** The row whose record is open beside the list. */
  selected?: boolean;
  /** Makes the row a tick box. */
  checked?: boolean;
  /** For a row that folds something out. */
  expanded?: boolean;
  dense?: boolean;
  divider?: boolean;
  /** A name is hardly ever cut: what its end says, such as a strength, matters most. */
  titleLines?: number;
  titleEllipsize?: TextProps['ellipsizeMode'];
  descriptionLines?: number;
  descriptionBreak?: TextProps['textBreakStrategy'];
  testID?: string;
  style?: StyleProp<ViewStyle>;
}

const HEIGHT_BY_LINES = [56, 56, 72, 88];
const DENSE_HEIGHT = 48;

/** The one row of every list. It is drawn again only when one of its inputs is another one. */
export const ListRow = memo(function ListRow({
  title,
  description,
  meta,
  below,
  leading,
  trailing,
  wordy,
  chevron = false,
  onPress,
  onLongPress,
  disabled = false,
  selected = false,
  checked,
  expanded,
  dense = false,
  divider = false,
  titleLines = 4,
  titleEllipsize,
  descriptionLines = 3,
  descriptionBreak = 'balanced',
  style,
  ...container
}: ListRowProps) {
  const { colors } = useAppTheme();
  const isStacked = useStackedRows(wordy);
  const isCrowded = useCrowded();
  const { fontScale } = useResponsive();
  const badge = isCrowded && !isValidElement(leading) ? undefined : leading;
  const start = badge ?? (checked === undefined ? undefined : tickBox(checked));
  const titleColor = selected ? colors.onSecondaryContainer : colors.onSurface;
  const detailColor = { color: disabled ? colors.onSurfaceDisabled : colors.onSurfaceVariant };
  const lines = [title, description, meta].filter(Boolean).length;

  const look = [
    styles.row,
    dense ? styles.dense : { minHeight: HEIGHT_BY_LINES[lines] },
    selected && { backgroundColor: colors.secondaryContainer },
    style,
  ];
  const content = (
    <>
      {selected && <View {...HIDDEN} style={[styles.indicator, { backgroundColor: colors.primary }]} />}
      {isValidElement(start) ? start : start && <RowLeading {...start} disabled={disabled} />}
      <View style={styles.texts}>
        <Text
          variant="titleMedium"
          numberOfLines={titleLines}
          ellipsizeMode={titleEllipsize}
          style={{ color: disabled ? colors.onSurfaceDisabled : titleColor }}
        >
          {title}
        </Text>
        {description && (
          <Text
            variant="bodyMedium"
            numberOfLines={Math.ceil(descriptionLines * fontScale)}
            textBreakStrategy={descriptionBreak}
            style={detailColor}
          >
            {description}
          </Text>
        )}
        {meta && (
          <Text variant="bodyMedium" style={detailColor}>
            {meta}
          </Text>
        )}
        {(below || (isStacked && trailing)) && (
          <View style={styles.below}>
            {below}
            {isStacked && trailing && <View style={styles.ending}>{trailing}</View>}
          </View>
        )}
      </View>
      {!isStacked && trailing && <View style={styles.trailing}>{trailing}</View>}
      {chevron &&
        (expanded === undefined ? (
          <SilentIcon icon="chevron-right" {...detailColor} style={isCrowded && styles.close} />
        ) : (
          <TurningChevron isOpen={expanded} {...detailColor} />
        ))}
    </>
  );

  return (
    <>
      {onPress || onLongPress ? (
        <TouchableRipple
          {...container}
          role={checked === undefined ? 'button' : 'checkbox'}
          {...(selected && chosenState('button', true))}
          aria-checked={checked}
          aria-expanded={expanded}
          rippleColor={colors.pressedOverlay}
          disabled={disabled}
          onPress={onPress}
          {...(checked !== undefined && pressOnSpace(disabled ? undefined : onPress))}
          onLongPress={onLongPress}
          style={look}
        >
          {content}
        </TouchableRipple>
      ) : (
        <View
          {...container}
          accessible={Boolean(container.accessibilityLabel || container.accessibilityActions)}
          style={look}
        >
          {content}
        </View>
      )}
      {divider && <RowDivider inset={rowInset(start)} />}
    </>
  );
});

function tickBox(checked: boolean): Leading {
  return { icon: checked ? 'checkbox-marked' : 'checkbox-blank-outline', checked };
}

/** In rows narrower than this, at the normal text size, the amount stands below the words. */
const STACKED_WIDTH = 300;

/** Whether an amount stands below the words of its row, which need all of the width. */
export function useStackedRows(wordy?: boolean): boolean {
  const { contentWidth, fontScale } = useResponsive();
  const isRoomy = useRoomyRows();
  const isNarrow = contentWidth / fontScale < STACKED_WIDTH;
  return wordy === undefined ? isNarrow : wordy && (isNarrow || !isRoomy);
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.lg,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
  dense: { minHeight: DENSE_HEIGHT, paddingVertical: spacing.sm },
  indicator: {
    position: 'absolute',
    start: 0,
    top: spacing.md,
    bottom: spacing.md,
    width: 4,
    borderTopEndRadius: radius.xs / 2,
    borderBottomEndRadius: radius.xs / 2,
    pointerEvents: 'none',
  },
  texts: { flex: 1 },
  close: { marginStart: -spacing.sm },
  below: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: spacing.xs,
    marginTop: spacing.xs,
  },
  // The first is the amount, which stands on top elsewhere and here at the end of the line.
  ending: {
    flexGrow: 1,
    flexDirection: 'row-reverse',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.xs,
    maxWidth: '100%',
  },
  // Chips stand at the start of whatever holds them; turned round, that is the row's end.
  trailing: { flexWrap: 'wrap-reverse', alignItems: 'flex-start', gap: spacing.xs, maxWidth: '50%' },
});
