export const GSTIN_LENGTH = 15;

const GSTIN = /^\d{2}[A-Z]{5}\d{4}[A-Z][1-9A-Z]Z[0-9A-Z]$/;
const SIGNS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** Whether a text has the form of a GSTIN; its check character may still be wrong. */
export function looksLikeGstin(text: string): boolean {
  return GSTIN.test(text);
}

export function isGstin(text: string): boolean {
  return looksLikeGstin(text) && text.endsWith(checkSign(text.slice(0, -1)));
}

/** The code of the state with which a GSTIN begins; empty while it isn't typed. */
export function stateOfGstin(gstin: string): string {
  return /^\d{2}/.exec(gstin)?.[0] ?? '';
}

/** The GSTIN of a business with this PAN for its first registration in a state. */
export function gstinOf(stateCode: string, pan: string): string {
  const number = `${stateCode}${pan}1Z`;
  return number + checkSign(number);
}

/** Every second sign counts double; a two-digit result counts as the sum of its digits, in base 36. */
function checkSign(number: string): string {
  const sum = [...number].reduce((total, sign, position) => {
    const value = SIGNS.indexOf(sign) * (position % 2 === 0 ? 1 : 2);
    return total + Math.floor(value / SIGNS.length) + (value % SIGNS.length);
  }, 0);
  return SIGNS.charAt((SIGNS.length - (sum % SIGNS.length)) % SIGNS.length);
}
