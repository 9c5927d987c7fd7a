/*
 * Lays out the gallery's samples in areas and holds the state that several of them share.
 * `useAreas` links the page with the bar at the top: areas report their layout through `measure`,
 * the bar shows `active` and calls `jumpTo`. Samples don't open the shared dialog, sheet, footer
 * or floating button themselves; they call back, a flag changes here, and the overlay or button is
 * drawn from that flag. `DesignSystemScreen` keys this component by language, so a change of
 * language resets these flags, while the preview settings, held above, survive.
 */
import { useRef, useState } from 'react';
import type { View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { DangerZone } from '@/components/cards/DangerZone';
import { ReconciliationPill } from '@/components/display/ReconciliationPill';
import { SyncDetailsSheet } from '@/components/feedback/SyncDetailsSheet';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { Fab } from '@/components/layout/Fab';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { AppDialog } from '@/components/overlays/AppDialog';

import { Area } from './Area';
import { DataVizSamples } from './charts/DataVizSamples';
import { FoundationsSample } from './foundations/FoundationsSample';
import { JumpBar } from './JumpBar';
import { PreviewSwitches, type Preview } from './PreviewSwitches';
import { AmountsSample } from './samples/AmountsSample';
import { BannersSample } from './samples/BannersSample';
import { ButtonsSample } from './samples/ButtonsSample';
import { ChoicesSample } from './samples/ChoicesSample';
import { FiguresSample } from './samples/FiguresSample';
import { FormatsSample } from './samples/FormatsSample';
import { FormGridSample } from './samples/FormGridSample';
import { FormLinesSample } from './samples/FormLinesSample';
import { InfoNotesSample } from './samples/InfoNotesSample';
import { InputsSample } from './samples/InputsSample';
import { ListsSample } from './samples/ListsSample';
import { LoadingSample } from './samples/LoadingSample';
import { LongFormSample } from './samples/LongFormSample';
import { NothingToShowSample } from './samples/NothingToShowSample';
import { ProgressSample } from './samples/ProgressSample';
import { QuickActionsSample } from './samples/QuickActionsSample';
import { RecordDialogsSample } from './samples/RecordDialogsSample';
import { ScreenChromeSample } from './samples/ScreenChromeSample';
import { ScreenStatesSample } from './samples/ScreenStatesSample';
import { SectionedListSample } from './samples/SectionedListSample';
import { SegmentsSample } from './samples/SegmentsSample';
import { SplitPreview } from './samples/SplitPreview';
import { StatusSample } from './samples/StatusSample';
import { ToastSample } from './samples/ToastSample';
import { useAreas } from './useAreas';

/** Every component of the kit on one page. */
export function StyleGuide({ preview }: { preview: Preview }) {
  const { show } = useSnackbar();
  // Whatever else the hook returns is spread onto `ScreenContainer`, so a new field of the hook
  // must be picked out here or be a valid prop there. The argument names the area that stands
  // first on the page.
  const { active, jumpTo, measure, ...scrolling } = useAreas('motion');
  // Shared by two children: `ScreenChromeSample` receives it as `syncRef`, and the sync sheet as
  // the place to return focus to when it closes.
  const syncRow = useRef<View>(null);
  // Bar and floating button are off at first and are turned on from `ScreenChromeSample`, so both
  // can be seen alone, together or not at all.
  const [hasBar, setHasBar] = useState(false);
  const [hasFab, setHasFab] = useState(false);
  // Opened from two places, the buttons sample and the danger zone, which share the one dialog
  // below.
  const [isDeleting, setIsDeleting] = useState(false);
  const [showsSync, setShowsSync] = useState(false);

  // No data is touched: confirming closes the dialog and shows a message. The dialog is
  // controlled, so it stays open unless the flag is cleared here.
  const deleteDraft = () => {
    setIsDeleting(false);
    show('Draft deleted');
  };

  // Built on each render but mounted only while `hasBar` is true. The difference of -0.4 is a
  // fixed sample for the pill's compact, approximate form.
  const bar = (
    <StickyActionBar summary={<ReconciliationPill compact approximate difference={-0.4} />}>
      <AppButton variant="secondary" title="Save draft" />
      <AppButton title="Post sample" onPress={() => show('Sample posted', { tone: 'success' })} />
    </StickyActionBar>
  );

  // Each `Area` needs its own id, one that `JumpBar` also lists, and the same `measure`, or the
  // bar can't lead to it. The danger zone stands outside the areas and so has no chip. While a
  // flag is false, `footer` and `fab` receive false instead of an element. The dialog and the
  // sheet stay in the tree and are shown through `visible`.
  return (
    <ScreenContainer
      {...scrolling}
      header={<JumpBar value={active} onChange={jumpTo} />}
      footer={hasBar && bar}
      fab={hasFab && <Fab icon="plus" label="Add sample" onPress={() => show('FAB pressed')} />}
      testID="design-system-screen"
    >
      <Area id="motion" onMeasure={measure}>
        <PreviewSwitches preview={preview} />
      </Area>
      <Area id="foundations" onMeasure={measure}>
        <FoundationsSample />
      </Area>
      <Area id="components" onMeasure={measure}>
        <ButtonsSample onDelete={() => setIsDeleting(true)} />
        <AmountsSample />
        <ScreenChromeSample
          hasBar={hasBar}
          onBar={setHasBar}
          hasFab={hasFab}
          onFab={setHasFab}
          onSync={() => setShowsSync(true)}
          syncRef={syncRow}
        />
        <ScreenStatesSample />
        <RecordDialogsSample />
        <ListsSample />
        <SegmentsSample />
        <SectionedListSample />
        <SplitPreview />
        <FormGridSample />
        <LongFormSample />
        <FormLinesSample />
        <FiguresSample />
        <QuickActionsSample />
        <ProgressSample />
        <InputsSample />
        <ChoicesSample />
        <StatusSample />
        <InfoNotesSample />
        <FormatsSample />
        <LoadingSample />
        <NothingToShowSample />
      </Area>
      <Area id="dataviz" onMeasure={measure}>
        <DataVizSamples />
      </Area>
      <Area id="feedback" onMeasure={measure}>
        <ToastSample />
        <BannersSample />
      </Area>
      <DangerZone>
        <AppButton variant="destructive" title="Delete sample" onPress={() => setIsDeleting(true)} />
      </DangerZone>

      <AppDialog
        visible={isDeleting}
        title="Delete this draft?"
        message="The draft bill and its lines will be removed. This can't be undone."
        confirmLabel="Delete draft"
        destructive
        onConfirm={deleteDraft}
        onDismiss={() => setIsDeleting(false)}
      />
      <SyncDetailsSheet visible={showsSync} onDismiss={() => setShowsSync(false)} returnFocusRef={syncRow} />
    </ScreenContainer>
  );
}
