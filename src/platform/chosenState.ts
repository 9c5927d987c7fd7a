type ChoiceRole = 'button' | 'radio';

/** The state of a chosen control, for a screen reader: Android says "selected" of any of them. */
export function chosenState(role: ChoiceRole, isChosen: boolean) {
  return { 'aria-selected': isChosen, ...(role === 'radio' && { 'aria-checked': isChosen }) };
}
