/*
 * Shows grouped list rows, a section header with an action, and filter chips. The rows cover the
 * main forms: a trailing amount with a status, an avatar with the selected state, a disabled row
 * with a third line, and dense rows without handlers. The chosen filter is the one piece of state,
 * and it does not filter the rows above it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Avatar } from '@/components/display/Avatar';
import { MoneyText } from '@/components/display/MoneyText';
import { StatusChip } from '@/components/display/StatusChip';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { spacing } from '@/theme/tokens';

/**
 * "value" is what the state holds and "label" is what is read. One entry has a count and two have
 * none, to show chips of both kinds together.
 */
const PERIODS = [
  { value: '7d', label: '7 days' },
  { value: '30d', label: '30 days', count: 12 },
  { value: '90d', label: '90 days' },
];

export function ListsSample() {
  const { show } = useSnackbar();
  // Must start as one of the values in PERIODS for a chip to match at first.
  const [period, setPeriod] = useState('7d');
  return (
    <View style={styles.samples}>
      <SectionHeader
        title="Lists"
        subtitle="ListGroup of ListRows"
        action={{ label: 'See all', onPress: () => show('See all pressed') }}
      />
      <ListGroup>
        <ListRow
          title="Sahyadri Pharma Distributors"
          description="Mumbai · 30 days credit"
          leading={{ icon: 'truck-outline', tone: 'indigo' }}
          trailing={
            <View style={styles.owed}>
              <MoneyText amount={12_500} size="title" align="right" />
              <StatusChip size="sm" tone="warning" label="Due soon" />
            </View>
          }
          chevron
          onPress={() => {}}
        />
        <ListRow
          title="Meera Joshi"
          description="Billing Operator"
          leading={<Avatar name="Meera Joshi" />}
          selected
          onPress={() => {}}
        />
        <ListRow
          title="Plain glyph row"
          description="Disabled"
          meta="A third line of meta text"
          leading={{ icon: 'cog-outline' }}
          disabled
          onPress={() => {}}
        />
      </ListGroup>
      <ListGroup title="Dense rows" subtitle="48 dp, for pickers and settings">
        <ListRow dense title="Paracetamol 500 mg" leading={{ icon: 'pill' }} />
        <ListRow dense title="Cough syrup 100 ml" leading={{ icon: 'bottle-tonic-outline' }} />
      </ListGroup>
      <FilterChips options={PERIODS} value={period} onChange={setPeriod} />
    </View>
  );
}

/**
 * "samples" spaces the header, groups and chips, as no card wraps them here. "owed" stacks the
 * amount above its status and lines both up on the right.
 */
const styles = StyleSheet.create({
  samples: { gap: spacing.md },
  owed: { alignItems: 'flex-end', gap: spacing.xs },
});
