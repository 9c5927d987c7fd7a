/*
 * Turns the text of a product list into stored products, and reports what it did row by row. For
 * each row it looks for the product by name and maker, or drafts a new one, fills in empty
 * details, adds the pack and barcode, and stores the result if the row brought no fault. Rows have
 * to be handled in order, because a later row finds what an earlier one stored through the shared
 * index of names and the state. Refused cells are gathered in a shared list of errors, while
 * schedules raised by law become warnings.
 */
import { randomUUID } from 'node:crypto';

import type { ImportProblem } from '@/devices/imports/importProblem';
import type { CatalogImportRequest, CatalogImportResult } from '@/features/catalog/imports/catalogImport';
import { inReadingOrder, type ImportColumn } from '@/features/catalog/imports/importColumns';
import { BASE_UNIT_ICONS } from '@/features/catalog/products/baseUnits';
import { DOSAGE_FORM_ICONS } from '@/features/catalog/products/dosageForms';
import { isSameName } from '@/features/catalog/products/manufacturer';
import { STORAGE_META } from '@/features/catalog/products/storage';
import { parseDecimal } from '@/format/typed';
import type { Language } from '@/i18n/languages';
import { translate } from '@/i18n/translate';

import { checkDiscount, checkHsnCode, checkShelfCode } from './checkProduct';
import { controlOf, withControl, withNewControl } from './controlledSubstances';
import { withFormerSchedule } from './formerSchedules';
import { importCells, isNoMedicine } from './importCells';
import { withListedPack } from './importPacks';
import { unitFromWord, writtenForm, writtenUnit } from './importUnits';
import { checkMaker, newManufacturer } from './manufacturer';
import type { Product } from './product';
import { checkReadable, importRows, type ImportRow as ListRow } from '../imports/importRows';
import { ownRecords } from '../records/records';
import { checkName } from '../server/checkName';
import { fieldMessage, refuse, warn } from '../server/refuse';
import type { Service } from '../server/service';
import { hsnDigits } from '../tax/hsnCode';

/** One pack of a product. */
type ImportRow = ListRow<ImportColumn>;

/** What a list may fill in on a product that is in the catalogue. */
const DETAILS = ['genericName', 'composition', 'dosageForm', 'manufacturerId', 'hsnCode', 'notes'] as const;

/**
 * Adds the products of a list, one row a pack, and completes those that are there already if that is wished. It goes
 * on after a fault to find them all; its caller takes everything back when there are `errors`.
 */
