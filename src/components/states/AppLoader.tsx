import { StyleSheet, View } from 'react-native';

import { BrandMark } from '@/platform/BrandMark';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { Spinner } from '../display/Spinner';
import { Text } from '../display/Text';
import { HIDDEN } from '../motion/hidden';
import { SwingingView } from '../motion/LoopRegistry';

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
  const { colors } = useAppTheme();
  return (
    <SwingingView to={{ opacity: 0.85, scale: 1.04 }} duration={1200}>
      <BrandMark colors={colors} />
    </SwingingView>
  );
}

/** From the middle of the brand mark to the message under it. */
const MARK_TO_MESSAGE = 80 + spacing.xl;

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
