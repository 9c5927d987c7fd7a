/*
 * Draws a card with a document's title, its kind and scope as chips, a grid of facts and a line on
 * who added it and when. It works from the document passed in and loads nothing; the optional
 * parts appear when their values are there.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { RecordName } from '@/components/display/Heading';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { FactCell } from '@/components/lists/FactCell';
import { formatDate } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { kindIcon, type Document } from './document';
import { charactersText, formatLabel, kindLabel, scopeText } from './documentTexts';

/** Two fit beside each other on the narrowest phone. */
const NARROWEST_FACT = 140;

/** What a document is, and where it applies. */
export function DocumentFacts({ document }: { document: Document }) {
  const t = useT();
  const { colors } = useAppTheme();
  // The source name decides two things that must agree: whether its cell is drawn and whether the
  // grid may have four columns or three. The chip for a document that is not searched appears when
  // isActive is false.
  const { title, kind, format, revision, characterCount, chunkCount, sourceName, isActive } = document;
  // The date decides whether the line appears at all; the name just chooses its wording. A name
  // without a date is therefore not shown.
  const { uploadedAt, uploadedByName } = document;
  return (
    <AppCard>
      <RecordName>{title}</RecordName>
      <View style={styles.chips}>
        <StatusChip tone="info" icon={kindIcon(kind)} label={kindLabel(kind)} />
        <StatusChip icon="store-outline" label={scopeText(document)} />
        {!isActive && <StatusChip variant="outline" label={t('documents.list.notSearched')} />}
      </View>
      <ResponsiveGrid minItemWidth={NARROWEST_FACT} maxColumns={sourceName ? 4 : 3}>
        <FactCell label={t('documents.detail.format')} value={formatLabel(format)} />
        <FactCell
          label={t('documents.detail.revision')}
          value={String(revision)}
          detail={charactersText(characterCount)}
        />
        <FactCell label={t('documents.detail.passages')} value={formatQuantity(chunkCount)} />
        {sourceName && <FactCell label={t('documents.detail.from')} value={sourceName} />}
      </ResponsiveGrid>
      {uploadedAt && (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {uploadedByName
            ? t('documents.added.by', { name: uploadedByName, date: formatDate(uploadedAt) })
            : t('documents.added.on', { date: formatDate(uploadedAt) })}
        </Text>
      )}
    </AppCard>
  );
}

/**
 * Chips move to a further line when a long scope or kind leaves no room, with the same gap between
 * lines as between chips.
 */
const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
