import { isGstin, looksLikeGstin, stateOfGstin } from '@/format/gstin';

import { GST_STATES } from './gstStates';
import { fieldMessage } from '../server/refuse';

/** What was mistyped in a GSTIN in capitals; undefined when nothing was. */
export function gstinTypo(gstin: string): string | undefined {
  if (!looksLikeGstin(gstin)) return fieldMessage('gstinMustBe15Characters2');
  const state = stateOfGstin(gstin);
  if (!GST_STATES.some(({ code }) => code === state))
    return fieldMessage('isNotAGstStateCode', { gstin: state });
  return isGstin(gstin) ? undefined : fieldMessage('gstinCheckCharacterDoesnTMatch');
}
