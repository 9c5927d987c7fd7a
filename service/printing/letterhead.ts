import { given, labelled } from './printedTexts';
import type { State } from '../records/state';
import { addressText } from '../setup/address';

/**
 * The names, address and numbers of a pharmacy at the head of a document: today's, but for the GSTIN under
 * which the document was written, where it has stored that.
 */
export function letterhead(
  { branchId, branchGstin }: { branchId: string; branchGstin?: string | null },
  state: State,
) {
  const branch = state.branches.get(branchId);
  const { legalName = '', tradeName } = state.organizations.get(branch?.organizationId ?? '') ?? {};
  const from = tradeName ?? legalName;
  return {
    from,
    fromDetails: given(
      legalName !== from && legalName,
      branch?.address && addressText(branch.address),
      labelled('Phone', branch?.phone),
      labelled('GSTIN', branchGstin ?? branch?.gstin),
      labelled('Drug licence', branch?.drugLicenceNumbers),
    ),
  };
}
