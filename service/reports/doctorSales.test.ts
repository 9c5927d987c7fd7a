/*
 * Checks how bills are grouped by doctor, using a bare state with just the fields that the report
 * reads.
 */
import { doctorSales } from './doctorSales';
import { createState } from '../records/state';
import type { Invoice } from '../sales/salesInvoice';
import type { SalesReturn } from '../sales/salesReturn';

it('tells doctors of one name apart by their number, and counts what their patients have kept', () => {
  const state = createState();
  const sell = (id: string, doctorName: string, doctorRegistrationNumber: string | null, returnedUnits = 0) =>
    state.invoices.put({
      id,
      branchId: 'kothrud',
      invoiceDate: '2026-03-10',
      status: 'Posted',
      patientName: 'Baban Wagle',
      doctorName,
      doctorRegistrationNumber,
      payable: 100,
      lines: [{ baseUnits: 10, returnedUnits }],
    } as Invoice);
  sell('1', 'Dr A Shah', 'MMC-11');
  sell('2', 'Dr. A. Shah', 'MMC-22');
  // Half of the 10 units came back and 50 was refunded, so this bill counts for 50. Its number is
  // the same as the one before, though typed differently.
  sell('3', 'Dr Anil Shah', 'mmc 22', 5);
  // Without a number of its own, this bill goes to the latest one known for the name, MMC-22 and
  // not MMC-11.
  sell('4', 'dr a shah', null);
  // Everything came back, so the bill isn't counted at all.
  sell('5', 'Dr A Shah', 'MMC-11', 10);
  // Zeros are no number. These two doctors must stay apart by name instead of falling together.
  sell('6', 'Dr V Rao', '0');
  sell('7', 'Dr K Bose', '000');
  state.salesReturns.put({ id: 'n', invoiceId: '3', refund: 50 } as SalesReturn);

  // The first row is 100 + 50 + 100 from bills 2, 3 and 4, with the name and number as they were
  // last typed.
  expect(doctorSales(state, 'kothrud', { from: '2026-03-10', to: '2026-03-10' })).toEqual([
    { doctorName: 'dr a shah', registrationNumber: 'mmc 22', bills: 3, patients: 1, value: 250 },
    { doctorName: 'Dr A Shah', registrationNumber: 'MMC-11', bills: 1, patients: 1, value: 100 },
    { doctorName: 'Dr V Rao', registrationNumber: '0', bills: 1, patients: 1, value: 100 },
    { doctorName: 'Dr K Bose', registrationNumber: '000', bills: 1, patients: 1, value: 100 },
  ]);
});
