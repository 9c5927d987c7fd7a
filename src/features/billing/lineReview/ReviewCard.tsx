import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import type { StatusTone } from '@/components/display/statusTone';
import { Text } from '@/components/display/Text';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface ReviewCardProps {
  /** The medicine as it was heard or read. */
  name: string | null | undefined;
  nameTestID: string;
  /** What else was heard or read of it. */
  details: ReactNode;
  status: { tone: StatusTone; label: string };
  /** Nothing of it can go on the bill. */
  faded: boolean;
  children: ReactNode;
  testID: string;
}

/** One medicine that was heard or read, while somebody checks it for the bill. */
export function ReviewCard({ name, nameTestID, details, status, faded, children, testID }: ReviewCardProps) {
  return (
    <AppCard variant="outlined" style={faded && styles.faded} testID={testID}>
      <View>
        <View style={styles.head}>
          <Text variant="titleMedium" style={styles.name} testID={nameTestID}>
            {name || '—'}
          </Text>
          <StatusChip size="sm" {...status} testID={`${testID}-status`} />
        </View>
        {details}
      </View>
      {children}
    </AppCard>
  );
}

interface ReviewTextProps {
  children: string;
  isError?: boolean;
  testID?: string;
}

/** A remark on a line that is checked. */
export function ReviewText({ children, isError = false, testID }: ReviewTextProps) {
  const { colors } = useAppTheme();
  return (
    <Text
      variant="bodyMedium"
      style={{ color: isError ? colors.error : colors.onSurfaceVariant }}
      testID={testID}
    >
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  faded: { opacity: 0.7 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  name: { flex: 1 },
});
