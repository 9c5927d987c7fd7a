import { currentStartYear } from '../years/financialYear';

/** What GST law allows a number to have. */
export const MAX_NUMBER_LENGTH = 16;
/** From here on it gets tight. */
export const LONG_NUMBER = 14;

/** Digits of the running number in standard numbers. */
export const STANDARD_WIDTH = 5;
export const MAX_WIDTH = 9;
export const USUAL_WIDTHS = [3, 4, 5, 6];

/** What can stand before the running number besides letters and digits. */
export const PREFIX_TOKENS = ['{BRANCH}', '{FY}', '{FYSHORT}', '/', '-'] as const;

/** What a numbering begins with that a business adds as it likes. */
export const NEW_FORMAT = {
  documentType: 'SalesInvoice',
  prefixTemplate: '{BRANCH}/{FY}/',
  padWidth: 4,
} as const;

/** Numbers that differ only in case would be taken for each other. */
export function typedPrefix(text: string): string {
  return text.trim().toUpperCase();
}

export function isPrefix(template: string): boolean {
  return /^([A-Z0-9/-]|\{(BRANCH|FY|FYSHORT)\})+$/.test(template);
}

/** What stands before the running number: "{BRANCH}/{FY}/" becomes "KTD/26-27/", and {FYSHORT} is "2627". */
export function prefixOf(template: string, branchCode: string, startYear: number): string {
  const [from, to] = [startYear, startYear + 1].map((year) => String(year % 100).padStart(2, '0'));
  return template
    .replaceAll('{BRANCH}', branchCode)
    .replaceAll('{FYSHORT}', `${from}${to}`)
    .replaceAll('{FY}', `${from}-${to}`);
}

/** The first number of a new series. */
export function previewNumber(
  template: string,
  branchCode: string,
  padWidth: number,
  startYear: number,
): string {
  return prefixOf(template, branchCode, startYear) + '1'.padStart(padWidth, '0');
}

/** How a branch's numbers usually begin: the longest form that leaves room for the running number. */
export function standardTemplate(document: string, branchCode: string, padWidth: number): string {
  const shortest = `${document}/{FYSHORT}/`;
  const longer = [
    `${document}/{BRANCH}/{FYSHORT}/`,
    `${document}{BRANCH}/{FYSHORT}/`,
    `${document}{BRANCH}{FYSHORT}`,
  ];
  const fits = (template: string) => prefixOf(template, branchCode, 0).length + padWidth <= MAX_NUMBER_LENGTH;
  return longer.find(fits) ?? shortest;
}

/** The first bill this year of a branch with standard numbers. */
export function firstInvoiceNumber(branchCode: string): string {
  const template = standardTemplate('SI', branchCode, STANDARD_WIDTH);
  return previewNumber(template, branchCode, STANDARD_WIDTH, currentStartYear());
}
