/*
 * Shows three ways to pick one value from a list, and a button that opens and closes a group of
 * rows. Each picker is controlled: it gets its value from state here and hands the new one back
 * through the setter, which renders it again. The pickers do not affect one another.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { SelectField } from '@/components/fields/SelectField';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { Collapsible } from '@/components/motion/Collapsible';
import { spacing } from '@/theme/tokens';

/**
 * The counts cover three cases: a positive count, a zero and no count at all. Zero and a missing
 * count are different inputs, so keep both.
 */
const DIRECTIONS = [
  { value: 'incoming', label: 'Incoming', count: 2 },
  { value: 'outgoing', label: 'Outgoing', count: 0 },
  { value: 'shelf', label: 'Shelf moves' },
];

/**
 * The ids in "value" are what the state holds; labels, descriptions and icons can change without
 * touching it.
 */
const LOCATIONS = [
  { value: 'shelf-a', label: 'Shelf A', description: 'Shelf', icon: 'bookshelf' },
  { value: 'fridge', label: 'Cold room', description: 'Cold storage', icon: 'snowflake' },
  { value: 'store', label: 'Back store', description: 'Store room', icon: 'warehouse' },
];

const PACKS = [
  { value: 'strip', label: 'Strip of 10' },
  { value: 'tablet', label: 'Loose tablets' },
];

export function ChoicesSample() {
  // Each starting value must equal the "value" of an entry in its own list, here "incoming" in
  // DIRECTIONS, or no option would match at first.
  const [direction, setDirection] = useState('incoming');
  const [location, setLocation] = useState('shelf-a');
  const [pack, setPack] = useState('strip');
  // Shared by the button and the collapsible below it, so the state the button reports and the
  // rows it controls cannot drift apart.
  const [isOpen, setIsOpen] = useState(false);
  return (
    <AppCard title="Choices" subtitle="Sample values">
      <SegmentedField
        label="Show"
        options={DIRECTIONS}
        value={direction}
        onChange={setDirection}
        testID="design-segment"
      />
      <SelectField
        label="Count which location?"
        options={LOCATIONS}
        value={location}
        onChange={setLocation}
        testID="design-select"
      />
      <ChoiceChips label="Sell as" options={PACKS} value={pack} onChange={setPack} testID="design-choice" />
      <View style={styles.disclosure}>
        <DisclosureButton
          title="Inactive (2)"
          accessibilityLabel="Inactive samples, 2"
          expanded={isOpen}
          onPress={() => setIsOpen(!isOpen)}
          testID="design-disclosure"
        />
        <Collapsible expanded={isOpen}>
          <ListGroup>
            <ListRow
              title="Old shelf"
              description="Closed in March"
              leading={{ icon: 'bookshelf', tone: 'slate' }}
            />
            <ListRow
              title="Old counter"
              description="Closed in May"
              leading={{ icon: 'storefront-outline', tone: 'slate' }}
            />
          </ListGroup>
        </Collapsible>
      </View>
    </AppCard>
  );
}

const styles = StyleSheet.create({
  disclosure: { gap: spacing.sm },
});
