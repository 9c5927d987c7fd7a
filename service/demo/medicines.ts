/*
 * Turns a text table of medicines and other pharmacy goods into typed records that carry a dosage
 * form, a schedule, an HSN code and priced strengths. Each table line becomes one record: it is
 * split at the bars, its schedule mark is looked up in a small map, a common HSN code is filled in
 * where the line names none, and its strengths cell is broken into pairs of label and price. This
 * happens once, when the module is loaded. The compiler does not look inside the text, so the
 * spelling and the separators in the table carry the rules.
 */
import type { DosageForm } from '@/features/catalog/products/dosageForms';
import type { Schedule } from '@/features/catalog/products/schedules';

/** What a pharmacy sells, by its generic name; each strength with its usual price for one unit. */
export interface Medicine {
  /**
   * Not a key on its own: Acyclovir stands in the table once as a tablet and once as a cream, and
   * Paracetamol as tablet, syrup and drops. Name and form together tell such records apart. A
   * combination is one name with its parts joined by a plus sign, as in "Amlodipine + Atenolol",
   * and nothing here takes it apart again.
   */
  genericName: string;
  /**
   * One form for the whole record, which is why a medicine sold in two forms needs two rows. Goods
   * that are not medicines, such as a crepe bandage or a thermometer, have the form Device.
   */
  form: DosageForm;
  /**
   * It covers all strengths of the record but may differ between forms of the same medicine:
   * Diclofenac tablets are marked H, while the gel has a dash and becomes NotScheduled. Rows of
   * one name must therefore not be merged without comparing this column.
   */
  schedule: Schedule;
  /**
   * Kept as text because it is a code to be copied and compared, not a number to reckon with. It
   * is never undefined: a row that names no code gets the common one.
   */
  hsnCode: string;
  /**
   * In the order of the table row. The strength is a label with its unit, not a quantity: "100/325
   * mg", "200 mg/5 ml", "60000 IU" and "Extra Long" all occur, so it can be shown or compared as a
   * whole but not calculated with. The price is a plain number that belongs to that one strength;
   * Amlodipine has 1.9 for 2.5 mg, 2.7 for 5 mg and 4.8 for 10 mg.
   */
  strengths: { strength: string; price: number }[];
}

/**
 * The keys are the marks of the table's third column. The whole cell is looked up, so H1 is not
 * mistaken for H: Alprazolam with H1 becomes ScheduleH1, Amlodipine with H becomes ScheduleH. The
 * key type is any string, so the compiler does not notice a mark that has no entry here. A new
 * mark in the table needs its line in this map first, otherwise its rows are read as NotScheduled.
 */
const SCHEDULES: Record<string, Schedule> = {
  '-': 'NotScheduled',
  G: 'ScheduleG',
  H: 'ScheduleH',
  H1: 'ScheduleH1',
  X: 'ScheduleX',
};

/**
 * Stands in for the fifth cell where a row has only four. The medicine rows, down to Zolpidem,
 * rely on it; the goods from Absorbent Cotton on name their own codes. Changing it therefore
 * changes all the medicines at once and none of the devices. A medicine that needs another code
 * gets a fifth cell in its row instead.
 */
const MEDICAMENTS = '30049099';

/**
 * The cells of a row are name, form, schedule mark, strengths with prices and, if it differs from
 * the common one, the HSN code. Bars separate cells, and the padding around them is only for the
 * eye. Inside the fourth cell a comma with a space separates the pairs, and the last space of a
 * pair separates the strength from its price. So a strength may contain spaces and slashes but no
 * bar and no comma followed by a space. Prices take a decimal point and no currency sign. A blank
 * line between rows would become a record without a name.
 */
