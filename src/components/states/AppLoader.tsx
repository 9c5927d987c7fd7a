import { StyleSheet, View } from 'react-native';
import Svg, { G, Path, Rect } from 'react-native-svg';

import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { Spinner } from '../display/Spinner';
import { Text } from '../display/Text';
import { HIDDEN } from '../motion/hidden';
import { SwingingView } from '../motion/SwingingView';

interface AppLoaderProps {
  message?: string;
  /** "brand" is the app's face while it starts. */
  variant?: 'plain' | 'brand';
  testID?: string;
}

/** Fills its space while something is being prepared. */
export function AppLoader({ message, variant = 'plain', testID }: AppLoaderProps) {
  const { colors } = useAppTheme();
  const isBrand = variant === 'brand';

  return (
    <View
      accessible
      role="progressbar"
      // The brand's face shows before the interface language is known.
      aria-label={message ?? 'Loading'}
      style={[styles.space, isBrand && { backgroundColor: colors.brand }]}
      testID={testID}
    >
      <View {...HIDDEN}>{isBrand ? <BreathingMark /> : <Spinner size={48} />}</View>
      {message && (
        <Text
          variant={isBrand ? 'bodyLarge' : 'bodyMedium'}
          style={[
            styles.message,
            { color: isBrand ? colors.onBrand : colors.onSurfaceVariant },
            isBrand && styles.underMark,
          ]}
        >
          {message}
        </Text>
      )}
    </View>
  );
}

function BreathingMark() {
  return (
    <SwingingView to={{ opacity: 0.85, scale: 1.04 }} duration={1200}>
      <BrandMark />
    </SwingingView>
  );
}

/** From the middle of the brand mark to the message under it. */
const MARK_TO_MESSAGE = 80 + spacing.xl;

const PLUS =
  'M45 28H55A4 4 0 0 1 59 32V41H68A4 4 0 0 1 72 45V55A4 4 0 0 1 68 59H59V68A4 4 0 0 1 55 72H45' +
  'A4 4 0 0 1 41 68V59H32A4 4 0 0 1 28 55V45A4 4 0 0 1 32 41H41V32A4 4 0 0 1 45 28Z';

const CAPSULE_LEFT = 'M66 58.5H55.5A7.5 7.5 0 0 0 55.5 73.5H66Z';
const CAPSULE_RIGHT = 'M66 58.5H76.5A7.5 7.5 0 0 1 76.5 73.5H66Z';

/** The app's mark, a plus with a capsule, for a ground in the brand's colour. */
function BrandMark({ size = 288 }: { size?: number }) {
  const { colors } = useAppTheme();
  return (
    <Svg width={size} height={size} viewBox="0 0 108 108">
      <Path d={PLUS} fill={colors.onBrand} />
      <G transform="rotate(-45 66 66)">
        <Rect x={45} y={55.5} width={42} height={21} rx={10.5} fill={colors.brand} />
        <Path d={CAPSULE_LEFT} fill={colors.onBrand} />
        <Path d={CAPSULE_RIGHT} fill={colors.accent} />
      </G>
    </Svg>
  );
}

const styles = StyleSheet.create({
  space: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: spacing.xl, gap: spacing.md },
  message: { textAlign: 'center' },
  underMark: {
    position: 'absolute',
    top: '50%',
    left: spacing.xl,
    right: spacing.xl,
    marginTop: MARK_TO_MESSAGE,
  },
});
