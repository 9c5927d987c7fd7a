/*
 * Turns the CSV of a rate sheet into HSN codes and dated GST rules of one business. Faults in the
 * request's own details refuse it as a whole; after that `checkOrImport` gets the import as a
 * callback, so a check and a real import run the same steps. Rows are handled in sheet order on
 * one state, so a later row meets the codes and rules that earlier ones added. Faults in rows
 * gather in the shared `errors` and doubts in `warnings`; a single error makes `imported` false.
 */
import type { ImportProblem } from '@/devices/imports/importProblem';
import { isInForce, type GstRateRuleInput, type GstTreatment } from '@/features/setup/taxMaster/gstRateRule';
import type { HsnColumn, HsnImportRequest, HsnImportResult } from '@/features/setup/taxMaster/rateSheet';
import { isIsoDate, todayIst } from '@/format/dates';
import { optional } from '@/format/typed';
import type { Language } from '@/i18n/languages';
import { translate } from '@/i18n/translate';

import { addRateRule } from './gstRateRule';
import { checkHsnCode, hsnCodeId, hsnDigits } from './hsnCode';
import { checkOrImport, importRows, listedDate, type ImportRow } from '../imports/importRows';
import type { State } from '../records/state';
import { fieldMessage, refuse, warn } from '../server/refuse';
import type { Service } from '../server/service';

/** Notifications list the centre's half of each rate: a sheet with one of these may have copied it. */
const HALF_RATES = [2.5, 6, 9, 14];

/** What rate sheets write where there is nothing to pay. */
const UNTAXED_WORDS: Record<string, GstTreatment | undefined> = {
  exempt: 'Exempt',
  exempted: 'Exempt',
  nil: 'NilRated',
  nilrated: 'NilRated',
  nongst: 'NonGst',
};

/** Checks a sheet or imports it, once it is said where its rates come from and who verified them. */
export function checkOrImportRates(
  service: Service,
  organizationId: string,
  request: HsnImportRequest & { dryRun: boolean },
  language: Language,
): HsnImportResult {
  const { state, now } = service;
  const today = todayIst(now());
  if (!optional(request.fileName)) refuse('tax_import.file_name_required', { field: 'fileName' });
  if (!optional(request.sourceDescription)) {
    refuse('tax_import.source_required', { field: 'sourceDescription' });
  }
  if (!optional(request.verifiedBy)) refuse('tax_import.verified_by_required', { field: 'verifiedBy' });
  // ISO dates sort as text, so `>` compares days. The format is tested first, because the
  // comparison means nothing for another notation. Today in India is still accepted.
  if (!isIsoDate(request.verifiedOn) || request.verifiedOn > today) {
    refuse('tax_import.verified_on_invalid', { field: 'verifiedOn' });
  }
  return checkOrImport(service, request, () =>
    importRateSheet(state, organizationId, request, { today, language }),
  );
}

/**
 * Adds the codes and rates of a sheet. What the tax master has already is left alone, and a different rate is
 * refused. It goes on after a fault to find them all; its caller takes everything back when there are `errors`.
 */
