/*
 * Supplies the Hindi text for a daily customer follow-up summary and for the kinds of entry in a
 * customer's account. The summary lines come in pairs ending in `_one` and `_other`, so the
 * caller's count decides which wording is used, while the account labels are looked up directly by
 * entry kind. The shape comes from the English group, so both languages offer the same keys.
 */
import type { customers as english } from '../en/customers';

/**
 * The `_one` and `_other` endings follow the plural convention of i18next. Under the standard
 * Hindi plural rules 0 and 1 both count as "one" and 2 upwards as "other", so a count of 1 gives
 * '1 ग्राहक ने' and 3 gives '3 ग्राहकों ने' in the `stopped` pair. Some pairs, such as `due` and
 * `deliveries`, read the same in both forms because the Hindi noun does not change there; keep
 * both keys, since the type follows the English key set. The `khata` and `suppliers` lines need
 * `amount` as well as `count` and `names`. The `entryType` keys are identifiers and must not be
 * translated.
 */
export const customers: typeof english = {
  followUp: {
    channel: 'ग्राहक फ़ॉलो-अप',
    title: 'आज आपकी फ़ार्मेसी में',
    due_one: '{{count}} रीफ़िल का समय है: {{names}}',
    due_other: '{{count}} रीफ़िल का समय है: {{names}}',
    stopped_one: '{{count}} ग्राहक ने अपनी नियमित दवा लेना बंद किया: {{names}}',
    stopped_other: '{{count}} ग्राहकों ने अपनी नियमित दवा लेना बंद किया: {{names}}',
    deliveries_one: '{{count}} होम डिलीवरी बाकी: {{names}}',
    deliveries_other: '{{count}} होम डिलीवरी बाकी: {{names}}',
    khata_one: '{{count}} ग्राहक का उधार लेट है, {{amount}}: {{names}}',
    khata_other: '{{count}} ग्राहकों का उधार लेट है, {{amount}}: {{names}}',
    suppliers_one: '{{count}} सप्लायर को {{amount}} देने हैं, लेट या इसी हफ़्ते के: {{names}}',
    suppliers_other: '{{count}} सप्लायर को {{amount}} देने हैं, लेट या इसी हफ़्ते के: {{names}}',
  },
  entryType: {
    OpeningBalance: 'शुरुआती बकाया',
    CreditSale: 'उधार पर बिक्री',
    SaleCancelled: 'बिक्री रद्द',
    Collection: 'पेमेंट मिला',
    CollectionCancelled: 'पेमेंट रद्द',
    CreditNote: 'वापसी खाते में जमा',
  },
};
