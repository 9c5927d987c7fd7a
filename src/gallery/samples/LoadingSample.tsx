/*
 * Shows two placeholder blocks of different height and width, as a title and a line of text.
 */
import { AppCard } from '@/components/cards/AppCard';
import { SkeletonBlock } from '@/components/states/Skeleton';

export function LoadingSample() {
  return (
    <AppCard title="Loading">
      <SkeletonBlock height={20} width="60%" />
      <SkeletonBlock height={14} width="100%" />
    </AppCard>
  );
}
