/*
 * Pins which products `isAnotherMedicine` rules out by number, by mixture or by a word inside
 * another, and which it lets through.
 */
import { isAnotherMedicine } from './isAnotherMedicine';

// "Amlodipine" names one of two ingredients and is refused; "Amlodipine and Atenolol" names both.
// The digits in "६५०" aren't matched by `\d`, so no strength is compared there.
test.each([
  ['atorvastatin 4 mg', 'Atorvastatin 40 mg Tablets', true],
  ['alprazolam 5', 'Alprazolam 0.5 mg Tablets', true],
  ['chlorthalidone 25 mg', 'Chlorthalidone 6.25 mg Tablets', true],
  ['amlodipine 50 mg', 'Amlodipine + Atenolol 5/50 mg Tablets', true],
  ['Prednisolone 4 mg', 'Methylprednisolone 4 mg Tablets', true],
  ['vitamin c 400', 'Vitamin E 400 mg Capsules', true],
  ['paracetamol 650', 'Paracetamol 650 mg Tablets', false],
  ['paracetamol 650', 'Dolo 650', false],
  ['cefix 200', 'Cefixime 200 mg Tablets', false],
  ['azithromycin 200 mg', 'Azithromycin 200 mg/5 ml Suspension', false],
  ['Amlodipine and Atenolol', 'Amlodipine + Atenolol 5/50 mg Tablets', false],
  ['cough syrup 100 ml', 'Ambroxol + Guaifenesin Syrup', false],
  ['पैरासिटामोल ६५०', 'Paracetamol 650 mg Tablets', false],
])('"%s" is not %s: %p', (said, name, isAnother) => {
  expect(isAnotherMedicine(said, name)).toBe(isAnother);
});
