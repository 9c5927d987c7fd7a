import { StyleSheet, View } from 'react-native';
import { Icon } from 'react-native-paper';

import type { AppTheme } from '@/theme/theme';
import { useAppTheme } from '@/theme/useAppTheme';

import { statusColors } from '../display/statusColors';
import type { StatusTone } from '../display/statusTone';

export interface TimelineMark {
  tone?: StatusTone;
  /** The entry stands for the present state. */
  current?: boolean;
  /** Makes the marker a coloured circle with this icon. */
  nodeIcon?: string;
}

/** Diameters: a marker with an icon, the dot of the present state, any other dot. */
export const ICON_NODE = 32;
export const PLAIN_NODE = 20;
const DOT = 12;
/** Markers stand level with the first line of the entry's title. */
const TITLE_LINE = 24;

/** Colour of an entry's dot and of the icon before its title. */
export function markerColor(colors: AppTheme['colors'], { tone = 'neutral', current }: TimelineMark): string {
  if (current) return colors.primary;
  return tone === 'neutral' ? colors.outline : colors[tone];
}

/** One event's place on the rail. */
export function TimelineMarker({ mark, offset }: { mark: TimelineMark; offset?: number }) {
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
  iconNode: {
    width: ICON_NODE,
    height: ICON_NODE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: ICON_NODE / 2,
  },
});
