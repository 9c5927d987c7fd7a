/*
 * Puts three staff documents into the demo state, each made of common upload fields, the result of
 * cut for its text, and its own title and kind. The texts are constants, so only the upload times
 * depend on the demo's clock.
 */
import type { Demo } from './demo';
import { BRANCHES, PHARMACY } from './organizations';
import { cut } from '../documents/document';

/**
 * Markdown, with # and ## headings. The format given to cut must match the way the text is
 * written.
 */
const COLD_CHAIN = `# Cold chain

Insulin, vaccines and eye drops marked "2–8 °C" are stored in the medicine fridge only. No food in there.

## Fridge

Keep the fridge between 2 °C and 8 °C. Read its thermometer at 9:00 and 21:00 and write both readings into the fridge register.

If it shows less than 2 °C or more than 8 °C, call the pharmacist at once and sell nothing from the fridge until she has decided.

## Power cut

Leave the fridge closed. After 30 minutes move insulin and vaccines to the cold box with two ice packs, and note the time.

## Handing over

Hand insulin over in an insulated pouch. Tell the customer to put it into a fridge within two hours, never into the freezer.
`;

/**
 * Plain text: the first line is a title without any heading mark.
 */
const CASH = `Counting the cash

Count the drawer at the end of each shift, two people together. Write the count down before you look at the expected amount.

A difference above ₹100 goes to the manager the same evening, with the bills of the shift.

Notes of ₹500 go to the safe as soon as there are twenty of them.`;

const FESTIVAL = `Opening hours during the festival

The counter is open from 8:00 to 14:00 on the first two days. The delivery boy works until noon.`;

/** What the staff can look up: two documents in use, and one whose time is over. */
export function demoDocuments({ state, past }: Demo): void {
  // past gives the demo as it stood that many days ago, and its clock supplies the upload time.
  const addedOn = (daysAgo: number) => ({
    organizationId: PHARMACY,
    version: 1,
    uploadedAt: new Date(past(daysAgo).now()).toISOString(),
    uploadedById: 'owner',
  });
  // The fields written after the two spreads win over any of the same name. A null branchId ties
  // the document to no single branch.
  state.documents.put({
    ...addedOn(40),
    ...cut({ id: 'cold-chain', revision: 1 }, { format: 'Markdown', content: COLD_CHAIN }),
    title: 'Storing cold medicines',
    kind: 'Sop',
    branchId: null,
    sourceName: 'Cold chain 2026.docx',
    isActive: true,
  });
  // The one document here that belongs to a branch, the first in the list.
  state.documents.put({
    ...addedOn(25),
    ...cut({ id: 'cash', revision: 1 }, { format: 'Text', content: CASH }),
    title: 'Cash at the end of a shift',
    kind: 'Policy',
    branchId: BRANCHES[0].id,
    sourceName: null,
    isActive: true,
  });
  // Being inactive is what marks this one as over, not its age.
  state.documents.put({
    ...addedOn(120),
    ...cut({ id: 'festival', revision: 1 }, { format: 'Text', content: FESTIVAL }),
    title: 'Opening hours during the festival',
    kind: 'Guide',
    branchId: null,
    sourceName: null,
    isActive: false,
  });
}
