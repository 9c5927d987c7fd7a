/*
 * Outlines a loading form as a short title bar over equally high field blocks, in one group and
 * frame.
 */
import { SkeletonBlock } from './SkeletonBlock';
import { SkeletonFrame } from './SkeletonFrame';
import { SkeletonGroup } from './SkeletonGroup';

interface SkeletonFormProps {
  /**
   * Leaves out the title bar: 4 draws five blocks in all, 0 the title alone.
   */
  fields?: number;
  testID?: string;
}

/** Stands for a form. */
export function SkeletonForm({ fields = 4, testID }: SkeletonFormProps) {
  return (
    <SkeletonGroup testID={testID}>
      <SkeletonFrame>
        <SkeletonBlock width="35%" height={20} />
        {Array.from({ length: fields }, (_, field) => (
          <SkeletonBlock key={field} height={56} radius="control" />
        ))}
      </SkeletonFrame>
    </SkeletonGroup>
  );
}