const TABLE = `
  Aceclofenac                    | Tablet     | H  | 100 mg 4.2, 200 mg 9.5
  Aceclofenac + Paracetamol      | Tablet     | H  | 100/325 mg 5.6
  Acetazolamide                  | Tablet     | H  | 250 mg 4.1
  Acyclovir                      | Tablet     | H  | 200 mg 7.2, 400 mg 12.8, 800 mg 24.5
  Acyclovir                      | Cream      | H  | 5% 58
  Adapalene                      | Gel        | H  | 0.1% 165
  Albendazole                    | Tablet     | H  | 400 mg 9.8
  Albendazole                    | Suspension | H  | 200 mg/5 ml 24
  Alendronate                    | Tablet     | H  | 35 mg 62, 70 mg 98
  Allopurinol                    | Tablet     | H  | 100 mg 2.4, 300 mg 6.1
  Alprazolam                     | Tablet     | H1 | 0.25 mg 2.2, 0.5 mg 3.4, 1 mg 5.2
  Ambroxol                       | Syrup      | -  | 30 mg/5 ml 78
  Amikacin                       | Injection  | H  | 250 mg 48, 500 mg 86
  Amitriptyline                  | Tablet     | H  | 10 mg 2.1, 25 mg 3.6
  Amlodipine                     | Tablet     | H  | 2.5 mg 1.9, 5 mg 2.7, 10 mg 4.8
  Amlodipine + Atenolol          | Tablet     | H  | 5/50 mg 5.1
  Amoxicillin                    | Capsule    | H  | 250 mg 4.6, 500 mg 8.3
  Amoxicillin                    | Suspension | H  | 125 mg/5 ml 52, 250 mg/5 ml 76
  Amoxicillin + Clavulanic Acid  | Tablet     | H  | 375 mg 17.5, 625 mg 20.4, 1000 mg 32
  Amoxicillin + Clavulanic Acid  | Suspension | H  | 228 mg/5 ml 68, 457 mg/5 ml 112
  Aspirin                        | Tablet     | -  | 75 mg 0.4, 150 mg 0.7
  Atenolol                       | Tablet     | H  | 25 mg 1.9, 50 mg 2.9, 100 mg 4.9
  Atorvastatin                   | Tablet     | H  | 10 mg 5.8, 20 mg 10.6, 40 mg 17.2, 80 mg 28
  Azithromycin                   | Tablet     | H  | 250 mg 12.4, 500 mg 23.9
  Azithromycin                   | Suspension | H  | 200 mg/5 ml 54
  Baclofen                       | Tablet     | H  | 10 mg 10.2, 25 mg 21.5
  Beclomethasone                 | Cream      | H  | 0.025% 62
  Betahistine                    | Tablet     | H  | 8 mg 8.4, 16 mg 14.9, 24 mg 21
  Betamethasone                  | Tablet     | H  | 0.5 mg 0.8, 1 mg 1.4
  Bisacodyl                      | Tablet     | -  | 5 mg 1.1
  Bisoprolol                     | Tablet     | H  | 2.5 mg 5.4, 5 mg 8.2
  Budesonide                     | Inhaler    | H  | 100 mcg 262, 200 mcg 348
  Calamine                       | Solution   | -  | 8% 98
  Calcitriol                     | Capsule    | H  | 0.25 mcg 24.5
  Calcium Carbonate + Vitamin D3 | Tablet     | -  | 500 mg 7.2, 1250 mg 8.9
  Carbamazepine                  | Tablet     | H  | 100 mg 1.5, 200 mg 2.6, 400 mg 5
  Carbimazole                    | Tablet     | H  | 5 mg 3.4, 10 mg 6.2
  Carboxymethylcellulose         | Drops      | -  | 0.5% 142, 1% 188
  Carvedilol                     | Tablet     | H  | 3.125 mg 4.6, 6.25 mg 7.4, 12.5 mg 11
  Cefixime                       | Tablet     | H1 | 100 mg 7.1, 200 mg 11.9
  Cefixime                       | Suspension | H1 | 50 mg/5 ml 58, 100 mg/5 ml 84
  Cefpodoxime                    | Tablet     | H1 | 100 mg 12.5, 200 mg 21.8
  Ceftriaxone                    | Injection  | H1 | 250 mg 34, 500 mg 48, 1 g 66
  Cefuroxime                     | Tablet     | H  | 250 mg 27, 500 mg 49
  Cephalexin                     | Capsule    | H  | 250 mg 8.9, 500 mg 16.4
  Cetirizine                     | Tablet     | -  | 5 mg 1.3, 10 mg 1.9
  Cetirizine                     | Syrup      | -  | 5 mg/5 ml 44
  Chlorhexidine                  | Solution   | -  | 0.2% 92
  Chlorpheniramine               | Tablet     | G  | 4 mg 0.6
  Chlorthalidone                 | Tablet     | H  | 6.25 mg 5.2, 12.5 mg 7.5
  Cholecalciferol                | Capsule    | -  | 60000 IU 32
  Cilnidipine                    | Tablet     | H  | 5 mg 5.7, 10 mg 8.8, 20 mg 15.5
  Ciprofloxacin                  | Tablet     | H  | 250 mg 2.4, 500 mg 4.4
  Ciprofloxacin                  | Drops      | H  | 0.3% 17
  Clarithromycin                 | Tablet     | H  | 250 mg 28, 500 mg 52
  Clindamycin                    | Capsule    | H  | 150 mg 14.8, 300 mg 27
  Clindamycin                    | Gel        | H  | 1% 138
  Clobetasol                     | Cream      | H  | 0.05% 86
  Clonazepam                     | Tablet     | H1 | 0.25 mg 2.6, 0.5 mg 4.1, 1 mg 6.3, 2 mg 9.4
  Clopidogrel                    | Tablet     | H  | 75 mg 7.3, 150 mg 13.5
  Clotrimazole                   | Cream      | -  | 1% 74
  Colchicine                     | Tablet     | H  | 0.5 mg 4.2
  Dapagliflozin                  | Tablet     | H  | 5 mg 9.5, 10 mg 14.2
  Deflazacort                    | Tablet     | H  | 6 mg 11.5, 30 mg 38
  Dexamethasone                  | Tablet     | H  | 0.5 mg 0.3, 4 mg 1.2
  Dexamethasone                  | Injection  | H  | 4 mg/ml 12
  Dextromethorphan               | Syrup      | -  | 10 mg/5 ml 96
  Diazepam                       | Tablet     | H1 | 5 mg 1.7, 10 mg 2.6
  Diclofenac                     | Tablet     | H  | 50 mg 2.3, 100 mg 6.4
  Diclofenac                     | Gel        | -  | 1% 88
  Diclofenac                     | Injection  | H  | 75 mg/ml 9.5
  Dicyclomine                    | Tablet     | H  | 10 mg 2.2, 20 mg 3.1
  Digoxin                        | Tablet     | H  | 0.25 mg 1.6
  Diltiazem                      | Tablet     | H  | 30 mg 2.5, 60 mg 4.7, 90 mg 9.9
  Domperidone                    | Tablet     | H  | 10 mg 2.8
  Domperidone                    | Suspension | H  | 1 mg/ml 42
  Donepezil                      | Tablet     | H  | 5 mg 11.8, 10 mg 17.6
  Doxycycline                    | Capsule    | H  | 100 mg 4.6
  Doxylamine                     | Tablet     | H  | 10 mg 5.8
  Drotaverine                    | Tablet     | H  | 40 mg 6, 80 mg 10.5
  Duloxetine                     | Capsule    | H  | 20 mg 10.4, 30 mg 14, 60 mg 22
  Enalapril                      | Tablet     | H  | 2.5 mg 2.7, 5 mg 4.1, 10 mg 6.6
  Escitalopram                   | Tablet     | H  | 5 mg 6.2, 10 mg 9.7, 20 mg 16.4
  Esomeprazole                   | Tablet     | H  | 20 mg 6.6, 40 mg 10.8
  Etoricoxib                     | Tablet     | H  | 60 mg 9.2, 90 mg 12.9, 120 mg 16.2
  Febuxostat                     | Tablet     | H  | 40 mg 9.4, 80 mg 16.5
  Ferrous Ascorbate + Folic Acid | Tablet     | -  | 100 mg 13.8
  Fexofenadine                   | Tablet     | -  | 120 mg 15.5, 180 mg 21
  Fluconazole                    | Tablet     | H  | 150 mg 14.2
  Fluoxetine                     | Capsule    | H  | 10 mg 3.1, 20 mg 4.7
  Fluticasone                    | Spray      | H  | 50 mcg 312
  Folic Acid                     | Tablet     | -  | 5 mg 1.6
  Formoterol + Budesonide        | Inhaler    | H  | 6/200 mcg 398, 6/400 mcg 498
  Framycetin                     | Cream      | H  | 1% 52
  Furosemide                     | Tablet     | H  | 40 mg 0.9
  Fusidic Acid                   | Cream      | H  | 2% 118
  Gabapentin                     | Capsule    | H  | 100 mg 6.6, 300 mg 13.4
  Gentamicin                     | Drops      | H  | 0.3% 15
  Glibenclamide                  | Tablet     | G  | 2.5 mg 0.8, 5 mg 1.2
  Gliclazide                     | Tablet     | H  | 40 mg 4.9, 80 mg 7.8
  Glimepiride                    | Tablet     | H  | 1 mg 4.1, 2 mg 6.4, 3 mg 8.5, 4 mg 10.6
  Glimepiride + Metformin        | Tablet     | H  | 1/500 mg 7.1, 2/500 mg 9.6
  Haloperidol                    | Tablet     | H  | 1.5 mg 1.9, 5 mg 3.7
  Hydrochlorothiazide            | Tablet     | H  | 12.5 mg 1.1, 25 mg 1.8
  Hydrocortisone                 | Injection  | H  | 100 mg 42
  Hydroxychloroquine             | Tablet     | H  | 200 mg 6.9, 400 mg 12.6
  Hydroxyzine                    | Tablet     | H  | 10 mg 3.3, 25 mg 6.7
  Hyoscine                       | Tablet     | H  | 10 mg 9.8
  Ibuprofen                      | Tablet     | -  | 200 mg 0.7, 400 mg 1.2
  Ibuprofen + Paracetamol        | Tablet     | -  | 400/325 mg 1.6
  Indapamide                     | Tablet     | H  | 1.5 mg 8.8
  Insulin Glargine               | Injection  | H  | 100 IU/ml 612
  Insulin Human                  | Injection  | H  | 40 IU/ml 158
  Ipratropium                    | Inhaler    | H  | 20 mcg 236
  Isosorbide Mononitrate         | Tablet     | H  | 10 mg 3.2, 20 mg 4.6, 30 mg 7.8
  Isotretinoin                   | Capsule    | H  | 10 mg 14.8, 20 mg 22.6
  Itraconazole                   | Capsule    | H  | 100 mg 13.5, 200 mg 22
  Ivermectin                     | Tablet     | H  | 6 mg 18.5, 12 mg 32
  Ketoconazole                   | Solution   | H  | 2% 248
  Ketorolac                      | Tablet     | H  | 10 mg 7.6
  Labetalol                      | Tablet     | H  | 100 mg 13.2
  Lactulose                      | Solution   | -  | 10 g/15 ml 246
  Lamotrigine                    | Tablet     | H  | 25 mg 4.5, 50 mg 8.1, 100 mg 14.6
  Letrozole                      | Tablet     | H  | 2.5 mg 18.8
  Levetiracetam                  | Tablet     | H  | 250 mg 7.5, 500 mg 13.9
  Levocetirizine                 | Tablet     | -  | 5 mg 4.3
  Levocetirizine + Montelukast   | Tablet     | H  | 5/10 mg 14.6
  Levofloxacin                   | Tablet     | H1 | 250 mg 6.1, 500 mg 10.2, 750 mg 15.8
  Levosalbutamol                 | Syrup      | H  | 1 mg/5 ml 66
  Levothyroxine                  | Tablet     | H  | 25 mcg 1.5, 50 mcg 1.7, 75 mcg 2, 100 mcg 2.2
  Lidocaine                      | Gel        | H  | 2% 42
  Linagliptin                    | Tablet     | H  | 5 mg 24.5
  Lisinopril                     | Tablet     | H  | 2.5 mg 4.2, 5 mg 6.9, 10 mg 11.2
  Lithium Carbonate              | Tablet     | H  | 300 mg 2.1, 400 mg 4.2
  Loperamide                     | Capsule    | -  | 2 mg 2.6
  Loratadine                     | Tablet     | -  | 10 mg 5.4
  Lorazepam                      | Tablet     | H1 | 1 mg 2.6, 2 mg 3.8
  Losartan                       | Tablet     | H  | 25 mg 3.8, 50 mg 6.4, 100 mg 11
  Magnesium Hydroxide            | Suspension | -  | 400 mg/5 ml 118
  Mebeverine                     | Tablet     | H  | 135 mg 11.6
  Mefenamic Acid                 | Tablet     | H  | 250 mg 2.6, 500 mg 4.8
  Meloxicam                      | Tablet     | H  | 7.5 mg 3.6, 15 mg 5.9
  Metformin                      | Tablet     | G  | 500 mg 1.9, 850 mg 2.9, 1000 mg 3.8
  Methotrexate                   | Tablet     | H  | 2.5 mg 5.6, 7.5 mg 13.2
  Methylcobalamin                | Tablet     | -  | 500 mcg 6.2, 1500 mcg 10.8
  Methylphenidate                | Tablet     | X  | 10 mg 7.4, 18 mg 24
  Methylprednisolone             | Tablet     | H  | 4 mg 5.2, 8 mg 9.2, 16 mg 15.6
  Metoclopramide                 | Tablet     | H  | 10 mg 1.4
  Metoprolol                     | Tablet     | H  | 25 mg 4.4, 50 mg 6.9, 100 mg 11.8
  Metronidazole                  | Tablet     | H  | 200 mg 0.8, 400 mg 1.4
  Miconazole                     | Cream      | -  | 2% 78
  Minoxidil                      | Solution   | H  | 2% 415, 5% 642
  Montelukast                    | Tablet     | H  | 4 mg 8.8, 5 mg 10.2, 10 mg 15.4
  Morphine                       | Tablet     | X  | 10 mg 6.2, 30 mg 16.5
  Moxifloxacin                   | Tablet     | H1 | 400 mg 36
  Moxifloxacin                   | Drops      | H1 | 0.5% 112
  Mupirocin                      | Ointment   | H  | 2% 128
  Naproxen                       | Tablet     | H  | 250 mg 5.2, 500 mg 9.6
  Nebivolol                      | Tablet     | H  | 2.5 mg 8.1, 5 mg 12.7
  Nicorandil                     | Tablet     | H  | 5 mg 12.2, 10 mg 21
  Nifedipine                     | Tablet     | H  | 10 mg 1.4, 20 mg 2.9
  Nitrofurantoin                 | Capsule    | H  | 100 mg 11.5
  Norethisterone                 | Tablet     | H  | 5 mg 7
  Norfloxacin                    | Tablet     | H  | 400 mg 4.1
  Ofloxacin                      | Tablet     | H  | 200 mg 6.8, 400 mg 12.2
  Olanzapine                     | Tablet     | H  | 2.5 mg 3.2, 5 mg 5, 10 mg 8.6
  Olmesartan                     | Tablet     | H  | 10 mg 7.2, 20 mg 12.1, 40 mg 19.8
  Omeprazole                     | Capsule    | H  | 20 mg 3.7, 40 mg 6.8
  Ondansetron                    | Tablet     | H  | 4 mg 5.2, 8 mg 9.4
  Ondansetron                    | Syrup      | H  | 2 mg/5 ml 42
  Oral Rehydration Salts         | Powder     | -  | 21.8 g 21
  Oxcarbazepine                  | Tablet     | H  | 150 mg 5.8, 300 mg 10.9, 600 mg 20.5
  Oxymetazoline                  | Spray      | -  | 0.05% 88
  Pantoprazole                   | Tablet     | H  | 20 mg 5.9, 40 mg 9.8
  Pantoprazole + Domperidone     | Capsule    | H  | 40/30 mg 12.4
  Paracetamol                    | Tablet     | -  | 500 mg 1, 650 mg 2.1
  Paracetamol                    | Syrup      | -  | 125 mg/5 ml 38, 250 mg/5 ml 46
  Paracetamol                    | Drops      | -  | 100 mg/ml 34
  Paroxetine                     | Tablet     | H  | 12.5 mg 11.2, 25 mg 17.8
  Permethrin                     | Cream      | H  | 5% 74
  Phenytoin                      | Tablet     | H  | 100 mg 2.1
  Pioglitazone                   | Tablet     | H  | 15 mg 5.6, 30 mg 8.3
  Piroxicam                      | Capsule    | H  | 20 mg 5.5
  Povidone-Iodine                | Ointment   | -  | 5% 72, 10% 98
  Povidone-Iodine                | Solution   | -  | 5% 84, 10% 126
  Prazosin                       | Tablet     | H  | 2.5 mg 16.2, 5 mg 24.8
  Prednisolone                   | Tablet     | H  | 5 mg 1.1, 10 mg 2, 20 mg 3.8
  Pregabalin                     | Capsule    | H  | 75 mg 12.8, 150 mg 21.5
  Progesterone                   | Capsule    | H  | 100 mg 24, 200 mg 42
  Propranolol                    | Tablet     | H  | 10 mg 1.7, 20 mg 2.7, 40 mg 4.7
  Quetiapine                     | Tablet     | H  | 25 mg 4.7, 50 mg 7.6, 100 mg 12.6
  Rabeprazole                    | Tablet     | H  | 10 mg 4.6, 20 mg 7.9
  Racecadotril                   | Capsule    | H  | 100 mg 19.5
  Ramipril                       | Tablet     | H  | 1.25 mg 4.6, 2.5 mg 6.9, 5 mg 11.1
  Ranolazine                     | Tablet     | H  | 500 mg 14.2
  Rifaximin                      | Tablet     | H  | 200 mg 19.8, 400 mg 36, 550 mg 48
  Risperidone                    | Tablet     | H  | 1 mg 3.4, 2 mg 5.7
  Rosuvastatin                   | Tablet     | H  | 5 mg 8.8, 10 mg 14.1, 20 mg 23.6
  Salbutamol                     | Inhaler    | H  | 100 mcg 136
  Salbutamol                     | Tablet     | H  | 2 mg 0.3, 4 mg 0.5
  Saline                         | Drops      | -  | 0.65% 54
  Sertraline                     | Tablet     | H  | 25 mg 4.2, 50 mg 7.8, 100 mg 13.4
  Sildenafil                     | Tablet     | H  | 25 mg 16.5, 50 mg 24, 100 mg 38
  Silver Sulfadiazine            | Cream      | H  | 1% 66
  Sitagliptin                    | Tablet     | H  | 50 mg 11.9, 100 mg 19.6
  Sodium Valproate               | Tablet     | H  | 200 mg 3.6, 300 mg 5.2, 500 mg 8.7
  Spironolactone                 | Tablet     | H  | 25 mg 2.7, 50 mg 4.9
  Sucralfate                     | Suspension | H  | 1 g/10 ml 172
  Tacrolimus                     | Ointment   | H  | 0.03% 268, 0.1% 388
  Tadalafil                      | Tablet     | H  | 5 mg 14.5, 10 mg 24.8, 20 mg 39
  Tamsulosin                     | Capsule    | H  | 0.2 mg 12.8, 0.4 mg 20.2
  Telmisartan                    | Tablet     | H  | 20 mg 4.1, 40 mg 7.2, 80 mg 11.8
  Telmisartan + Amlodipine       | Tablet     | H  | 40/5 mg 11.4
  Teneligliptin                  | Tablet     | H  | 20 mg 10.8
  Terbinafine                    | Cream      | H  | 1% 92
  Terbinafine                    | Tablet     | H  | 250 mg 14.9
  Theophylline                   | Tablet     | H  | 200 mg 2.6, 400 mg 4.8
  Timolol                        | Drops      | H  | 0.5% 72
  Tobramycin                     | Drops      | H  | 0.3% 98
  Topiramate                     | Tablet     | H  | 25 mg 5.2, 50 mg 9.4
  Torsemide                      | Tablet     | H  | 5 mg 2.9, 10 mg 4.6, 20 mg 8.2
  Tramadol                       | Capsule    | H1 | 50 mg 8.4
  Tranexamic Acid                | Tablet     | H  | 250 mg 11.5, 500 mg 20.8
  Tretinoin                      | Cream      | H  | 0.025% 168, 0.05% 212
  Ursodeoxycholic Acid           | Tablet     | H  | 150 mg 18.2, 300 mg 32.5
  Venlafaxine                    | Tablet     | H  | 37.5 mg 7.8, 75 mg 13.2
  Verapamil                      | Tablet     | H  | 40 mg 1.4, 80 mg 2.4
  Vildagliptin                   | Tablet     | H  | 50 mg 8.4
  Vitamin B Complex              | Capsule    | -  | 100 mg 2.1
  Vitamin C                      | Tablet     | -  | 500 mg 2.4
  Vitamin E                      | Capsule    | -  | 400 mg 3.9
  Warfarin                       | Tablet     | H  | 1 mg 2.6, 2 mg 4, 5 mg 6.2
  Xylometazoline                 | Drops      | -  | 0.05% 62, 0.1% 74
  Zinc Sulphate                  | Tablet     | -  | 20 mg 2.9
  Zolpidem                       | Tablet     | H1 | 5 mg 7.6, 10 mg 11.9
  Absorbent Cotton               | Device     | -  | 50 g 42, 100 g 76, 500 g 310 | 30059040
  Baby Diapers                   | Device     | -  | Small 399, Medium 449, Large 499 | 96190030
  Crepe Bandage                  | Device     | -  | 6 cm 98, 10 cm 152, 15 cm 214 | 30059040
  Digital Thermometer            | Device     | -  | Flexible 265 | 90251910
  Disposable Syringe             | Device     | -  | 2 ml 6, 5 ml 9, 10 ml 14 | 90183100
  Glucose Test Strips            | Device     | -  | 25s 575, 50s 980 | 38221990
  Hand Sanitizer                 | Device     | -  | 100 ml 62, 500 ml 248 | 38089400
  Sanitary Pads                  | Device     | -  | Regular 84, Extra Long 168 | 96190010
  Surgical Mask                  | Device     | -  | 3 Ply 5 | 63079090
`;

