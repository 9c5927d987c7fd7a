/*
 * Puts placeholder tiles, four unless told otherwise, inside the group that speaks for them and
 * passes on the shimmer.
 */
import { SkeletonGroup } from './SkeletonGroup';
import { SkeletonTiles } from './SkeletonTiles';

interface SkeletonGridProps {
  tiles?: number;
  testID?: string;
}

/** Stands for a page of tiles. */
export function SkeletonGrid({ tiles = 4, testID }: SkeletonGridProps) {
  return (
    <SkeletonGroup testID={testID}>
      <SkeletonTiles tiles={tiles} />
    </SkeletonGroup>
  );
}