export function importProducts(
  { state, now }: Pick<Service, 'state' | 'now'>,
  owner: Pick<Product, 'organizationId'>,
  { csv, createManufacturers, fillBlanks }: CatalogImportRequest,
  language: Language,
): CatalogImportResult {
  const cells = importCells(language);
  const { missing, filledIn, choiceOf, scheduleOf, yesOrNo } = cells;
  // Only a request that leaves `fillBlanks` out counts as a bill; `false` is an ordinary list that
  // may not complete old products.
  const isBill = fillBlanks === undefined;
  const errors: ImportProblem[] = [];
  const warnings: ImportProblem[] = [];
  // Ids by name in small letters, several where makers share a name. It holds ids and not
  // products, since each change puts a new object into the state.
  const idsByName = new Map<string, string[]>();
  ownRecords(state.products, owner).forEach(remember);
  // Sets, so that a product with three rows counts once.
  const created = new Set<string>();
  const filled = new Set<string>();
  const added = { packs: 0, barcodes: 0 };
  // Taken before the first row, as makerOf may add makers along the way; the difference at the end
  // is what the list created.
  const makersBefore = ownRecords(state.manufacturers, owner).length;

  const rows = importRows<ImportColumn>(csv, errors).map((row) => {
    // A refused cell adds to `errors` and the row is read on, so comparing the length later tells
    // whether this row is faultless.
    const faultsBefore = errors.length;
    const name =
      row.read('product_name', (text) =>
        checkName(checkReadable(filledIn('product_name')(text)), 'product'),
      ) ?? '';
    const known = findProduct(name, row.text('manufacturer'));
    // A product that an earlier row of this list created is known, but not old: its rows may still
    // settle the default pack, and its version stays 1.
    const isOld = known !== undefined && !created.has(known.id);
    if (known) checkRepeated(row, known, isOld);

    const before = known ?? newProduct(row, name);
    // Both steps give back the very object they got when they have nothing to add. The comparisons
    // with `before` below rely on that, so a needless copy would count as a change.
    const product = withListedPack(row, withDetails(row, before), { state, cells, isBill, isOld });
    const fieldsFilled = DETAILS.filter((detail) => product[detail] !== before[detail]).length;
    // A new product is stored even if its row names no pack; a known one only if something
    // changed.
    if (errors.length === faultsBefore && (!known || product !== before)) {
      // A new product starts without packs, so a box of strips can add two at once: the strip and
      // the box.
      added.packs += product.packs.length - before.packs.length;
      added.barcodes += product.barcodes.length - before.barcodes.length;
      (isOld ? filled : created).add(product.id);
      if (!known) remember(product);
      // Each row that changes an old product raises its version by one: two such rows take it from
      // 4 to 6.
      const completed = { ...product, version: before.version + 1 };
      state.products.put(isOld ? withFormerSchedule(before, completed, now()) : product);
    }
    const action = product === before ? 'Unchanged' : isOld ? 'Filled' : 'Created';
    return { action, fieldsFilled: isOld ? fieldsFilled : 0 };
  });

  // Prescriptions are looked up in the state at the end, because a later row may have made a
  // product stricter than its first row did.
  return {
    imported: errors.length === 0,
    rowCount: rows.length,
    productsCreated: created.size,
    withoutPrescription: [...created].filter((id) => !state.products.get(id)?.requiresPrescription).length,
    productsFilled: filled.size,
    packsCreated: added.packs,
    barcodesCreated: added.barcodes,
    manufacturersCreated: ownRecords(state.manufacturers, owner).length - makersBefore,
    errors: errors.sort(inReadingOrder),
    warnings,
    rows,
  };

  function remember({ id, name }: Product): void {
    const key = name.toLowerCase();
    idsByName.set(key, [...(idsByName.get(key) ?? []), id]);
  }

  /** Among products of one name that of the same maker. */
  function findProduct(name: string, maker: string): Product | undefined {
    // Fetched anew, so that a second row sees what the first one added. If no maker matches, the
    // first namesake is taken: checkRepeated then refuses a different maker, and a product without
    // one gets the row's.
    const namesakes = (idsByName.get(name.toLowerCase()) ?? []).flatMap((id) => state.products.get(id) ?? []);
    return (
      namesakes.find(({ manufacturerName }) => isSameName(manufacturerName ?? '', maker)) ?? namesakes[0]
    );
  }

  /** A product has one maker, one HSN code and one schedule, and is counted in one unit, whatever its other rows say. */
  function checkRepeated(row: ImportRow, known: Product, isOld: boolean): void {
    // A bill has no `fillBlanks` and ends here too. One fault is enough for such a row, so its
    // other cells aren't compared.
    if (isOld && !fillBlanks) {
      row.read('product_name', () =>
        refuse('duplicate', { detail: fieldMessage('isAlreadyInTheCatalog', { product: known.name }) }),
      );
      return;
    }
    const refuseOther = (value: string) =>
      refuse('duplicate', {
        detail: isOld
          ? fieldMessage('isInTheCatalogWith', { product: known.name, value })
          : fieldMessage('anotherRowOfThisProductSays', { schedule: value }),
      });
    row.read('manufacturer', (text) => {
      const maker = known.manufacturerName;
      if (text && maker && !isSameName(text, maker)) refuseOther(maker);
    });
    row.read('hsn_code', (text) => {
      // Every text begins with an empty one, so a blank cell or a product without a code passes.
      // 3004 agrees with 30049099, but 3005 doesn't.
      const [code, knownCode] = [hsnDigits(text), known.hsnCode ?? ''];
      // A heading of four digits says the same as a code that begins with it.
      if (!code.startsWith(knownCode) && !knownCode.startsWith(code)) refuseOther(knownCode);
    });
    row.read('base_unit', (text) => {
      const unit = unitFromWord(text);
      if (unit && unit !== known.baseUnit) {
        const values = {
          product: known.name,
          unit: translate(language, `catalog.units.${known.baseUnit}`, { count: 2 }),
        };
        refuse('duplicate', { detail: fieldMessage('isCountedIn', values) });
      }
    });
    row.read('schedule', (text) => {
      // The schedule of an old product isn't compared; what the catalogue says stays.
      const schedule = isOld ? null : scheduleOf(text);
      // The law's schedule is applied before comparing. If the first row said H and was raised to
      // H1, a second row saying H is raised alike and agrees.
      if (schedule && withControl({ ...known, schedule }).schedule !== known.schedule) {
        refuseOther(translate(language, `catalog.schedules.${known.schedule}`));
      }
    });
  }

  function newProduct(row: ImportRow, name: string): Product {
    // These texts serve to judge the schedule. The product itself starts with empty details, which
    // withDetails checks and fills in as it does for old products.
    const medicine = {
      name,
      genericName: row.text('generic_name'),
      composition: row.text('composition'),
      dosageForm: writtenForm(row.text('dosage_form')) ?? null,
    };
    // An empty cell doesn't say that a medicine may be sold without a doctor.
    const schedule = row.read('schedule', (text) => {
      // The cell comes first, then the substance in the texts, then the HSN code. With a blank
      // cell, "Ketamine 50 mg/ml Injection" becomes ScheduleX and a code of 3306 NotScheduled;
      // with no clue at all the cell is refused as missing.
      const said = scheduleOf(text) ?? controlOf(medicine).schedule;
      return said ?? (isNoMedicine(row.text('hsn_code')) ? 'NotScheduled' : missing('schedule'));
    });
    const baseUnit = row.read('base_unit', (text) => {
      // The form, the pack and the name are handed over as well, so a unit can be found even if
      // its own cell is blank.
      const said = writtenUnit(text, row.text('dosage_form'), row.text('pack_name'), name);
      return said ?? choiceOf(BASE_UNIT_ICONS, 'base_unit')(text) ?? missing('base_unit');
    });
    const isPrescribed = row.read('requires_prescription', yesOrNo('requires_prescription'));
    // A "no" in the prescription column doesn't hold against a schedule that forces one:
    // withControl can turn it to true, but not back.
    const sale = withControl({
      ...medicine,
      schedule: schedule ?? 'NotScheduled',
      requiresPrescription: isPrescribed ?? false,
      isNarcotic: false,
    });
    // A blank cell already took the law's schedule above, so this warns where a written one was
    // overruled.
    if (schedule && schedule !== sale.schedule) warnOfSchedule(row, sale);
    // Defaults such as 'Piece' also let a row with a refused cell be read to its end; it isn't
    // stored then. A blank storage cell is no fault and means 'Ambient'.
    return {
      id: randomUUID(),
      organizationId: owner.organizationId,
      version: 1,
      name,
      genericName: null,
      composition: null,
      dosageForm: null,
      manufacturerId: null,
      manufacturerName: null,
      hsnCode: null,
      schedule: sale.schedule,
      requiresPrescription: sale.requiresPrescription,
      isNarcotic: sale.isNarcotic,
      pharmacistConfirmationRequired: false,
      allowLooseSale: row.read('allow_loose_sale', yesOrNo('allow_loose_sale')) ?? false,
      storage: row.read('storage', choiceOf(STORAGE_META, 'storage')) ?? 'Ambient',
      notes: null,
      shelfCode: row.read('shelf_code', checkShelfCode) ?? null,
      defaultDiscountPercent:
        row.read('default_discount', (text) => checkDiscount(parseDecimal(text.replace('%', '')))) ?? null,
      baseUnit: baseUnit ?? 'Piece',
      isActive: true,
      source: 'Import',
      packs: [],
      barcodes: [],
      formerSchedules: [],
    };
  }

  /** Only what is still empty; what somebody has filled in stays. */
  function withDetails(row: ImportRow, product: Product): Product {
    // Skipped for a product that has a maker, since makerOf may create one as it reads.
    const maker = product.manufacturerId ? null : row.read('manufacturer', makerOf);
    // A filled detail leaves its cell unread, so a mistake in that cell isn't reported either.
    const details: Partial<Product> = {
      genericName: product.genericName ?? row.text('generic_name'),
      composition: product.composition ?? row.text('composition'),
      dosageForm:
        product.dosageForm ??
        row.read('dosage_form', choiceOf(DOSAGE_FORM_ICONS, 'dosage_form', writtenForm)),
      hsnCode: product.hsnCode ?? row.read('hsn_code', (text) => checkHsnCode(state, owner, hsnDigits(text))),
      notes: product.notes ?? row.text('notes'),
      ...maker,
    };
    // Blank cells are dropped here; otherwise an empty text would replace null and make the
    // product look changed.
    const found = Object.entries(details).filter(
      ([name, value]) => value && value !== product[name as keyof Product],
    );
    if (found.length === 0) return product;
    // Compares the substances named before and after. Filling in notes leaves a chosen schedule
    // alone, while a composition that newly names a controlled substance can raise it.
    const completed = withNewControl(product, { ...product, ...Object.fromEntries(found) });
    if (completed.schedule !== product.schedule) warnOfSchedule(row, completed);
    return completed;
  }

  function warnOfSchedule({ line }: ImportRow, { schedule }: Pick<Product, 'schedule'>): void {
    const values = { schedule: translate(language, `catalog.schedules.${schedule}`) };
    // Kept apart from `errors`, so a row with a warning is still stored.
    warnings.push({ line, column: 'schedule', ...warn('import.schedule_by_law', values) });
  }

  function makerOf(name: string) {
    if (!name) return null;
    // Looked up afresh for each row, so a maker created by an earlier row is found and not created
    // twice.
    const known = ownRecords(state.manufacturers, owner).find((maker) => isSameName(maker.name, name));
    if (!known && !createManufacturers) {
      // Refusing throws, so no maker is created below unless the request allows it.
      refuse('manufacturer.not_found', { detail: fieldMessage('manufacturerIsnTInTheCatalog', { name }) });
    }
    const maker = known ?? state.manufacturers.put(newManufacturer(owner, name));
    return checkMaker(state, owner, maker.id);
  }
}
