const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;
const PIN_CODE = /^[1-9]\d{5}$/;
const PHONE = /^\d{10,15}$/;

export function isEmail(text: string): boolean {
  return EMAIL.test(text);
}

/** Also as "+91 98200-12345". */
export function isPhone(text: string): boolean {
  return PHONE.test(text.replace(/[\s()+-]/g, ''));
}

/** Six digits of the Indian post. */
export function isPinCode(text: string): boolean {
  return PIN_CODE.test(text);
}
