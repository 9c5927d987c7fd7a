/**
 * Texts that explain data retention to a pharmacy, in the `later` group. They state which records
 * can be removed and which never are, so they must stay in step with the actual retention rules.
 * `rule` takes `years`, `year` takes `code`, and `runLine` takes `state`, `deleted` and `date`.
 */
export const subscription = {
  retention: {
    title: 'Data retention',
    rule: 'Your data is kept for at least {{years}} years. Older whole financial years are archived in an encrypted file before anything is removed.',
    deletableTitle: 'What can be removed',
    deletable:
      'Only old stock count sheets, purchase orders that never got a receipt, and the daily sales summary (rebuilt from invoices) — after they are archived and checked, and only after Tarvelo approves.',
    deletionOff: 'Nothing is deleted at present: old years are only archived.',
    kept: 'Invoices, GST, purchases, returns, ledgers, stock movements, prescription registers and audit logs are never deleted by retention.',
    holdsTitle: 'Kept on legal hold',
    noRuns: 'No archive runs for this pharmacy yet',
    year: 'Financial year {{code}}',
    runLine: '{{state}} · removed {{deleted}} · archived {{date}}',
  },
};
