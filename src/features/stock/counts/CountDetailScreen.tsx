/*
 * Puts a count on a page of its own and creates the draft store there, so that the detail fills
 * the same entries that the leave guard watches.
 */
import { LeaveGuard } from '@/components/fields/useLeaveGuard';
import { useStore } from '@/data/useStore';
import type { ScreenProps } from '@/navigation/routes';

import { CountDetail } from './CountDetail';
import { hasUnsaved, useCountDrafts } from './countDrafts';

export function CountDetailScreen({ navigation, route }: ScreenProps<'CountDetail'>) {
  const drafts = useCountDrafts();
  const isUnsaved = useStore(drafts, hasUnsaved);
  return (
    <>
      <CountDetail id={route.params.id} navigation={navigation} drafts={drafts} />
      <LeaveGuard navigation={navigation} dirty={isUnsaved} />
    </>
  );
}
