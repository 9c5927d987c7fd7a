/*
 * Outlines a loading card as a short title bar over lines of text, in one group and frame.
 */
import { SkeletonBlock } from './SkeletonBlock';
import { SkeletonFrame } from './SkeletonFrame';
import { SkeletonGroup } from './SkeletonGroup';

interface SkeletonCardProps {
  /**
   * The last line is shortened to 70%: 3 gives two full lines and a short one.
   */
  lines?: number;
  testID?: string;
}

/** Stands for a card with a title and some text. */
export function SkeletonCard({ lines = 3, testID }: SkeletonCardProps) {
  return (
    <SkeletonGroup testID={testID}>
      <SkeletonFrame>
        <SkeletonBlock width="45%" height={20} />
        {Array.from({ length: lines }, (_, line) => (
          <SkeletonBlock key={line} width={line === lines - 1 ? '70%' : '100%'} />
        ))}
      </SkeletonFrame>
    </SkeletonGroup>
  );
}
