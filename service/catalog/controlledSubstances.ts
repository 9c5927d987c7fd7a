import { prescriptionForcedBy } from '@/features/catalog/productForm/productFields';
import type { ProductInput } from '@/features/catalog/products/product';
import { strictnessOf, type Schedule } from '@/features/catalog/products/schedules';
import { plainWords } from '@/format/names';

type Medicine = Pick<ProductInput, 'name'> &
  Partial<Pick<ProductInput, 'genericName' | 'composition' | 'dosageForm'>>;

type SoldMedicine = Medicine & Pick<ProductInput, 'schedule' | 'isNarcotic' | 'requiresPrescription'>;

/** How strictly the law has a medicine sold because of what is in it. */
interface Control {
  schedule: Extract<Schedule, 'ScheduleH1' | 'ScheduleX'> | null;
  isNarcotic: boolean;
}

interface Scheduled {
  schedule: Schedule | null;
}

// What stands before the bar is enough to tell a substance by: salts, other spellings and brands that are named after
// it begin with the same letters, and no other medicine does.

/** Drugs Rules, 1945, Schedule H1, as notified by GSR 588(E) of 30 August 2013, with oxytocin, which came later. */
const SCHEDULE_H1 = startsOf(`
  alpra|zolam, balof|loxacin, bupre|norphine, capreo|mycin, cefdin|ir, cefdit|oren, cefepi|me, cefeta|met, cefix|ime,
  cefoper|azone, cefotax|ime, cefpir|ome, cefpo|doxime, ceftaz|idime, ceftib|uten, ceftiz|oxime, ceftri|axone,
  chlordiaz|epoxide, clofaz|imine, codei|ne, cycloser|ine, diazep|am, diphenox|ylate, dorip|enem, ertap|enem,
  ethamb|utol, ethiona|mide, farop|enem, gemiflo|xacin, imipen|em, isonia|zid, levofl|oxacin, merop|enem, midaz|olam,
  moxifl|oxacin, nitraz|epam, oxytoc|in, para aminosalic|ylate, pentazo|cine, pruli|floxacin, pyrazin|amide,
  rifab|utin, rifamp|icin, sodium aminosalic|ylate, sparfl|oxacin, thiacet|azone, thioacet|azone, trama|dol, zolpi|dem
`);

/** Drugs Rules, 1945, Schedule X. */
const SCHEDULE_X = startsOf(`
  amobarb|ital, amylobarb|itone, amfet|amine, amphet|amine, barbit|al, cyclobarb|ital, dexamfet|amine, dexamphet|amine,
  dextroamphet|amine, ethchlor|vynol, glutet|himide, ketam|ine, meprob|amate, metamfet|amine, methamphet|amine,
  methylphen|idate, methylphenobarb|ital, pentobarb|ital, phency|clidine, phenmet|razine, quinalbarb|itone,
  secobarb|ital
`);

/** The essential narcotic drugs of the Narcotic Drugs and Psychotropic Substances Act, 1985, and pethidine. */
const NARCOTICS = startsOf(`
  codei|ne, fentan|yl, hydrocod|one, meperid|ine, methado|ne, morphine, oxycod|one, pethid|ine
`);

/** The Act leaves out codeine that is mixed with other substances, as in cough syrups. */
const NARCOTICS_IN_MIXTURES = NARCOTICS.filter((start) => start !== 'codei');

/** "Codeine free" and "sugar-free". */
const FREE_OF = /[a-z]+[\s-]+free\b/gi;

const MIXTURE = /[+&]|\b(and|with)\b|,\s*[a-z]/i;

/** It opens the nose, and begins like tramadol and its brands. */
const TRAMAZOLINE = 'tramazol';

const FOR_SKIN = ['cream', 'gel', 'lotion', 'oint', 'ointment'];
/** Of a "soft gel cap". */
const SWALLOWED = ['soft', 'cap', 'caps', 'capsule', 'capsules'];
const FOR_EYE_EAR_OR_NOSE = ['ear', 'eye', 'nasal', 'nose', 'ophthalmic', 'otic'];

/**
 * What the law says of a medicine: its schedule, and whether it is a narcotic. Its name alone may be enough
 * to tell.
 */
export function controlOf({ name, genericName, composition, dosageForm }: Medicine): Control {
  const texts = [name, genericName, composition];
  const words = texts
    .flatMap((said) => plainWords(said?.replace(FREE_OF, ' ')))
    .filter((word) => !word.startsWith(TRAMAZOLINE));
  const text = ` ${words.join(' ')}`;
  const holds = (starts: readonly string[]) => starts.some((start) => text.includes(` ${start}`));
  const names = (known: readonly string[]) => words.some((word) => known.includes(word));

  const isForSkin = dosageForm
    ? FOR_SKIN.includes(dosageForm.toLowerCase())
    : names(FOR_SKIN) && !names(SWALLOWED);
  const isExempt = isForSkin && !names(FOR_EYE_EAR_OR_NOSE);
  const isMixture = texts.some((said) => MIXTURE.test(said ?? ''));
  return {
    schedule: holds(SCHEDULE_X) ? 'ScheduleX' : holds(SCHEDULE_H1) && !isExempt ? 'ScheduleH1' : null,
    isNarcotic: holds(isMixture ? NARCOTICS_IN_MIXTURES : NARCOTICS),
  };
}

/** A new medicine with the schedule that somebody chose, or with the law's own where that is stricter. */
export function withControl<T extends SoldMedicine>(medicine: T): T {
  const control = controlOf(medicine);
  const isStricter = isStricterThan(control, medicine);
  const schedule = isStricter && control.schedule ? control.schedule : medicine.schedule;
  const isNarcotic = medicine.isNarcotic || control.isNarcotic;
  const isForced = prescriptionForcedBy({ schedule, isNarcotic }) !== null;
  return {
    ...medicine,
    schedule,
    isNarcotic,
    requiresPrescription: medicine.requiresPrescription || isForced,
  };
}

/**
 * A changed medicine as the law has it sold where its texts newly name a controlled substance; else what
 * somebody chose stays.
 */
export function withNewControl<T extends SoldMedicine>(before: Medicine, medicine: T): T {
  const [earlier, control] = [controlOf(before), controlOf(medicine)];
  const isNew = isStricterThan(control, earlier) || (control.isNarcotic && !earlier.isNarcotic);
  return isNew ? withControl(medicine) : medicine;
}

function isStricterThan(one: Scheduled, other: Scheduled): boolean {
  return strictnessOf(one.schedule ?? 'NotScheduled') > strictnessOf(other.schedule ?? 'NotScheduled');
}

function startsOf(substances: string): string[] {
  return substances.split(',').map((substance) => substance.split('|', 1).join().trim());
}
