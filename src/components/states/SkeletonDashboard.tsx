import { SkeletonBlock } from './SkeletonBlock';
import { SkeletonGroup } from './SkeletonGroup';
import { SkeletonTiles } from './SkeletonTiles';

/** Stands for a page of key figures and a chart. */
export function SkeletonDashboard({ testID }: { testID?: string }) {
  return (
    <SkeletonGroup testID={testID}>
      <SkeletonBlock height={176} radius="hero" />
      <SkeletonTiles tiles={4} />
      <SkeletonBlock height={220} radius="card" />
    </SkeletonGroup>
  );
}
