const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;
const PIN_CODE = /^[1-9]\d{5}$/;

export function isEmail(text: string): boolean {
  return EMAIL.test(text);
}

/** Six digits of the Indian post. */
export function isPinCode(text: string): boolean {
  return PIN_CODE.test(text);
}
