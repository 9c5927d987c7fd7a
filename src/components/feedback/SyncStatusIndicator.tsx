import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { SyncMark } from './SyncMark';
import { useSyncState } from './useSyncState';
import { ACTION_ICONS } from '../display/icons';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { PressableScale } from '../motion/PressableScale';

interface SyncStatusIndicatorProps {
  /** A small pill, or a row as wide as its parent. */
  variant?: 'dot' | 'row';
  /** Opens the details. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Brings the pill up to the height of a touch target. */
const PILL_HIT_SLOP = { top: 8, bottom: 8 };

/** Says whether live updates arrive. */
export function SyncStatusIndicator({ variant = 'dot', onPress, style, testID }: SyncStatusIndicatorProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const state = useSyncState();
  const isRow = variant === 'row';

  const content = (
    <>
      <SyncMark state={state} />
      {isRow ? (
        <Text variant="bodyLarge" style={styles.words}>
          {state.spoken}
        </Text>
      ) : (
        <Text
          variant="labelLarge"
          maxFontSizeMultiplier={maxFontScale.chip}
          style={{ color: colors.onSurfaceVariant }}
        >
          {state.short}
        </Text>
      )}
      {isRow && onPress && <SilentIcon icon={ACTION_ICONS.next} />}
    </>
  );
  const look = [isRow ? styles.row : [styles.pill, { backgroundColor: colors.surfaceContainerHigh }], style];

  if (!onPress) {
    return (
      <View accessible role="img" aria-label={state.spoken} style={look} testID={testID}>
        {content}
      </View>
    );
  }
  return (
    <PressableScale
      onPress={onPress}
      scaleTo={1}
      hitSlop={isRow ? undefined : PILL_HIT_SLOP}
      aria-label={state.spoken}
      accessibilityHint={t('common.sync.detailsHint')}
      style={look}
      testID={testID}
    >
      {content}
    </PressableScale>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: spacing.xs,
    minHeight: 32,
    paddingHorizontal: spacing.md,
    borderRadius: radius.pill,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.lg,
    minHeight: 72,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
  words: { flex: 1 },
});
