import type { Keyboard } from './keyboard';
import type { Surface } from './surface';
import { isButton, isField, nameOf, type View } from './view';

/** Works the phone as somebody does who can't see it: by the names that a screen reader says, without a finger. */
export function createReader(surface: Surface, keyboard: Keyboard, settle: () => Promise<void>) {
  let place: View | undefined;

  const heard = () => surface.heard((view) => isButton(view) || isField(view));

  return {
    /** The app leads the reader to a view. */
    lead(view: View): void {
      place = view;
    },
    /** What the reader is on; nothing when that has gone, and it would begin at the top again. */
    place: () => surface.heard(({ tag }) => tag === place?.tag).map(nameOf)[0],
    async press(name: string | RegExp): Promise<void> {
      const view = heard().find((one) =>
        typeof name === 'string' ? nameOf(one) === name : name.test(nameOf(one)),
      );
      if (!view) throw new Error(`No “${name}” is heard. There is: ${heard().map(nameOf).join(' · ')}`);
      place = view;
      if (isField(view)) keyboard.focus(view);
      else surface.send(view, 'topClick');
      await settle();
    },
  };
}
