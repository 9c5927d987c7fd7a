import { localizeWord } from '@/i18n/serverWords';

import { offeredStates, type Address, type AddressForm, type GstState } from './address';
import type { ChoiceOption } from './choiceOption';

/** "Maharashtra (27)". */
function stateLabel({ name, code }: GstState): string {
  return `${localizeWord('stateName', name)} (${code})`;
}

/** The states that are offered, for a list to choose from. */
export function stateOptions(states: readonly GstState[]): ChoiceOption[] {
  return offeredStates(states).map((state) => ({ value: state.code, label: stateLabel(state) }));
}

/** The name of a state by its code, in use or not; the code itself when the list doesn't hold it. */
export function stateOf(code: string, states: readonly GstState[]): string {
  const state = states.find((known) => known.code === code);
  return state ? stateLabel(state) : code;
}

/** The address as it is written on an envelope, without its empty lines. */
export function addressLines(address: Address | AddressForm, states: readonly GstState[]): string[] {
  const joined = (parts: (string | null)[], separator: string) => parts.filter(Boolean).join(separator);
  return [
    address.line1,
    address.line2 ?? '',
    joined([address.city, address.district], ', '),
    joined([stateOf(address.stateCode, states), address.pinCode], ' – '),
  ].filter((line) => line.trim());
}
