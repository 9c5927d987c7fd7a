/*
 * Checks where texts may break: on screen, where words that belong together are tied, and on
 * paper, where long names get extra places to break. The expected texts use visible signs for
 * characters that can't be told apart or seen in print, and each test swaps them in before
 * comparing.
 */
import { withGoodBreaks, withWordBreaks } from './lineBreaks';

test.each([
  ['Levocetirizine 5 mg Tablets', 'Levocetirizine 5_mg Tablets'],
  ['Overdue since 29 Dec 2026 · 2 bills', 'Overdue since_29_Dec_2026_· 2_bills'],
  ['01 दिस॰ 2026, 04:05 PM तक', '01_दिस॰_2026, 04:05_PM तक'],
  ['6 × Strip of 10 · Out of stock', '6_× Strip of_10_· Out_of_stock'],
  ['10 × Strip of 10 @ ₹114.70', '10_× Strip of_10 @_₹114.70'],
  ['HSN 30049011 is new', 'HSN_30049011 is new'],
  ['12 gift packs', '12 gift packs'],
  ['Page (PDF) · 210 × 297 mm', 'Page (PDF)_· 210_×_297_mm'],
  [
    'Up to 100% discount · 39 permissions · signed in 5 h ago',
    'Up to 100% discount_· 39_permissions_· signed in 5_h_ago',
  ],
  [
    'Exp 07/28 · 1 Strip of 10 × ₹21.00 · credit limit ₹5,000.00',
    'Exp 07/28_· 1_Strip_of_10_×_₹21.00_· credit_limit_₹5,000.00',
  ],
  ['Yesterday ₹8.00 · 7-day average ₹5.14', 'Yesterday ₹8.00_· 7-~day_average_₹5.14'],
  ['Exp 07/28 · 1 Strip of 10 × ₹21.00 − ₹1.68', 'Exp 07/28_· 1_Strip_of_10_×_₹21.00 −_₹1.68'],
  ['₹900.00 owed · ₹800.00 due this week', '₹900.00 owed_· ₹800.00_due_this_week'],
  ['Gross profit -₹40.00', 'Gross profit -~₹40.00'],
  ['How long suppliers take. 0 to 60.', 'How long suppliers take. 0_to_60.'],
  ['उनका दोबारा ऑर्डर का लेवल भी नहीं है।', 'उनका दोबारा ऑर्डर का लेवल भी नहीं_है।'],
  ['Chlorhexidine Mouthwash (Shubroka) 0.2%', 'Chlorhexidine Mouthwash (Shubroka) 0.2%'],
])('"%s" breaks only where it reads well', (text, whole) => {
  // "_" stands for a no-break space and "~" for a word joiner, which has no width but forbids a
  // break.
  expect(withGoodBreaks(text)).toBe(whole.replaceAll('_', '\u00a0').replaceAll('~', '\u2060'));
});

test.each([
  ['PARACETAMOL+PHENYLEPHRINE+CAFFEINE-TAB', 'PARACETAMOL+|PHENYLEPHRINE+|CAFFEINE-TAB'],
  ['AMOXICILLIN/CLAVULANATE500/125', 'AMOXICILLIN/|CLAVULANATE500/125'],
  ['Hydroxychloroquine 200+10 mg', 'Hydroxychloroquine 200+10 mg'],
  [`${'X'.repeat(21)}12`, `${'X|'.repeat(20)}X12`],
])('on paper "%s" breaks at its signs, else between letters, and never within a number', (name, broken) => {
  // "|" stands for a zero-width space, where a line may break. In the last row the 21st X stays
  // with "12", so the number keeps whole.
  expect(withWordBreaks(name)).toBe(broken.replaceAll('|', '\u200b'));
});

test('in large letters an amount may leave its words, which a line has no room for', () => {
  // At the default scale the same words are tied by a no-break space; at 2 a plain space remains.
  expect(withGoodBreaks('Owes ₹20.00 · credit limit ₹5,000.00', 2)).toContain('credit limit');
});
