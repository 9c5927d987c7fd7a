import { statusTable } from '@/components/display/statusTexts';

/** How far a year has come on its way into the archive. */
export const RUN_STATES = statusTable({
  Reported: { label: 'platform.retention.state.Reported', tone: 'info' },
  Approved: { label: 'platform.retention.state.Approved', tone: 'warning' },
  Exporting: { label: 'platform.retention.state.Exporting', tone: 'warning' },
  Archived: { label: 'platform.retention.state.Archived', tone: 'success' },
  Deleting: { label: 'platform.retention.state.Deleting', tone: 'warning' },
  Completed: { label: 'platform.retention.state.Completed', tone: 'success' },
  Failed: { label: 'platform.retention.state.Failed', tone: 'error' },
});
