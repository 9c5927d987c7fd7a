/*
 * Outlines a record's page as one tall block above a framed card of three single-line rows.
 */
import { SkeletonBlock } from './SkeletonBlock';
import { SkeletonFrame } from './SkeletonFrame';
import { SkeletonGroup } from './SkeletonGroup';
import { SkeletonRow } from './SkeletonRow';

/** Stands for one record: its summary and its facts. */
export function SkeletonDetail({ testID }: { testID?: string }) {
  // The tall block stands outside the frame, so it takes the group's full width without the card's
  // padding.
  return (
    <SkeletonGroup testID={testID}>
      <SkeletonBlock height={120} radius="hero" />
      <SkeletonFrame>
        <SkeletonRow leading="none" lines={1} />
        <SkeletonRow leading="none" lines={1} />
        <SkeletonRow leading="none" lines={1} />
      </SkeletonFrame>
    </SkeletonGroup>
  );
}
