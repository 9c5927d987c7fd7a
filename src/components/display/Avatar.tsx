import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Icon } from 'react-native-paper';

import type { ColorName } from '@/theme/palette';
import type { AppTheme } from '@/theme/theme';
import { TONE_ORDER, type ToneName } from '@/theme/tones';
import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from './Text';
import { useCrowded } from '../layout/useCrowded';
import { HIDDEN } from '../motion/hidden';

type AvatarStatus = 'success' | 'warning' | 'error' | (string & {});

interface AvatarProps {
  name?: string | null;
  /** Takes the place of the initials. */
  icon?: string;
  size?: number;
  /** The colours of the avatar; "auto" gives each name a tone of its own. */
  tone?: ToneName | 'auto';
  statusRing?: AvatarStatus;
  statusDot?: AvatarStatus;
  /** Needed only where no text beside it says the same. */
  accessibilityLabel?: string;
  accessibilityHint?: string;
  style?: StyleProp<ViewStyle>;
}

const STATUS_COLORS: Partial<Record<string, ColorName>> = {
  success: 'success',
  warning: 'warning',
  error: 'error',
};

const RING_WIDTH = 2;
const RING_GAP = 2;
const DOT_SHARE = 0.28;
const SMALLEST_DOT = 10;
const ICON_SHARE = 0.55;
/** How much of the face's height the initials may take when the system's text size grows. */
const LARGEST_INITIALS_SHARE = 0.45;
const LARGE_SIZE = 56;

/** The round badge of a person, customer, supplier or organisation. */
export function Avatar({
  name,
  icon,
  size = 40,
  tone = 'auto',
  statusRing,
  statusDot,
  accessibilityLabel,
  accessibilityHint,
  style,
}: AvatarProps) {
  const { colors, app, fonts } = useAppTheme();
  const isCrowded = useCrowded();
  const { container, onContainer } = app.tones[tone === 'auto' ? toneFor(name) : tone] ?? app.tones.slate;
  const face = statusRing ? size - 2 * (RING_WIDTH + RING_GAP) : size;
  const dot = Math.max(SMALLEST_DOT, Math.round(size * DOT_SHARE));
  const variant = size >= LARGE_SIZE ? 'titleMedium' : 'labelLarge';

  if (isCrowded && !accessibilityLabel) return null;
  return (
    <View
      {...(accessibilityLabel
        ? { accessible: true, role: 'img', accessibilityLabel, accessibilityHint }
        : HIDDEN)}
      style={[
        styles.centred,
        circle(size),
        statusRing && { borderWidth: RING_WIDTH, borderColor: statusColor(colors, statusRing) },
        style,
      ]}
    >
      <View style={[styles.centred, circle(face), { backgroundColor: container }]}>
        {icon ? (
          <Icon source={icon} size={Math.round(face * ICON_SHARE)} color={onContainer} />
        ) : (
          <Text
            variant={variant}
            numberOfLines={1}
            maxFontSizeMultiplier={Math.max(1, (face * LARGEST_INITIALS_SHARE) / fonts[variant].fontSize)}
            style={{ color: onContainer }}
          >
            {initialsOf(name)}
          </Text>
        )}
      </View>
      {statusDot && (
        <View
          style={[
            styles.dot,
            circle(dot),
            { backgroundColor: statusColor(colors, statusDot), borderColor: colors.surface },
          ]}
        />
      )}
    </View>
  );
}

function circle(diameter: number): ViewStyle {
  return { width: diameter, height: diameter, borderRadius: diameter / 2 };
}

function statusColor(colors: AppTheme['colors'], status: AvatarStatus): string {
  return colors[STATUS_COLORS[status] ?? 'outline'];
}

const HASH_RANGE = 2 ** 31 - 1;

/** The tone of a name: the same on every screen and every device. */
export function toneFor(name: string | null | undefined): ToneName {
  let hash = 0;
  for (const character of name ?? '') {
    hash = (hash * 31 + (character.codePointAt(0) ?? 0)) % HASH_RANGE;
  }
  return TONE_ORDER[hash % TONE_ORDER.length] ?? 'green';
}

/** Brackets, quotes and other signs before a word; all scripts beyond Latin count as letters. */
const LEADING_SIGNS = /^[^0-9A-Za-z\u00C0-\uFFFF]+/;

/** The first letters of a name's first and last word, in capitals; empty without a name. */
export function initialsOf(name: string | null | undefined): string {
  const words = (name ?? '')
    .split(/\s+/)
    .map((word) => word.replace(LEADING_SIGNS, ''))
    .filter(Boolean);
  const ends = words.length > 1 ? [words[0], words.at(-1)] : words;
  return ends
    .map((word = '') => [...word][0])
    .join('')
    .toUpperCase();
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  dot: { position: 'absolute', right: 0, bottom: 0, borderWidth: 2 },
});
