/*
 * Draws the sample accounts as rows with an avatar and the amount owed. The selection belongs to
 * the parent: a tap hands the account's id to onOpen, and the row is highlighted when that id
 * comes back as selectedId.
 */
import { ScrollView } from 'react-native';

import { Avatar } from '@/components/display/Avatar';
import { MoneyText } from '@/components/display/MoneyText';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { spacing } from '@/theme/tokens';

import { ACCOUNTS } from './accounts';
import { PaneNote } from './PaneNote';

interface SampleListProps {
  /**
   * Null highlights no row.
   */
  selectedId: string | null;
  onOpen: (id: string) => void;
}

/**
 * Each id serves as React key and as the end of a testID, such as design-split-row-meera, so ids
 * in ACCOUNTS must be unique.
 */
export function SampleList({ selectedId, onOpen }: SampleListProps) {
  const { gutter } = useResponsive();
  return (
    <ScrollView nestedScrollEnabled contentContainerStyle={{ padding: gutter, gap: spacing.md }}>
      <ListGroup title="Accounts" subtitle="Sample rows">
        {ACCOUNTS.map(({ id, name, about, owed }) => (
          <ListRow
            key={id}
            title={name}
            description={about}
            leading={<Avatar name={name} />}
            trailing={<MoneyText amount={owed} size="title" align="right" />}
            selected={id === selectedId}
            onPress={() => onOpen(id)}
            testID={`design-split-row-${id}`}
          />
        ))}
      </ListGroup>
      <PaneNote />
    </ScrollView>
  );
}
