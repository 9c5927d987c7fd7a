/*
 * Draws one location as a list row, indented by its depth in the tree with a vertical guide line
 * for each level. What the user can do depends on the handlers passed in: without them the row
 * just shows the place. The size class decides where the receiving chip goes and whether there is
 * a separate add button.
 */
import { StyleSheet, View } from 'react-native';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { ACTION_ICONS } from '@/components/display/icons';
import { StatusChip } from '@/components/display/StatusChip';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListRow } from '@/components/lists/ListRow';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { HIDDEN } from '@/components/motion/hidden';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import { kindIcon, type Location } from './location';
import { kindLabel } from './locationTexts';

/** What each level of the tree moves its rows in by. */
export const LEVEL_WIDTH = 24;

interface LocationRowProps {
  location: Location;
  /**
   * Levels below the top, where 0 is the top level. A flat list can leave it out.
   */
  depth?: number;
  /** Only for who may change places. */
  onEdit?: (location: Location) => void;
  /**
   * Without it the row has no menu.
   */
  onMore?: (location: Location) => void;
  /**
   * Shown as a button on wider screens, and just for places in use.
   */
  onAddInside?: (location: Location) => void;
}

/** One place, moved in under the one that it is in. */
export function LocationRow({ location, depth = 0, onEdit, onMore, onAddInside }: LocationRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const isPhone = useResponsive().sizeClass === 'compact';
  const { name, code, kind, path, isActive, isDefaultReceiving } = location;
  // The row is read out by its full path, since the indentation that shows the nesting can't be
  // heard. The conditional parts are false when they don't apply and are filtered out before
  // joining.
  const spoken = [
    path,
    kindLabel(kind),
    isDefaultReceiving && t('stock.locations.receivesGoods'),
    !isActive && t('stock.locations.retiredWord'),
  ];

  // False for other places, which draws nothing. On a phone the chip goes below the text to leave
  // the width to the name; elsewhere it trails the row.
  const receiving = isDefaultReceiving && (
    <StatusChip
      size="sm"
      tone="success"
      icon="truck-delivery-outline"
      label={t('stock.locations.receiving')}
    />
  );

  // Each level adds one fixed-width strip before the row: a depth of 2 moves it in by 2 × 24 = 48.
  // The strips carry HIDDEN because they are decoration, and the spoken path already says where
  // the place lies.
  return (
    <View style={styles.line}>
      {Array.from({ length: depth }, (_, level) => (
        <View {...HIDDEN} key={level} style={styles.level}>
          <View style={[styles.guide, { backgroundColor: colors.outlineVariant }]} />
        </View>
      ))}
      <View style={styles.row}>
        <RowWithButtons
          menu={onMore && { label: t('stock.locations.moreFor', { name }), onPress: () => onMore(location) }}
          buttons={
            onAddInside &&
            isActive &&
            !isPhone && (
              <AppIconButton
                icon={ACTION_ICONS.add}
                accessibilityLabel={t('stock.locations.addInsideName', { name })}
                onPress={() => onAddInside(location)}
              />
            )
          }
        >
          <ListRow
            title={name}
            description={[kindLabel(kind), code].filter(Boolean).join(' · ')}
            leading={
              isActive ? { icon: kindIcon(kind), tone: 'teal' } : { icon: kindIcon(kind), status: 'neutral' }
            }
            {...(isPhone ? { below: receiving } : { trailing: receiving })}
            onPress={onEdit && (() => onEdit(location))}
            accessibilityLabel={spoken.filter(Boolean).join(', ')}
            accessibilityHint={onEdit && t('stock.locations.editHint')}
            testID={`location-${name}`}
          />
        </RowWithButtons>
      </View>
    </View>
  );
}

/**
 * The guide is one unit wide and sits at the right edge of its strip. It stretches over the row's
 * height, so the guides of neighbouring rows can meet in a line.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row' },
  level: { width: LEVEL_WIDTH, alignItems: 'flex-end' },
  guide: { flex: 1, width: 1 },
  row: { flex: 1 },
});
