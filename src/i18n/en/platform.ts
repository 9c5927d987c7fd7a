/**
 * Form labels for organizations and alert texts for data retention, part of the `later` group. The
 * alerts for failed archiving, verification, deletion and restoring carry a `{{year}}`
 * placeholder, which has to be filled at lookup; the storage alerts and `other` take no value.
 */
export const platform = {
  organizations: {
    fields: {
      legalName: 'Legal name',
      tradeName: 'Trade name (optional)',
      pan: 'PAN',
      branchCode: 'Branch code',
      branchName: 'Branch name',
      stateCode: 'State code (e.g. 27)',
    },
  },
  retention: {
    alert: {
      archive_failed: 'Retention: archiving failed (FY {{year}}); nothing was deleted',
      verification_failed: 'Retention: an archive failed verification (FY {{year}}); nothing was deleted',
      storage_unavailable: 'Retention: the archive storage is not available',
      storage_low: 'Retention: the archive storage is almost full',
      deletion_failed: 'Retention: deletion failed (FY {{year}}); see the run',
      restore_failed: 'Retention: a restore failed (FY {{year}})',
      records_beyond_window: 'Retention: deletable records older than the window remain; review the dry run',
      other: 'Retention needs attention',
    },
  },
};
