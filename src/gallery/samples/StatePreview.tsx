/*
 * Maps each state of a screen to the component that stands for it, filled with sample texts. The
 * state comes from the parent and nothing is loaded, so the retry actions do nothing. States that
 * keep old content combine two parts: a banner over a skeleton, or a progress bar over a dimmed
 * row.
 */
import { StyleSheet, View } from 'react-native';

import { InlineBanner } from '@/components/feedback/InlineBanner';
import { TopProgress } from '@/components/feedback/TopProgress';
import { ListRow } from '@/components/lists/ListRow';
import { EmptyState } from '@/components/states/EmptyState';
import { ErrorState } from '@/components/states/ErrorState';
import { LockedScreen } from '@/components/states/LockedScreen';
import { SkeletonDetail, SkeletonList } from '@/components/states/Skeleton';
import { spacing } from '@/theme/tokens';

/**
 * A new member also needs a case in StatePreview, and an entry in the chips of ScreenStatesSample
 * to be selectable.
 */
export type ScreenState = 'loading' | 'error' | 'stale' | 'switching' | 'empty' | 'locked';

/** A sample of a screen that has no fresh data, or none for this user. */
export function StatePreview({ state }: { state: ScreenState }) {
  switch (state) {
    case 'loading':
      return <SkeletonList rows={3} />;
    case 'error':
      return <ErrorState compact message="The server couldn't be reached." onRetry={() => {}} />;
    // The skeleton stands in for the older data that would remain below the warning.
    case 'stale':
      return (
        <View style={styles.stale}>
          <InlineBanner
            tone="warning"
            icon="cloud-alert"
            message="Couldn't refresh. Showing what was loaded at 10:42 AM."
            action={{ label: 'Retry', onPress: () => {} }}
          />
          <SkeletonDetail />
        </View>
      );
    // Opacity alone doesn't block touches, so old rows can look dimmed and still be used.
    case 'switching':
      return (
        <View>
          <TopProgress visible />
          <View style={styles.dimmed}>
            <ListRow
              title="Sample row"
              description="Old data stays, dimmed and usable"
              leading={{ icon: 'file-document-outline', tone: 'blue' }}
            />
          </View>
        </View>
      );
    // The fixed height of 360 gives a component meant for a whole screen a bounded space inside
    // the card.
    case 'locked':
      return (
        <View style={styles.screen}>
          <LockedScreen
            title="Forecasts aren't available to you here"
            body="They need a permission at this branch. Ask your manager."
          />
        </View>
      );
    // Takes 'empty', and would take any state added to the union without a case of its own, so a
    // forgotten one shows up as "No suppliers yet" and not as a compile error.
    default:
      return (
        <EmptyState
          compact
          icon="truck-outline"
          title="No suppliers yet"
          body="Tap Add supplier to add the distributors you buy from."
        />
      );
  }
}

const styles = StyleSheet.create({
  stale: { gap: spacing.md },
  dimmed: { opacity: 0.5 },
  screen: { height: 360 },
});
