/*
 * Checks the messages a form shows for a failed save: one above it from `formMessage`, and one
 * under each field from `fieldErrors`. Both word an `ApiError` when they are called, not when it
 * was made, so the tests switch the language between two calls on the same error.
 */
import { setCurrentLanguage } from '@/i18n/translate';

import { ApiError } from './ApiError';
import { fieldErrors, formMessage } from './formErrors';

// The language is shared by the whole module and would otherwise stay Hindi for the next test.
afterEach(() => setCurrentLanguage('en'));

/**
 * Covers a field with two messages, of which the first is shown, a path with a line index, and a
 * field with an empty list, which ends up undefined.
 */
const refused = new ApiError({
  status: 400,
  code: 'validation_failed',
  detail: 'One or more validation errors occurred.',
  errors: {
    'Address.StateCode': ['Choose a valid state.', 'Choose a state.'],
    'Lines[0].Quantity': ['Enter more than 0.'],
    Notes: [],
  },
});

test('a refused form says above it that fields need attention, and under each field why', () => {
  expect(formMessage(refused)).toBe('Some fields need attention.');
  // Only the first letter of the whole path is lowered, so "StateCode" keeps its capital.
  expect(fieldErrors(refused)).toEqual({
    'address.StateCode': 'Choose a valid state.',
    'lines[0].Quantity': 'Enter more than 0.',
    notes: undefined,
  });
});

test('an error that is still shown after the language changed speaks the new language', () => {
  const wrongPassword = new ApiError({
    status: 401,
    code: 'auth.invalid_credentials',
    detail: 'Username or password is incorrect.',
    message: 'Username or password is incorrect.',
  });
  expect(formMessage(wrongPassword)).toBe('Username or password is incorrect.');
  setCurrentLanguage('hi');
  // The error still carries its English `message`; the Hindi comes from its code and detail.
  expect(formMessage(wrongPassword)).toBe('यूज़रनेम या पासवर्ड गलत है।');
  expect(fieldErrors(refused)['address.StateCode']).toBe('सही राज्य चुनें।');

  const detail = 'PAN must be 5 letters, 4 digits and 1 letter, e.g. ABCDE1234F.';
  const wrongPan = new ApiError({ code: 'organization.pan_invalid', detail, errors: { pan: [detail] } });
  expect(fieldErrors(wrongPan).pan).toMatch(/^PAN में 5 अक्षर/);

  const unnamed = 'Customer name is required.';
  // The field's text equals `detail`, so the problem's `values` go along when it is localized.
  const noName = new ApiError({
    code: 'customer.name_required',
    detail: unnamed,
    errors: { name: [unnamed] },
    problem: { values: {} },
  });
  expect(fieldErrors(noName).name).toBe('ग्राहक का नाम भरना ज़रूरी है।');
});

test('a failure that no server answered shows its own words; no failure shows nothing', () => {
  expect(formMessage(new Error('The photo has no barcode.'))).toBe('The photo has no barcode.');
  // Without an `ApiError` there are no fields to point at, so the result is an empty object, not
  // null.
  expect(fieldErrors(new Error('The photo has no barcode.'))).toEqual({});
  expect(formMessage(null)).toBeNull();
  expect(fieldErrors(undefined)).toEqual({});
});