/**
 * The outer trim removes the line breaks after the opening and before the closing backtick;
 * without it the first and last records would be empty ones. The records keep the order of the
 * table, so a row put in the middle moves the index of those after it. Since this runs while the
 * module loads, the schedule map, the common code and the table must stand above this line, as
 * constants cannot be read before they are set. The function below may follow, because function
 * declarations are hoisted.
 */
export const MEDICINES: Medicine[] = TABLE.trim().split('\n').map(readRow);

/**
 * The row "Acyclovir | Cream | H | 5% 58" gives the name Acyclovir, the form Cream, ScheduleH, the
 * common HSN code and one strength "5%" at 58. The row of the disposable syringe has a fifth cell,
 * so it keeps 90183100 and gets three strengths: "2 ml" at 6, "5 ml" at 9 and "10 ml" at 14. The
 * result depends on nothing but the row and the two constants above, and each call builds a new
 * record.
 */
function readRow(row: string): Medicine {
  // Trimming each cell lets the columns be padded freely and also removes the indent of the row.
  // Without it the mark would be " H  " and would not be found among the schedules. A row ends
  // with its last value and not with a bar: a closing bar would add an empty fifth cell.
  const cells = row.split('|').map((cell) => cell.trim());
  // The defaults apply only to cells that are missing, not to cells that are there but empty. That
  // is what makes the HSN code optional: with four cells the fifth is undefined and takes the
  // common code, while an empty fifth cell would stay an empty text. The order of the names here
  // is the order of the columns, so a new column belongs at the end or has to be added in both
  // places.
  const [genericName = '', form, schedule = '', strengths = '', hsnCode = MEDICAMENTS] = cells;
  // The form is passed on as written, since the cast makes no check at run time; the word in the
  // table has to be a member of DosageForm, with the same capitals. The strengths cell needs at
  // least one pair, because splitting an empty text still gives one piece, which would become an
  // entry with an empty label and the price 0.
  return {
    genericName,
    form: form as DosageForm,
    schedule: SCHEDULES[schedule] ?? 'NotScheduled',
    hsnCode,
    strengths: strengths.split(', ').map((text) => {
      // The last space is the one that counts, because a strength usually has spaces of its own.
      // In "200 mg/5 ml 24" it is at position 11, which leaves "200 mg/5 ml" as the strength; the
      // first space would have left "200". In the same way "Extra Long 168" keeps both words. Each
      // pair must have a price after a space, or there is no right place to cut.
      const end = text.lastIndexOf(' ');
      // The first slice stops before the space, so the label has none at its end. The second
      // starts with it, giving " 24", and Number ignores blanks around the digits, so the price is
      // 24. Text that is not a number would not throw but give NaN, which is why the table writes
      // 9.5 and never a comma or a currency sign in a price.
      return { strength: text.slice(0, end), price: Number(text.slice(end)) };
    }),
  };
}
