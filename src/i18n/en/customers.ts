/**
 * Supplies the wording of the daily follow-up summary and the labels of customer account entries.
 * Follow-up sentences come in pairs, `_one` for a count of 1 and `_other` for the rest: 1 gives "1
 * refill due", 3 gives "3 refills due". Both halves of a pair must keep the same placeholders,
 * including `amount` for khata and suppliers.
 */
export const customers = {
  followUp: {
    channel: 'Customer follow-up',
    title: 'Today at your pharmacy',
    due_one: '{{count}} refill due: {{names}}',
    due_other: '{{count}} refills due: {{names}}',
    stopped_one: '{{count}} customer stopped buying their regular medicine: {{names}}',
    stopped_other: '{{count}} customers stopped buying their regular medicine: {{names}}',
    deliveries_one: '{{count}} home delivery not delivered yet: {{names}}',
    deliveries_other: '{{count}} home deliveries not delivered yet: {{names}}',
    khata_one: '{{count}} customer overdue on khata, {{amount}}: {{names}}',
    khata_other: '{{count}} customers overdue on khata, {{amount}}: {{names}}',
    suppliers_one: '{{amount}} to pay {{count}} supplier, overdue or due this week: {{names}}',
    suppliers_other: '{{amount}} to pay {{count}} suppliers, overdue or due this week: {{names}}',
  },
  entryType: {
    OpeningBalance: 'Opening balance',
    CreditSale: 'Credit sale',
    SaleCancelled: 'Sale cancelled',
    Collection: 'Payment received',
    CollectionCancelled: 'Payment cancelled',
    CreditNote: 'Return credited',
  },
};
