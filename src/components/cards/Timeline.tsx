import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Icon } from 'react-native-paper';

import type { AppTheme } from '@/theme/theme';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { SilentIcon } from '../display/SilentIcon';
import { statusColors, type StatusTone } from '../display/statusTone';
import { Text } from '../display/Text';
import { HIDDEN } from '../motion/hidden';

export interface TimelineItem extends TimelineMark {
  key: string;
  title?: string;
  /** A second line, such as who did it and when. */
  meta?: string;
  /** Stands before the title. */
  icon?: string;
}

interface TimelineProps<Item extends TimelineItem> {
  items?: readonly Item[];
  /** Draws an entry in place of its title and second line. */
  renderItem?: (item: Item, index: number) => ReactNode;
  /** Moves every marker down, level with what `renderItem` draws. */
  nodeOffset?: number;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** What has happened to a record, one entry below the other. */
export function Timeline<Item extends TimelineItem>({
  items = [],
  renderItem,
  nodeOffset,
  style,
  testID,
}: TimelineProps<Item>) {
  const { colors } = useAppTheme();
  const railWidth = items.some(({ nodeIcon }) => nodeIcon) ? ICON_NODE : PLAIN_NODE;
  return (
    <View style={style} testID={testID}>
      {items.map((item, index) => {
        const isLast = index === items.length - 1;
        return (
          <View key={item.key} style={styles.entry}>
            <View {...HIDDEN} style={[styles.rail, { width: railWidth }]}>
              <TimelineMarker mark={item} offset={nodeOffset} />
              {!isLast && <View style={[styles.connector, { backgroundColor: colors.outlineVariant }]} />}
            </View>
            <View style={[styles.content, !isLast && styles.aboveNext]}>
              {renderItem ? renderItem(item, index) : <Entry item={item} />}
            </View>
          </View>
        );
      })}
    </View>
  );
}

function Entry({ item }: { item: TimelineItem }) {
  const { colors, fonts } = useAppTheme();
  const { title, meta, icon, current } = item;
  const { fontFamily, fontWeight } = fonts.titleMedium;
  return (
    <>
      <View style={styles.titleRow}>
        {icon && <SilentIcon icon={icon} size={16} color={markerColor(colors, item)} />}
        <Text variant="bodyLarge" style={[styles.title, current && { fontFamily, fontWeight }]}>
          {title}
        </Text>
      </View>
      {meta && (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {meta}
        </Text>
      )}
    </>
  );
}

/** Lets the line between two markers end just short of both. */
const CONNECTOR_GAP = 4;

interface TimelineMark {
  tone?: StatusTone;
  /** The entry stands for the present state. */
  current?: boolean;
  /** Makes the marker a coloured circle with this icon. */
  nodeIcon?: string;
}

/** Diameters: a marker with an icon, the dot of the present state, any other dot. */
const ICON_NODE = 32;
const PLAIN_NODE = 20;
const DOT = 12;

/** Markers stand level with the first line of the entry's title. */
const TITLE_LINE = 24;

/** Colour of an entry's dot and of the icon before its title. */
function markerColor(colors: AppTheme['colors'], { tone = 'neutral', current }: TimelineMark): string {
  if (current) return colors.primary;
  return tone === 'neutral' ? colors.outline : colors[tone];
}

/** One event's place on the rail. */
function TimelineMarker({ mark, offset }: { mark: TimelineMark; offset?: number }) {
  const { colors } = useAppTheme();
  const { tone = 'neutral', current = false, nodeIcon } = mark;

  if (nodeIcon) {
    const { container, content } =
      tone === 'primary'
        ? { container: colors.primaryContainer, content: colors.primary }
        : statusColors(colors, tone);
    const marginTop = offset ?? (TITLE_LINE - ICON_NODE) / 2;
    return (
      <View style={[styles.iconNode, { marginTop, backgroundColor: container }]}>
        <Icon source={nodeIcon} size={16} color={content} />
      </View>
    );
  }

  const size = current ? PLAIN_NODE : DOT;
  return (
    <View
      style={[
        { width: size, height: size, borderRadius: size / 2, backgroundColor: markerColor(colors, mark) },
        { marginTop: (offset ?? 0) + (TITLE_LINE - size) / 2 },
        current && { borderWidth: 4, borderColor: colors.primaryContainer },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  entry: { flexDirection: 'row', gap: spacing.md },
  rail: { alignItems: 'center' },
  connector: { flex: 1, width: 2, marginTop: CONNECTOR_GAP, marginBottom: -CONNECTOR_GAP },
  content: { flex: 1 },
  aboveNext: { paddingBottom: spacing.lg },
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { flexShrink: 1 },
  iconNode: {
    width: ICON_NODE,
    height: ICON_NODE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: ICON_NODE / 2,
  },
});
