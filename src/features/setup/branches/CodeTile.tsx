import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { HIDDEN } from '@/components/motion/hidden';
import { useT } from '@/i18n/useLanguage';
import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface CodeTileProps {
  code: string;
  /** Shows the code in grey, for a branch in which nobody works. */
  muted?: boolean;
  /** Keeps the tile from being read out, for a code that is still being typed. */
  decorative?: boolean;
}

/** The code of a branch as it stands on its documents. */
export function CodeTile({ code, muted = false, decorative = false }: CodeTileProps) {
  const t = useT();
  const { colors, app } = useAppTheme();
  const { container, onContainer } = app.tones.teal;
  return (
    <View
      {...(decorative
        ? HIDDEN
        : { accessible: true, role: 'img', 'aria-label': t('setup.branches.codeA11y', { code }) })}
      style={[styles.tile, { backgroundColor: muted ? colors.surfaceContainerHigh : container }]}
    >
      <Text
        variant="titleMedium"
        numberOfLines={1}
        maxFontSizeMultiplier={maxFontScale.chip}
        style={{ color: muted ? colors.onSurfaceVariant : onContainer }}
      >
        {code}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    minWidth: 48,
    height: 48,
    paddingHorizontal: spacing.sm,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.control,
  },
});
