import { StyleSheet, View, type ViewProps } from 'react-native';

import { spacing } from '@/theme/tokens';

interface StateFrameProps extends ViewProps {
  /** As high as its content, in place of the whole space. */
  compact: boolean;
}

/** Centres an empty or failed state in the space of what isn't there. */
export function StateFrame({ compact, ...view }: StateFrameProps) {
  return <View style={[styles.frame, compact ? styles.compact : styles.full]} {...view} />;
}

const styles = StyleSheet.create({
  frame: { alignItems: 'center', justifyContent: 'center' },
  compact: { padding: spacing.lg },
  full: { flexGrow: 1, padding: spacing.xl },
});
