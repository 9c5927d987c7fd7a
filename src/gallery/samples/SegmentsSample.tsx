/*
 * Builds a card out of separate row segments, as a long list needs when its rows are drawn one by
 * one. Each segment is told whether it is the first or the last. The button below raises a counter
 * that triggers a flash over the first row.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { FlashOverlay } from '@/components/display/FlashOverlay';
import { ListRow } from '@/components/lists/ListRow';
import { ListSegment } from '@/components/lists/ListSegment';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { spacing } from '@/theme/tokens';

import { WrappedRow } from '../WrappedRow';

/**
 * Names double as React keys, so they must be unique.
 */
const MEDICINES = [
  { name: 'Paracetamol 500 mg', about: 'Strip of 10 · Konkan Remedies' },
  { name: 'Amoxicillin 250 mg', about: 'Strip of 6 · Deccan Labs' },
  { name: 'Cough syrup 100 ml', about: 'Bottle · Konkan Remedies' },
];

/** A sample of a long list's rows, each with its own piece of the card. */
export function SegmentsSample() {
  // Zero is handed to the overlay as null, so there is no flash key before the first press. Each
  // press then gives a new number, 1, 2 and so on, which lets the same row flash again.
  const [flashes, setFlashes] = useState(0);
  // With three medicines, index 0 is first and index 2 is last; a list of one would have a segment
  // that is both. The flash sits inside the first segment, so it belongs to that row alone.
  return (
    <View style={styles.samples}>
      <SectionHeader title="Long lists" subtitle="ListSegment rows and a flash after a save" />
      <View>
        {MEDICINES.map(({ name, about }, index) => (
          <ListSegment key={name} first={index === 0} last={index === MEDICINES.length - 1}>
            <ListRow
              title={name}
              description={about}
              leading={{ icon: 'pill', tone: 'teal' }}
              chevron
              onPress={() => {}}
            />
            {index === 0 && <FlashOverlay flashKey={flashes || null} />}
          </ListSegment>
        ))}
      </View>
      <WrappedRow>
        <AppButton variant="tonal" title="Flash the first row" onPress={() => setFlashes(flashes + 1)} />
      </WrappedRow>
    </View>
  );
}

const styles = StyleSheet.create({
  samples: { gap: spacing.md },
});