function importRateSheet(
  state: State,
  organizationId: string,
  request: HsnImportRequest,
  { today, language }: { today: string; language: Language },
): HsnImportResult {
  const errors: ImportProblem[] = [];
  const warnings: ImportProblem[] = [];
  const counts = { hsnCodesCreated: 0, rulesCreated: 0, rowsUnchanged: 0 };
  const rows = importRows<HsnColumn>(request.csv, errors);
  rows.forEach(importRow);
  return { imported: errors.length === 0, rowCount: rows.length, ...counts, errors, warnings };

  function importRow(row: ImportRow<HsnColumn>): void {
    // `row.read` adds to the same `errors`, so a longer list further down means that this row has
    // a fault, whatever earlier rows left there.
    const faults = errors.length;
    // Only the code is wanted here; the description '-' just satisfies the check that there is
    // one. Dots and spaces go first, so "3004.90.99" is checked as "30049099".
    const code = row.read(
      'hsn_code',
      (text) => checkHsnCode({ code: hsnDigits(text), description: '-' }).code,
    );
    const rate = row.read('gst_rate', (text) => rateOf(text, row.text('treatment')));
    const cess = row.read('cess', (text) => readPercent(text || '0'));
    const effectiveFrom = row.read('effective_from', neededDate);
    const effectiveTo = row.read('effective_to', (text) => (text ? dateOf(text) : null));
    // The columns are read before this, so one row can report several faults. A 0% row gets
    // through because `rate` is an object. No cess and no end date are valid, so neither is
    // tested.
    if (errors.length > faults || !code || !rate || !effectiveFrom) return;
    if (HALF_RATES.includes(rate.ratePercent)) {
      const warning = warn('import.half_rate', { half: rate.ratePercent, whole: 2 * rate.ratePercent });
      warnings.push({ line: row.line, column: 'gst_rate', ...warning });
    }

    const id = hsnCodeId(organizationId, code);
    // Only the code's own rules are looked at, not those of a heading: 30041000 at 5% gets a rule
    // of its own although 3004 has 5% already.
    const known = state.gstRateRules.where({ hsnCodeId: id }).find((rule) => isInForce(rule, effectiveFrom));
    // Dates and sources aren't compared: a row that repeats the rate in force on its first day
    // counts as unchanged, even if that rule began earlier.
    const isSame = (rule: GstRateRuleInput) =>
      rule.treatment === rate.treatment && rule.ratePercent === rate.ratePercent && rule.cessPercent === cess;
    if (known && isSame(known)) {
      counts.rowsUnchanged += 1;
      return;
    }
    // Going through `row.read` again puts a refusal by `addRateRule` down to this row's rate. With
    // 5% in force for 30049099, a row with 12% from 1 January 2026 ends as such an error.
    const rule = row.read('gst_rate', () =>
      addRateRule(
        state,
        { id, organizationId },
        {
          ...rate,
          cessPercent: cess ?? 0,
          effectiveFrom,
          effectiveTo: effectiveTo ?? null,
          sourceReference: row.text('source_reference') || request.sourceDescription,
          verifiedBy: request.verifiedBy,
          verifiedOn: request.verifiedOn,
          notes: null,
        },
        today,
      ),
    );
    if (!rule) return;
    // The code comes after its rule, so a row whose rule is refused adds no code. A second row for
    // the same code finds it here and adds just a rule.
    if (!state.hsnCodes.get(id)) {
      state.hsnCodes.put({ id, organizationId, code, description: descriptionOf(row, code) });
      counts.hsnCodesCreated += 1;
    }
    counts.rulesCreated += 1;
  }

  function neededDate(written: string): string {
    if (written) return dateOf(written);
    const propertyName = translate(language, 'setup.hsnImport.columns.effective_from');
    return refuse('validation_failed', { detail: fieldMessage('notEmpty', { propertyName }) });
  }

  /** Many sheets have only the digits; then it is called as the heading above it. */
  function descriptionOf(row: ImportRow<HsnColumn>, code: string): string {
    // The longest heading comes first: 30041000 tries 300410, then 3004, then 30, and takes the
    // description of the first one on record.
    const headings = [6, 4, 2].map((digits) =>
      state.hsnCodes.get(hsnCodeId(organizationId, code.slice(0, digits))),
    );
    return row.text('description') || (headings.find(Boolean)?.description ?? `HSN ${code}`);
  }
}

function rateOf(written: string, treatment: string): Pick<GstRateRuleInput, 'treatment' | 'ratePercent'> {
  // Only letters are kept: "Nil-Rated" gives "nilrated", and "5%" gives nothing, so it goes on to
  // be read as a number. A treatment goes before the rate, so "Exempt" is understood in either
  // column.
  const word = (treatment || written).toLowerCase().replace(/[^a-z]/g, '');
  const untaxed = UNTAXED_WORDS[word];
  if (untaxed) return { treatment: untaxed, ratePercent: 0 };
  if (treatment && word !== 'taxable') refuse('gst_rate_rule.treatment_invalid');
  const ratePercent = readPercent(written);
  // A bare 0 becomes nil-rated, while 0 beside the word "Taxable" stays Taxable.
  return { treatment: ratePercent > 0 || treatment ? 'Taxable' : 'NilRated', ratePercent };
}

/** Reads "5", "5%" and "5.00 %". */
function readPercent(written: string): number {
  const text = written.replace('%', '').trim();
  // `Number('')` is 0, so an empty rate is refused by itself; otherwise it would pass for 0%. The
  // text "0" isn't empty and is read as 0.
  return text && Number.isFinite(Number(text)) ? Number(text) : refuse('gst_rate_rule.rate_invalid');
}

function dateOf(written: string): string {
  return (
    listedDate(written) ?? refuse('validation_failed', { detail: fieldMessage('isNotADate', { written }) })
  );
}
