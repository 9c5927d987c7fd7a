/*
 * Shows the account list and the account's detail in a framed window inside a card.
 * useMasterDetail decides between one and two panes and holds the selected id; a tap goes through
 * open, which selects or shows a toast depending on that decision. The id is then looked up in
 * ACCOUNTS to fill the detail pane.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { useResponsive } from '@/components/layout/useResponsive';
import { radius } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ACCOUNTS } from './accounts';
import { SampleDetail } from './SampleDetail';
import { SampleList } from './SampleList';

/** A list beside its detail, in a small window of its own. */
export function SplitPreview() {
  const { colors } = useAppTheme();
  const { sizeClass } = useResponsive();
  const { show } = useSnackbar();
  const [isForced, setIsForced] = useState(false);
  // True forces two panes, and undefined leaves the choice to the hook. The size is checked as
  // well as the switch, because the switch keeps its value when the window shrinks to compact,
  // where it is hidden and two panes mustn't be forced.
  const { twoPane, selectedId, select, clear } = useMasterDetail({
    twoPane: isForced && sizeClass !== 'compact' ? true : undefined,
  });
  // Undefined while nothing is selected, and then no detail is passed to MasterDetail.
  const account = ACCOUNTS.find(({ id }) => id === selectedId);

  // The sample has no detail screen to go to, so with one pane a toast says what would happen.
  const open = (id: string) => {
    if (twoPane) select(id);
    else show('With one pane this opens the detail screen');
  };

  return (
    <AppCard title="Tablet layouts" subtitle="MasterDetail and FormGrid (sample values)">
      {sizeClass === 'medium' && (
        <SwitchRow
          label="Preview two panes"
          description="A large tablet in landscape shows them by itself"
          value={isForced}
          onValueChange={setIsForced}
          testID="design-split-preview"
        />
      )}
      {sizeClass === 'compact' && (
        <InfoNote compact>Phones show the list alone; a tap opens the detail screen.</InfoNote>
      )}
      <View style={[styles.frame, { borderColor: colors.outlineVariant }]}>
        <MasterDetail
          twoPane={twoPane}
          list={<SampleList selectedId={selectedId} onOpen={open} />}
          detail={account && <SampleDetail account={account} onClear={clear} />}
          detailKey={selectedId ?? undefined}
          testID="design-split"
        />
      </View>
    </AppCard>
  );
}

/**
 * The panes scroll by themselves and need a bounded height for that; clipping keeps their content
 * inside the rounded corners.
 */
const styles = StyleSheet.create({
  frame: { height: 440, borderWidth: 1, borderRadius: radius.control, overflow: 'hidden' },
});
