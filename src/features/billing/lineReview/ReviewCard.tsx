import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import type { StatusTone } from '@/components/display/statusTone';
import { Text } from '@/components/display/Text';
import { ListRow } from '@/components/lists/ListRow';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { ReviewTexts } from './ReviewFields';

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

interface Choice {
  id: string;
  name: string;
  description: string;
  onChoose: () => void;
}

interface ProductChoiceProps {
  /** What the line stands for so far. */
  chosen: { id: string; name: string } | null;
  choices: Choice[];
  /** The user is choosing, for the first time or again. */
  isOpen: boolean;
  question: string;
  onOpen: () => void;
  texts: ReviewTexts;
  testID: string;
}

/** The product that a heard or read name stands for, and the others that it may mean. */
export function ProductChoice({
  chosen,
  choices,
  isOpen,
  question,
  onOpen,
  texts,
  testID,
}: ProductChoiceProps) {
  const t = useT();

  if (isOpen) {
    return (
      <View testID={`${testID}-choices`}>
        <ReviewText>{question}</ReviewText>
        <View style={styles.rows}>
          {choices.map(({ id, name, description, onChoose }) => (
            <ListRow
              key={id}
              title={name}
              description={description}
              selected={id === chosen?.id}
              onPress={onChoose}
              testID={`${testID}-choice-${id}`}
            />
          ))}
        </View>
      </View>
    );
  }
  return (
    chosen && (
      <View style={styles.chosen}>
        <Text variant="bodyLarge" style={styles.name} testID={`${testID}-product`}>
          {chosen.name}
        </Text>
        {choices.length > 1 && (
          <AppButton
            size="sm"
            variant="text"
            title={t(`${texts}.change`)}
            accessibilityLabel={t(`${texts}.changeA11y`, { name: chosen.name })}
            onPress={onOpen}
            testID={`${testID}-change`}
          />
        )}
      </View>
    )
  );
}

const styles = StyleSheet.create({
  faded: { opacity: 0.7 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  name: { flex: 1 },
  /** The rows have sides of their own. */
  rows: { marginHorizontal: -spacing.lg },
  chosen: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
});
