/** The value of an option, by which it is known. */
export type OptionValue = string | number | boolean;

/** One of the things to choose from, in every control that offers a choice. */
export interface ChoiceOption<Value extends OptionValue = string> {
  value: Value;
  label: string;
  description?: string;
  icon?: string;
  /** Shown in a small badge. */
  count?: number | null;
  /** Takes the place of the test identifier made from the value. */
  testID?: string;
  accessibilityLabel?: string;
}
