import type { ChoiceOption, OptionValue } from './choiceOption';

/** Longer lists can be searched. */
export const MOST_AT_A_GLANCE = 8;

/** The options to show for what was typed; a long list that nobody searches begins with the chosen one. */
export function listedOptions<Value extends OptionValue>(
  options: readonly ChoiceOption<Value>[],
  query: string,
  value?: Value | null,
): readonly ChoiceOption<Value>[] {
  const wanted = query.trim().toLowerCase();
  if (wanted) return options.filter(({ label }) => label.toLowerCase().includes(wanted));
  const chosen = options.find((option) => option.value === value);
  if (!chosen || options.length <= MOST_AT_A_GLANCE) return options;
  return [chosen, ...options.filter((option) => option !== chosen)];
}

/** What was typed, when no option is called that yet. */
export function newOptionName(options: readonly ChoiceOption<OptionValue>[], query: string): string | null {
  const name = query.trim();
  const isKnown = options.some(({ label }) => label.toLowerCase() === name.toLowerCase());
  return isKnown ? null : name || null;
}
