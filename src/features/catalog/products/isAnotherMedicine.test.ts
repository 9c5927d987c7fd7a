import { isAnotherMedicine } from './isAnotherMedicine';

test.each([
  ['atorvastatin 4 mg', 'Atorvastatin 40 mg Tablets', true],
  ['alprazolam 5', 'Alprazolam 0.5 mg Tablets', true],
  ['chlorthalidone 25 mg', 'Chlorthalidone 6.25 mg Tablets', true],
  ['amlodipine 50 mg', 'Amlodipine + Atenolol 5/50 mg Tablets', true],
  ['paracetamol 650', 'Paracetamol 650 mg Tablets', false],
  ['azithromycin 200 mg', 'Azithromycin 200 mg/5 ml Suspension', false],
  ['Amlodipine and Atenolol', 'Amlodipine + Atenolol 5/50 mg Tablets', false],
  ['cough syrup 100 ml', 'Ambroxol + Guaifenesin Syrup', false],
  ['पैरासिटामोल ६५०', 'Paracetamol 650 mg Tablets', false],
])('"%s" is not %s: %p', (said, name, isAnother) => {
  expect(isAnotherMedicine(said, name)).toBe(isAnother);
});
