import { Fragment } from 'react';
import { StyleSheet } from 'react-native';

import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { batchCaption, locationCaption } from './batchTexts';
import { Priced } from '../quote/DimWhenOutdated';
import type { QuoteLine } from '../quote/saleQuote';

interface LineBatchesProps {
  batches: readonly QuoteLine[];
  testID: string;
}

/** The batches that a line will be sold from, so that the right packs are taken off the shelf. */
export function LineBatches({ batches, testID }: LineBatchesProps) {
  const { colors, fonts } = useAppTheme();
  const { sizeClass, fontScale } = useResponsive();
  const look = { variant: 'bodyMedium', style: { color: colors.onSurfaceVariant } } as const;
  // A new line keeps the room for its batch, or it would grow below the edge of the list.
  const captionLines = sizeClass === 'compact' ? 2 : 1;
  const minHeight = batches.length === 0 ? captionLines * fonts.bodyMedium.lineHeight * fontScale : 0;
  return (
    <Priced style={[styles.batches, { minHeight }]}>
      {batches.map((batch) => {
        const location = locationCaption(batch);
        return (
          <Fragment key={`${batch.batchId} ${batch.locationId}`}>
            <Text {...look}>{batchCaption(batch)}</Text>
            {location && (
              <Text {...look} testID={`${testID}-location-${batch.batchId}`}>
                {location}
              </Text>
            )}
          </Fragment>
        );
      })}
    </Priced>
  );
}

const styles = StyleSheet.create({
  batches: { flexGrow: 1, flexShrink: 1, gap: spacing.xs / 2 },
});
