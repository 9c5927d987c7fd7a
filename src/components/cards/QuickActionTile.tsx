/*
 * Draws a pressable tile that turns into a row when asked to or when its grid has one column. That
 * choice settles the text variant, the chevron and whether the badge may be left out. Colours come
 * from one helper, so that disabled and emphasised states agree across label, description and
 * chevron. What is read out is put together separately from what is drawn, from label, count and
 * hint.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { chosenState, spoken } from '@/platform/controls';
import { radius, spacing } from '@/theme/tokens';
import type { ToneName } from '@/theme/tones';
import { useAppTheme } from '@/theme/useAppTheme';

import { CountBadge } from '../display/CountBadge';
import { IconBadge } from '../display/IconBadge';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { useGridColumns } from '../layout/gridColumns';
import { useCrowded } from '../layout/useCrowded';
import { PressableScale } from '../motion/PressableScale';

interface QuickActionTileProps {
  icon: string;
  label: string;
  /** How many lines the label may take; 0 for as many as it needs. */
  labelLines?: number;
  description?: string;
  onPress: () => void;
  tone?: ToneName;
  /** How much waits behind the tile. */
  badge?: number | string | null;
  /** Who opens it may look, but change nothing. */
  locked?: boolean;
  variant?: 'default' | 'primary';
  /** Where a grid has one column, tiles have the form of rows by themselves. */
  layout?: 'auto' | 'row';
  disabled?: boolean;
  selected?: boolean;
  /** With null the tile's texts are read out. */
  accessibilityLabel?: string | null;
  accessibilityHint?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A tile that opens a tool or starts a task. */
export function QuickActionTile({
  icon,
  label,
  labelLines = 2,
  description,
  onPress,
  tone,
  badge,
  locked = false,
  variant = 'default',
  layout = 'auto',
  disabled = false,
  selected = false,
  accessibilityLabel = label,
  accessibilityHint,
  style,
  testID,
}: QuickActionTileProps) {
  const t = useT();
  const { colors, app } = useAppTheme();
  const gridColumns = useGridColumns();
  // Outside a grid the count isn't 1, so a tile standing alone stays a tile unless `layout` says
  // otherwise.
  const isRow = layout === 'row' || gridColumns === 1;
  const isEmphasised = variant === 'primary' || selected;
  // Zero, null and an empty string count as nothing waiting, but the string '0' counts as
  // something.
  const hasCount = Boolean(badge);
  // The badge goes only from a crowded row that has neither count nor lock to show, since both are
  // drawn on it. The hook stands first in the condition because it must run on every render;
  // behind another operand it could be skipped.
  const hasBadge = !useCrowded() || !isRow || hasCount || locked;

  // Disabled comes before emphasis, so a selected tile that is disabled still looks disabled.
  // `usual` is the colour for a tile that is neither.
  const contentColor = (usual: string) => {
    if (disabled) return colors.onSurfaceDisabled;
    return isEmphasised ? colors.onPrimaryContainer : usual;
  };
  const detailColor = contentColor(colors.onSurfaceVariant);
  // With a null label the tile's own texts are read out, the description among them, so giving it
  // as the hint too would say it twice.
  const ownHint = accessibilityHint ?? (accessibilityLabel === null ? undefined : description);
  // The note on viewing only follows the tile's own hint: 'Stock by batch' becomes 'Stock by
  // batch. ' and then the note. Without a hint the note stands alone, with no leading full stop.
  const hint = locked ? [ownHint, t('common.states.viewOnly')].filter(Boolean).join('. ') : ownHint;

  // The chosen state is added only when selected, so other tiles aren't announced as unselected.
  // The caller's style is last and may override the form of tile or row.
  return (
    <PressableScale
      scaleTo={0.96}
      onPress={onPress}
      disabled={disabled}
      {...(selected && chosenState('button', true))}
      {...spoken({ label: accessibilityLabel, value: hasCount ? String(badge) : undefined, hint })}
      testID={testID}
      style={[
        app.surfaces.card,
        isEmphasised && { backgroundColor: colors.primaryContainer },
        styles.surface,
        isRow ? styles.row : styles.tile,
        gridColumns > 0 && styles.filling,
        style,
      ]}
    >
      {hasBadge && (
        <View style={!isRow && styles.icon}>
          <IconBadge
            above
            icon={icon}
            tone={tone}
            status={disabled ? 'neutral' : undefined}
            style={isEmphasised && { backgroundColor: colors.surface }}
          />
          <CountBadge onTile count={badge} />
          {locked && <LockBadge />}
        </View>
      )}
      <View style={isRow && styles.besideIcon}>
        <Text
          variant={isRow ? 'titleMedium' : 'labelLarge'}
          numberOfLines={labelLines}
          style={{ color: contentColor(colors.onSurface) }}
        >
          {label}
        </Text>
        {description && (
          <Text variant="bodyMedium" textBreakStrategy="balanced" style={{ color: detailColor }}>
            {description}
          </Text>
        )}
      </View>
      {isRow && <SilentIcon icon="chevron-right" color={detailColor} />}
    </PressableScale>
  );
}

/**
 * Placed absolutely, so it hangs over the icon's lower right corner without taking room in the
 * layout.
 */
function LockBadge() {
  const { colors } = useAppTheme();
  return (
    <View
      style={[styles.lock, { backgroundColor: colors.surfaceContainerHighest, borderColor: colors.surface }]}
    >
      <SilentIcon icon="lock" size={12} />
    </View>
  );
}

/**
 * The border of 2 lies inside this side, which leaves 18 for the icon of 12, with 3 free all
 * round.
 */
const LOCK_SIDE = 22;

const styles = StyleSheet.create({
  surface: { padding: spacing.lg, borderRadius: radius.card },
  tile: { minWidth: 88, minHeight: 96, gap: spacing.md },
  row: { minHeight: 72, flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  filling: { flexGrow: 1 },
  icon: { alignSelf: 'flex-start' },
  besideIcon: { flex: 1 },
  lock: {
    position: 'absolute',
    right: -6,
    bottom: -6,
    width: LOCK_SIDE,
    height: LOCK_SIDE,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: radius.pill,
  },
});
