/*
 * Shows the picked file of an import as a card: its name, its row count, the headers left out and,
 * once there are answers, their number with a button that takes them back. Mapping and answers
 * belong to the caller's `list`; the card reads them and hands presses back through callbacks. A
 * newly picked file brings it into view.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { useReveal } from '@/components/layout/useReveal';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { unusedHeaders } from './columnMapping';
import type { PickedTable, CsvImport } from './useCsvImport';

interface ImportFileCardProps {
  list: Pick<CsvImport, 'mapping' | 'answered' | 'forgetAnswers'>;
  file: PickedTable;
  onChooseAgain: () => void;
}

/** The picked file, with the columns that the import will leave out. */
export function ImportFileCard({ list, file, onChooseAgain }: ImportFileCardProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { mapping, answered, forgetAnswers } = list;
  const unused = unusedHeaders(file.headers, mapping);
  const card = useRef<View>(null);
  const reveal = useReveal();

  // Under a long form nobody would see that there is a file now.
  const show = useEffectEvent(() => reveal(card.current));
  // An effect event is no dependency, so the card is revealed on mount and for another `file`
  // object; a new answer or mapping redraws it without revealing it again.
  useEffect(() => show(), [file]);

  // The wrapper is there for the ref, and `collapsable={false}` keeps Android from flattening it,
  // which would leave nothing to reveal.
  return (
    <View ref={card} collapsable={false}>
      <AppCard
        icon="file-delimited-outline"
        iconTone="teal"
        title={file.name}
        subtitle={t('imports.file.rows', { count: file.rows.length })}
        headerAction={{
          label: t('imports.file.chooseAnother'),
          onPress: onChooseAgain,
          testID: 'import-choose-again',
        }}
        testID="import-file"
      >
        {unused.length > 0 && (
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }} testID="import-unused">
            {t('imports.file.notImported', { columns: unused.join(', ') })}
          </Text>
        )}
        {answered > 0 && (
          <View style={styles.answered}>
            <Text variant="bodyMedium" style={styles.count}>
              {t('imports.answer.given', { count: answered })}
            </Text>
            <AppButton
              variant="text"
              size="sm"
              title={t('imports.answer.takeBack')}
              onPress={forgetAnswers}
              testID="import-forget-answers"
            />
          </View>
        )}
      </AppCard>
    </View>
  );
}

/**
 * The count takes the width that is left, which keeps the button at the end of the row.
 */
const styles = StyleSheet.create({
  answered: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  count: { flex: 1 },
});
