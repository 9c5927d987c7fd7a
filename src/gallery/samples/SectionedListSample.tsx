/*
 * Opens a sheet with 2,000 made-up receipts grouped by the day they were received. The rows are
 * built once, when the module loads, and sectionsOf groups them by date under a formatted heading.
 * sectionedList turns the sections into the list that ScreenContainer shows.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { ListRow } from '@/components/lists/ListRow';
import { sectionsOf } from '@/components/lists/listSections';
import { sectionedList } from '@/components/lists/sectionedList';
import { useListEntrance } from '@/components/lists/useListEntrance';
import { BottomSheet } from '@/components/overlays/ModalHost';
import { addDays, formatDayLabel } from '@/format/dates';

/**
 * Numbers fall from GR/2627/02000 to GR/2627/00001 while dates never get later, so the rows of one
 * day are neighbours. The square makes days thin out: indexes 0 to 6 give 0 days back (36 / 40
 * rounds down to 0), 7 and 8 give 1, and index 20 already gives 10.
 */
const RECEIPTS = Array.from({ length: 2000 }, (_, index) => ({
  id: `GR/2627/${String(2000 - index).padStart(5, '0')}`,
  supplier: ['Sahyadri Pharma Distributors', 'Konkan Medico', 'Deccan Surgicals'][index % 3] ?? '',
  receivedOn: addDays('2026-03-05', -Math.floor((index * index) / 40)),
}));

/** Thousands of rows under the headings of their days. */
export function SectionedListSample() {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <AppCard
      title="Long lists in sections"
      subtitle="sectionedList: 2,000 rows, only those in sight are drawn"
    >
      <AppButton variant="tonal" title="Open 2,000 receipts" onPress={() => setIsOpen(true)} />
      <BottomSheet fill scroll={false} visible={isOpen} title="Receipts" onDismiss={() => setIsOpen(false)}>
        <Receipts />
      </BottomSheet>
    </AppCard>
  );
}

function Receipts() {
  const enter = useListEntrance(true);
  // Undefined until a row is tapped, so at first no row is selected; a tap on another row moves
  // the mark.
  const [openId, setOpenId] = useState<string>();
  return (
    <ScreenContainer
      maxWidth="list"
      list={sectionedList({
        sections: sectionsOf(
          RECEIPTS,
          ({ receivedOn }) => receivedOn,
          ({ receivedOn }) => formatDayLabel(receivedOn),
        ),
        // Receipt numbers are unique, while suppliers repeat every three rows and couldn't serve
        // as keys.
        keyOf: ({ id }) => id,
        enter,
        renderRow: ({ id, supplier }) => (
          <ListRow
            title={supplier}
            description={id}
            leading={{ icon: 'truck-outline', tone: 'indigo' }}
            selected={id === openId}
            chevron
            onPress={() => setOpenId(id)}
          />
        ),
      })}
    />
  );
}
