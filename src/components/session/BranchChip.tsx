/*
 * Shows the selected branch as a pill and, when there are several, makes it a button. A press
 * calls the caller's onPress if there is one, or else opens the chip's own BranchPicker. The
 * picker changes the session's branch, and the chip then renders the new name from useAuth.
 */
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { BranchPicker } from './BranchPicker';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';

interface BranchChipProps {
  /** Takes the place of the chip's own picker. */
  onPress?: () => void;
  /**
   * Applied last, so it overrides the pill's own look.
   */
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const ICON_SIZE = 16;
/** Brings the pill up to the height of a touch target. */
const HIT_SLOP = { top: 8, bottom: 8 };

/** Where the user works; those with several branches change it here. */
export function BranchChip({ onPress, style, testID }: BranchChipProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { branch, branches } = useAuth();
  const [isPicking, setIsPicking] = useState(false);
  const pill = useRef<View>(null);
  // Stands below the hooks, which must run in the same order whether or not a branch is selected.
  if (!branch) return null;

  const hasChoice = branches.length > 1;
  // Shared by both forms of the chip, so that label, test ID and look stay the same with or
  // without a choice.
  const look = {
    testID,
    'aria-label': t('common.branch.label', { name: branch.name }),
    style: [styles.pill, { backgroundColor: colors.surfaceContainerHigh }, style],
  };
  const content = (
    <>
      <SilentIcon icon="store-outline" size={ICON_SIZE} />
      <Text
        variant="labelLarge"
        numberOfLines={1}
        maxFontSizeMultiplier={maxFontScale.chip}
        style={[styles.name, { color: colors.onSurface }]}
      >
        {branch.name}
      </Text>
      {hasChoice && <SilentIcon icon="chevron-down" size={ICON_SIZE} />}
    </>
  );

  // Here accessible joins icon and name into one element, read out by its label.
  if (!hasChoice) {
    return (
      <View accessible {...look}>
        {content}
      </View>
    );
  }
  // With an onPress from outside, no picker is mounted and isPicking stays false. The chip's own
  // picker gets the ref of the pill as the place to return focus to.
  return (
    <>
      <Pressable
        ref={pill}
        role="button"
        accessibilityHint={t('common.branch.change')}
        android_ripple={{ color: colors.pressedOverlay, foreground: true }}
        hitSlop={HIT_SLOP}
        onPress={onPress ?? (() => setIsPicking(true))}
        {...look}
      >
        {content}
      </Pressable>
      {!onPress && (
        <BranchPicker visible={isPicking} onDismiss={() => setIsPicking(false)} returnFocusRef={pill} />
      )}
    </>
  );
}

/**
 * With the 8 of HIT_SLOP above and below, the touch area is at least 32 + 8 + 8 = 48 high.
 */
const MIN_HEIGHT = 32;

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: spacing.xs,
    minHeight: MIN_HEIGHT,
    paddingHorizontal: spacing.md,
    borderRadius: radius.pill,
    overflow: 'hidden',
  },
  name: { flexShrink: 1 },
});
