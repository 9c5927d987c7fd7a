/*
 * Checks how a supplier's form fields become a request, and how the form and list screens behave
 * against a fake server. The screen tests start with `open`, act through `press` and `type`, then
 * look at the screen or at the requests the server has kept. The tablet tests also widen the
 * window, so that list and detail stand side by side.
 */
import { act, fireEvent, screen, within } from '@testing-library/react-native';

import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';
import { setWindow } from '@/testing/setWindow';

import { fieldsOf, inputOf, type Supplier } from './supplier';
import { SupplierFormScreen } from './SupplierDetail';
import { SuppliersScreen } from './SuppliersScreen';

const MANAGER = cashierWith('suppliers.view', 'suppliers.manage');

const SAHYOG: Supplier = {
  id: 's1',
  version: 1,
  name: 'Sahyog Pharma Agencies',
  isRegistered: true,
  gstin: '27AAJFS2217M1ZX',
  stateCode: '27',
  stateName: 'Maharashtra',
  address: null,
  contactPerson: null,
  phone: '9000001001',
  email: null,
  drugLicenceNumbers: null,
  paymentTermsDays: 30,
  notes: null,
  isActive: true,
};
/**
 * Differs from `SAHYOG` in id, name and `isActive`, so the word "Inactive" in the detail pane
 * tells which of the two is open.
 */
const KONKAN: Supplier = { ...SAHYOG, id: 's2', name: 'Konkan Surgicals', isActive: false };

const STATES = [
  { code: '24', name: 'Gujarat', isCurrent: true },
  { code: '27', name: 'Maharashtra', isCurrent: true },
];

/**
 * Waits for the button, so it also serves for dialogs that are still to appear. The name must fit
 * exactly one button at that moment, or the query fails.
 */
const press = async (name: string | RegExp) => {
  const button = await screen.findByRole('button', { name });
  // The async `act` lets promises that the press has settled update the screen before the next
  // step.
  await act(async () => void fireEvent.press(button));
};
const type = (field: string, text: string) =>
  fireEvent.changeText(screen.getByTestId(`supplier-${field}`), text);

function open(content: Parameters<typeof renderInApp>[0], answers: Answers = {}, params?: object) {
  // `answers` is spread last, so a test can add a route or replace one of these.
  const server = fakeServer(
    {
      'GET /api/v1/suppliers': () => ({ items: [SAHYOG, KONKAN], page: 1, totalCount: 2 }),
      'GET /api/v1/suppliers/s1': () => SAHYOG,
      'GET /api/v1/suppliers/s2': () => KONKAN,
      'GET /api/v1/reference/gst-states': () => STATES,
      ...answers,
    },
    MANAGER,
  );
  return renderInApp(content, { server, params });
}

it('sends what was typed: a GSTIN or a state, an address in that state, and digits as days', () => {
  const typed = { ...fieldsOf(SAHYOG), email: ' ', paymentTermsDays: '' };
  // The state goes out as null beside a GSTIN, which already names it; blank texts become null and
  // empty days 0.
  expect(inputOf(typed)).toMatchObject({ stateCode: null, address: null, email: null, paymentTermsDays: 0 });

  const address = { ...typed.address, city: 'Surat' };
  // The address takes state 24 from the typed GSTIN, although the supplier was loaded with state
  // 27.
  expect(inputOf({ ...typed, gstin: ' 24abcpx1234k1zn ', address })).toMatchObject({
    gstin: '24ABCPX1234K1ZN',
    address: { city: 'Surat', line2: null, stateCode: '24' },
  });
  // Without registration the typed GSTIN is dropped, and the state has to be sent by itself.
  expect(inputOf({ ...typed, registered: false, address })).toMatchObject({
    gstin: null,
    stateCode: '27',
    address: { stateCode: '27' },
  });
});

