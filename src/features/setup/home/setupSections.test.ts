/*
 * Checks for four kinds of user whether canOpenSetup lets them in and which tiles of
 * SETUP_SECTIONS their `manages` rules unlock, with the rights worked out by the real accessOf.
 */
import { accessOf } from '@/session/access';
import type { AuthValue } from '@/session/useAuth';
import { CASHIER, cashierWith } from '@/testing/fakeServer';

import { canOpenSetup, SETUP_SECTIONS } from './setupSections';

const everywhere = (...orgWidePermissions: string[]) => ({ ...CASHIER, orgWidePermissions });

// The last column lists routes in the order of SETUP_SECTIONS, since toEqual compares order too.
// Only `manages` is asked, not `allowed`; seeing the staff thus opens the setup but unlocks
// nothing.
it.each([
  ['nobody special', CASHIER, false, []],
  ['who sees the staff', cashierWith('users.view'), true, []],
  [
    'who sets up one branch',
    cashierWith('settings.manage', 'branches.manage'),
    true,
    ['Readiness', 'Branches', 'PrinterProfiles', 'AiSettings'],
  ],
  [
    'who sets up the business',
    everywhere('settings.manage'),
    true,
    [
      'Readiness',
      'Organization',
      'BusinessSettings',
      'GstRegistrations',
      'FinancialYears',
      'DocumentNumbering',
      'PaymentMethods',
      'PrinterProfiles',
      'TaxMaster',
      'AiSettings',
    ],
  ],
])(
  'lets %s in only when there is something to see, and locks what they can not change',
  (_who, me, opens, free) => {
    const auth = accessOf({ me, branchId: 'branch-1' }) as AuthValue;
    const unlocked = SETUP_SECTIONS.flatMap(({ tiles }) => tiles).filter(({ manages }) => manages(auth));
    expect(canOpenSetup(auth)).toBe(opens);
    expect(unlocked.map(({ route }) => route)).toEqual(free);
  },
);
