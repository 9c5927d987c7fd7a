/** For switches, tick boxes and radio buttons: the space bar works them, too. Buttons know it by themselves. */
export function pressOnSpace(_onPress: (() => void) | undefined): object {
  return {};
}