it('begins with what a bill tells, keeps only digits as days, and shows what is refused where it stands', async () => {
  const answers: Answers = {
    'POST /api/v1/suppliers': () => {
      throw refusal(400, { code: 'validation_failed', errors: { Phone: ['Enter a valid phone number.'] } });
    },
  };
  const prefill = { name: 'Velmora', gstin: '24ABCPX1234K1ZN', phone: null, drugLicence: 'GJ-1' };
  const { server } = await open(SupplierFormScreen, answers, { prefill });
  await screen.findByText('State: Gujarat');
  // Hidden elements are included to tell a field that is out of sight from one that is absent.
  expect(screen.getByTestId('supplier-phone', { includeHiddenElements: true })).not.toBeVisible();
  // Devanagari digits count as digits and the word is dropped, so this becomes 30 and selects the
  // matching choice.
  type('paymentTermsDays', '३० days');
  expect(screen.getByRole('radio', { name: '30 days' })).toBeChecked();

  await press('Add supplier');
  expect(await screen.findByText('Some fields need attention.')).toBeVisible();
  // The phone field was hidden at first, so a refusal must also bring its message into view.
  expect(screen.getByText('Enter a valid phone number.')).toBeVisible();
  expect(server.sent('POST /api/v1/suppliers')[0]?.body).toMatchObject({
    name: 'Velmora',
    drugLicenceNumbers: 'GJ-1',
    paymentTermsDays: 30,
  });
});

it('tells all that a new supplier lacks at one press, and sends nothing', async () => {
  const { server } = await open(SupplierFormScreen, {}, { prefill: { gstin: '', phone: '12345' } });
  await screen.findByTestId('supplier-name');
  await press('Add supplier');
  expect(screen.getByText('Supplier name is required.')).toBeVisible();
  expect(screen.getByText(/^The GSTIN is not valid/)).toBeVisible();
  expect(screen.getByText(/^Enter a phone number with 10 to 15 digits/)).toBeVisible();
  type('name', 'Sahyog');
  // Typing in a field takes its message away without another press.
  expect(screen.queryByText('Supplier name is required.')).toBeNull();
  expect(server.sent('POST /api/v1/suppliers')).toEqual([]);
});

describe('beside the list on a tablet', () => {
  beforeEach(() => setWindow({ width: 1280, height: 800 }));
  afterEach(() => setWindow({ width: 360, height: 800 }));

  // A function, because the pane can only be looked up once the screen is rendered.
  const pane = () => within(screen.getByTestId('suppliers-split-detail'));

  it('asks before another supplier takes the place of unsaved changes', async () => {
    await open(SuppliersScreen);
    await press(/^Sahyog/);
    await press('Edit');
    type('notes', 'Rings twice');
    await press(/^Konkan/);
    await press('Keep editing');
    expect(screen.getByTestId('supplier-notes')).toHaveProp('value', 'Rings twice');
    await press(/^Konkan/);
    await press('Discard');
    expect(await pane().findByText('Inactive')).toBeVisible();
  });

  it('opens a new supplier once it is saved, but not over what was opened meanwhile', async () => {
    // Holds the `resolve` of the latest POST, so the test decides when the server replies.
    let answer = (_supplier: Supplier) => {};
    await open(SuppliersScreen, {
      'POST /api/v1/suppliers': () => new Promise((resolve) => (answer = resolve)),
    });
    await press('Add supplier');
    type('name', 'Sahyog');
    type('gstin', '27aajfs2217m1zx');
    await press('Add supplier');
    await press(/^Konkan/);
    // The save is still waiting for its reply here, and leaving the form asks all the same.
    await press('Discard');
    // The late reply reports the supplier as added but must leave Konkan in the pane.
    await act(async () => answer(SAHYOG));
    await screen.findByText('Supplier added');
    expect(pane().getByRole('heading', { name: 'Konkan Surgicals' })).toBeVisible();

    // The same steps without leaving the form: now the reply does open the saved supplier.
    await press('Add supplier');
    type('name', 'Sahyog');
    type('gstin', '27aajfs2217m1zx');
    await press('Add supplier');
    await act(async () => answer(SAHYOG));
    expect(await pane().findByRole('heading', { name: SAHYOG.name })).toBeVisible();
  });
});
