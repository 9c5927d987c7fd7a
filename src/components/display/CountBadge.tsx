import { StyleSheet, View } from 'react-native';

import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from './Text';
import { HIDDEN } from '../motion/hidden';

interface CountBadgeProps {
  /** A number, or words that are shown as they are. */
  count?: number | string | null;
  /** At the corner of a tile's icon, which is larger than that of a tab or button. */
  onTile?: boolean;
}

const HIGHEST_SHOWN = 99;

/** The number of things that wait, in red at the corner of an icon. */
export function CountBadge({ count, onTile = false }: CountBadgeProps) {
  const { colors } = useAppTheme();
  if (!count) return null;
  return (
    <View
      {...HIDDEN}
      style={[styles.pill, onTile ? styles.tile : styles.icon, { backgroundColor: colors.error }]}
    >
      <Text
        variant="labelSmall"
        numberOfLines={1}
        maxFontSizeMultiplier={onTile ? maxFontScale.chip : maxFontScale.nav}
        style={{ color: colors.onError }}
      >
        {typeof count === 'number' && count > HIGHEST_SHOWN ? `${HIGHEST_SHOWN}+` : count}
      </Text>
    </View>
  );
}

/** The count at the corner of a tab's or button's icon. */
export function NavBadge({ count }: { count: number }) {
  return <CountBadge count={count} />;
}

const ICON_BADGE = 16;
const TILE_BADGE = 20;

const styles = StyleSheet.create({
  pill: { position: 'absolute', alignItems: 'center', justifyContent: 'center', borderRadius: radius.pill },
  icon: { top: -4, left: 14, minWidth: ICON_BADGE, minHeight: ICON_BADGE, paddingHorizontal: spacing.xs },
  tile: { top: -6, right: -8, minWidth: TILE_BADGE, height: TILE_BADGE, paddingHorizontal: 5 },
});
