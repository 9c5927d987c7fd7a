type ChoiceRole = 'button' | 'radio';

/** The state of a chosen control as each platform reads it out: Android as selected, a browser by its role. */
export function chosenState(role: ChoiceRole, isChosen: boolean) {
  return { 'aria-selected': isChosen, [role === 'radio' ? 'aria-checked' : 'aria-pressed']: isChosen };
}
