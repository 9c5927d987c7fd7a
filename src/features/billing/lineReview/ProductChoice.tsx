/*
 * Draws a question with one row per candidate while open, and otherwise the chosen product's name,
 * with a button to change it if there are alternatives. No state is kept here: a press only calls
 * a row's `onChoose` or `onOpen`, and the view switches once the parent passes new props.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { Text } from '@/components/display/Text';
import { ListRow } from '@/components/lists/ListRow';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import type { ReviewTexts } from './DraftFields';
import { ReviewText } from './ReviewCard';

interface Choice {
  /**
   * Must be unique among the choices: it is the React key, and equality with `chosen.id` marks the
   * selected row.
   */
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
  /**
   * Prefix of the translation keys; `change` and `changeA11y` are looked up beneath it.
   */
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
  // Closed with nothing chosen, this gives null: no button is drawn that could call `onOpen`, so
  // the parent has to set `isOpen` itself.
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
  /** The rows have sides of their own. */
  rows: { marginHorizontal: -spacing.lg },
  chosen: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  name: { flex: 1 },
});
