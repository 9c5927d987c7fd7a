/*
 * Fills one card with placeholder rows, six by default, inside a group that answers for them all.
 */
import { SkeletonFrame } from './SkeletonFrame';
import { SkeletonGroup } from './SkeletonGroup';
import { SkeletonRow, type SkeletonLeading } from './SkeletonRow';

interface SkeletonListProps {
  rows?: number;
  leading?: SkeletonLeading;
  testID?: string;
}

/** Stands for a list of records. */
export function SkeletonList({ rows = 6, leading, testID }: SkeletonListProps) {
  // The index will do as key, since the rows are alike and hold no state here.
  return (
    <SkeletonGroup testID={testID}>
      <SkeletonFrame>
        {Array.from({ length: rows }, (_, row) => (
          <SkeletonRow key={row} leading={leading} />
        ))}
      </SkeletonFrame>
    </SkeletonGroup>
  );
}
