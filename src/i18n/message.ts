import { t, type TextKey, type TextOptions, type Translate } from './translate';

/**
 * A message of a form's own checks. It is put into words only when it is shown, in the language of that
 * moment.
 */
export interface MessageDescriptor {
  key: TextKey;
  params?: TextOptions;
}

/** A message to show: a descriptor, a text, or none. */
export type Message = MessageDescriptor | string | null | undefined;

export function message(key: TextKey, params?: TextOptions): MessageDescriptor {
  return { key, params };
}

/** The words of a message; null when there is nothing to say. */
export function messageText(value: Message, translate: Translate = t): string | null {
  if (!value) return null;
  return typeof value === 'string' ? value : translate(value.key, value.params);
}

/** The words of the messages of a form, by field. */
export function messageTexts(
  values: Readonly<Record<string, MessageDescriptor>>,
  translate: Translate,
): Record<string, string> {
  return Object.fromEntries(
    Object.entries(values).map(([field, { key, params }]) => [field, translate(key, params)]),
  );
}
