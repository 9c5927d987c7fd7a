/*
 * Shows a labelled figure, with optional badge, caption, chips and children, as a plain or a
 * pressable card. The props not taken by name form the figure, which goes to figureText for the
 * spoken label and to Figure for the drawn one, so both start from the same value and format.
 * While loading, blocks stand in for badge and figure, and the spoken label says so instead of
 * giving the value.
 */
import { isValidElement, use, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { maxFontScale, radius, spacing } from '@/theme/tokens';
import type { ToneName } from '@/theme/tones';
import { useAppTheme } from '@/theme/useAppTheme';

import { figureText, NO_FIGURE, textOf, type KpiFigure } from './kpiFigure';
import { FlashOverlay } from '../display/FlashOverlay';
import { IconBadge } from '../display/IconBadge';
import { MoneyText } from '../display/MoneyText';
import { SilentIcon } from '../display/SilentIcon';
import { StatusChip } from '../display/StatusChip';
import type { Status, StatusTone } from '../display/statusTone';
import { Text } from '../display/Text';
import { ColumnWidthContext, useGridColumns } from '../layout/gridColumns';
import { useResponsive } from '../layout/useResponsive';
import { PressableScale } from '../motion/PressableScale';
import { SkeletonBlock } from '../states/Skeleton';

interface Pill {
  text: string;
  tone?: StatusTone;
  icon?: string;
}

interface KpiCardProps extends KpiFigure {
  label: string;
  /** Keeps room for this many lines where labels may wrap, so that figures side by side stand on one line. */
  labelLines?: number;
  icon?: string;
  /**
   * Holds two vocabularies, statuses and tone names; badgeLook sorts out which one was given.
   */
  tone?: Status | 'neutral' | ToneName;
  caption?: ReactNode;
  size?: 'md' | 'lg';
  /** Chips under a large figure. */
  pills?: readonly Pill[];
  onPress?: () => void;
  /** The card flashes when it changes. */
  flashKey?: unknown;
  loading?: boolean;
  /**
   * Replaces the whole composed text, including the figure and the word for loading.
   */
  accessibilityLabel?: string;
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  /**
   * Goes to the text of the figure, so nothing carries it while loading or with the format `node`.
   */
  valueTestID?: string;
}

/**
 * Pairs each size's text variant with the height of the block that keeps its place while loading.
 */
const SIZES = {
  md: { variant: 'kpiMedium', skeletonHeight: 28 },
  lg: { variant: 'kpiLarge', skeletonHeight: 36 },
} as const;

const BADGE_SIZE = 32;
/** From this width on, labels have one line. */
const ROOMY_WIDTH = 240;

/** One key figure with its name. */
export function KpiCard({
  label,
  labelLines = 0,
  icon,
  tone = 'neutral',
  caption,
  size = 'md',
  pills = [],
  onPress,
  flashKey,
  loading = false,
  accessibilityLabel,
  children,
  style,
  testID,
  valueTestID,
  ...figure
}: KpiCardProps) {
  const { colors, fonts, app } = useAppTheme();
  const { fontScale } = useResponsive();
  const gridColumns = useGridColumns();
  const spokenFigure = loading ? 'loading' : figureText(figure);
  // `use` may stand behind a condition, which `useContext` may not. The limit grows with the text:
  // at a font scale of 1.5 a column counts as narrow below 360.
  const mayWrap = gridColumns > 1 && use(ColumnWidthContext) < ROOMY_WIDTH * fontScale;
  // With labelLines 2 and a font scale of 1.3 the row is at least 2.6 line heights tall; from a
  // scale of 2 on it grows no further. Without labelLines nothing is reserved.
  const labelHeight = mayWrap ? labelLines * fonts.labelLarge.lineHeight * Math.min(fontScale, 2) : 0;

  // Shared by both wrappers below, so that a card looks and reads the same whether or not it can
  // be pressed. Empty parts are dropped before joining, which avoids stray commas, and the
  // caller's style comes last so that it wins.
  const surface = {
    testID,
    accessibilityLabel:
      accessibilityLabel ?? [label, spokenFigure, textOf(caption)].filter(Boolean).join(', '),
    style: [app.surfaces.card, styles.surface, gridColumns > 0 && styles.filling, style],
  };
  // A caption that is an element is placed as it is, while text and numbers are wrapped in Text,
  // since React Native draws no bare strings inside a View. Chips need the size `lg`; with `md`
  // they are ignored.
  const content = (
    <>
      {/* A figure that goes away is a change, too. */}
      <FlashOverlay flashKey={flashKey ?? NO_FIGURE} radius={radius.card} />
      <View style={[styles.labelRow, !icon && styles.onOneLine, { minHeight: labelHeight }]}>
        {icon &&
          (loading ? (
            // What it says, such as that all is well, isn't known yet.
            <SkeletonBlock width={BADGE_SIZE} height={BADGE_SIZE} radius="control" />
          ) : (
            <IconBadge icon={icon} size={BADGE_SIZE} {...badgeLook(tone)} />
          ))}
        <Text
          variant="labelLarge"
          numberOfLines={2}
          android_hyphenationFrequency="normal"
          textBreakStrategy="balanced"
          style={[styles.label, { color: colors.onSurfaceVariant }]}
        >
          {label}
        </Text>
        {onPress && <SilentIcon icon="chevron-right" size={20} style={styles.chevron} />}
      </View>
      {loading ? (
        <SkeletonBlock width="50%" height={SIZES[size].skeletonHeight} />
      ) : (
        <Figure {...figure} size={size} testID={valueTestID} />
      )}
      {size === 'lg' && pills.length > 0 && (
        <View style={styles.pills}>
          {pills.map(({ text, ...pill }) => (
            <StatusChip key={text} size="sm" label={text} {...pill} />
          ))}
        </View>
      )}
      {isValidElement(caption) || !textOf(caption) ? (
        caption
      ) : (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {caption}
        </Text>
      )}
      {children}
    </>
  );

  // The plain View needs `accessible` to be read out as one element with the label above, instead
  // of text by text.
  return onPress ? (
    <PressableScale {...surface} scaleTo={0.98} onPress={onPress}>
      {content}
    </PressableScale>
  ) : (
    <View {...surface} accessible>
      {content}
    </View>
  );
}

function Figure({ size, testID, ...figure }: KpiFigure & { size: 'md' | 'lg'; testID?: string }) {
  const { value, format = 'inr' } = figure;
  const { variant } = SIZES[size];
  const text = figureText(figure);
  if (format === 'node') return value;
  // The check for a missing figure must come before Number(), which turns null into 0 and would
  // show an amount where there is none. Missing amounts fall through to the dash below.
  if (format === 'inr' && text !== NO_FIGURE) {
    return <MoneyText fit symbolScale amount={Number(value)} variant={variant} testID={testID} />;
  }
  return (
    <Text variant={variant} maxFontSizeMultiplier={maxFontScale.kpi} style={styles.figure} testID={testID}>
      {text}
    </Text>
  );
}

/**
 * Gives IconBadge either a status or a tone, never both. The five names listed go as a status; any
 * other is taken for a tone name, so a new status has to be added here as well.
 */
function badgeLook(tone: NonNullable<KpiCardProps['tone']>) {
  switch (tone) {
    case 'success':
    case 'warning':
    case 'error':
    case 'info':
    case 'neutral':
      return { status: tone };
    default:
      return { tone };
  }
}

const styles = StyleSheet.create({
  surface: { minHeight: 104, padding: spacing.lg, gap: spacing.sm, borderRadius: radius.card },
  filling: { flexGrow: 1 },
  labelRow: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  /** With the first line of a longer label beside it. */
  onOneLine: { alignItems: 'flex-start' },
  label: { flex: 1 },
  chevron: { marginHorizontal: -spacing.md },
  figure: { fontVariant: ['tabular-nums'] },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
