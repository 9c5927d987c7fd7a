/*
 * Tries the law's rules on short medicine records. The table gives controlOf a name alone, the
 * tests after it add the generic name, the composition and the dosage form, and the demo medicines
 * show that no freely sold substance is mistaken for a controlled one. The last test turns to
 * withControl, which builds on controlOf.
 */
import { controlOf, withControl } from './controlledSubstances';
import { MEDICINES } from '../demo/medicines';

const NOTHING: [null, false] = [null, false];

// Several rows differ from a neighbour in one thing: codeine alone is a narcotic but not with "+"
// beside it, and levofloxacin ointment is let off until "Eye" stands in its name.
it.each<[name: string, schedule: string | null, isNarcotic: boolean]>([
  ['Tramadol Hydrochloride 50 mg Capsules', 'ScheduleH1', false],
  ['Paracetamol + Tramadol', 'ScheduleH1', false],
  ['TAB.ALPRAX 0.5', 'ScheduleH1', false],
  ['Rifampin 450', 'ScheduleH1', false],
  ['Para-Aminosalicylic Acid Granules', 'ScheduleH1', false],
  ['Diphenoxylate with Atropine', 'ScheduleH1', false],
  ['Codeine Phosphate 15 mg Tablets', 'ScheduleH1', true],
  ['Codeine Phosphate + Chlorpheniramine Syrup', 'ScheduleH1', false],
  ['Levofloxacin Eye Ointment', 'ScheduleH1', false],
  ['Levofloxacin Ointment', ...NOTHING],
  ['Ketamine 50 mg/ml Injection', 'ScheduleX', false],
  ['Pentobarbitone Sodium', 'ScheduleX', false],
  ['Fentanyl 25 mcg Patch', null, true],
  ['TRAMAZAC 50 CAP', 'ScheduleH1', false],
  ['ALPRAZOLAM 0.5 SOFT GEL CAP', 'ScheduleH1', false],
  ['Tramazoline Nasal Spray', ...NOTHING],
  ['Cough Syrup (Codeine-Free)', ...NOTHING],
  // They begin or end almost like a controlled one.
  ['Dexamethasone', ...NOTHING],
  ['Hydrocortisone', ...NOTHING],
  ['Cyclosporine', ...NOTHING],
  ['Amphotericin B', ...NOTHING],
  ['Phenobarbitone', ...NOTHING],
  ['Oxytetracycline', ...NOTHING],
  ['5-Aminosalicylic Acid', ...NOTHING],
])('knows how %s is controlled', (name, schedule, isNarcotic) => {
  expect(controlOf({ name })).toEqual({ schedule, isNarcotic });
});

it('reads the substance from the generic name and the composition too', () => {
  const brand = { name: 'Nirvaq' };
  expect(controlOf({ ...brand, genericName: 'Zolpidem' }).schedule).toBe('ScheduleH1');
  expect(controlOf({ ...brand, composition: 'Ofloxacin 200 mg, Cefixime 200 mg' }).schedule).toBe(
    'ScheduleH1',
  );
  // The form alone frees it: "Tramadol" by itself is ScheduleH1, but a gel goes on the skin.
  expect(controlOf({ name: 'Tramadol', dosageForm: 'Gel' }).schedule).toBeNull();
});

it('catches nothing that is sold more freely', () => {
  const free = MEDICINES.filter(({ schedule }) => !['ScheduleH1', 'ScheduleX'].includes(schedule));
  // The generic name is passed as the name, so that text alone is judged, and a failure prints the
  // products caught.
  const caught = free.filter(({ genericName: name }) => controlOf({ name }).schedule);
  expect(caught).toEqual([]);
});

it('never makes a medicine less strict than it was said to be', () => {
  // Its name alone gives ScheduleH1 and no narcotic, so simply overwriting with controlOf's answer
  // would lower both.
  const said = {
    name: 'Tramadol',
    schedule: 'ScheduleX',
    isNarcotic: true,
    requiresPrescription: true,
  } as const;
  expect(withControl(said)).toEqual(said);
});
