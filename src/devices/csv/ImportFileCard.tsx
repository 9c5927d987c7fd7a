/*
 * Shows the picked file as a card with its name, its row count and the headers that the import
 * leaves out. The mapping comes from the caller, so the headers left out follow each change of it,
 * while a newly picked file also brings the card into view.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { useReveal } from '@/components/layout/useReveal';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import { unusedHeaders, type ColumnMapping } from './columnMapping';
import type { PickedTable } from './pickTable';

interface ImportFileCardProps {
  file: PickedTable;
  mapping: ColumnMapping;
  onChooseAgain: () => void;
}

/** The picked file, with the columns that the import will leave out. */
export function ImportFileCard({ file, mapping, onChooseAgain }: ImportFileCardProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const unused = unusedHeaders(file.headers, mapping);
  const card = useRef<View>(null);
  const reveal = useReveal();

  // Under a long form nobody would see that there is a file now.
  const show = useEffectEvent(() => reveal(card.current));
  // `show` is an effect event and so no dependency: the effect runs on mount and when `file` is
  // another object, but not when only the mapping changes.
  useEffect(() => show(), [file]);

  // Without `collapsable={false}` Android may flatten this wrapper away, and the ref would have no
  // native view to reveal.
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
      </AppCard>
    </View>
  );
}
