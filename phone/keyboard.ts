import type { Device } from './device';
import type { Place } from './layout';
import type { Surface } from './surface';
import { contains, isField, type View } from './view';

const SHARE_OF_SCREEN = 0.36;
/** The least height of the keyboard, in dp. On a phone that lies on its side this is half of the screen. */
const LEAST_HEIGHT = 180;

/** The field that is being typed in, and the keyboard that comes up for it. */
export function createKeyboard(device: Device, surface: Surface) {
  const { window, insets } = device;
  let focused: View | undefined;
  let height = 0;
  let keystrokes = 0;

  /** Where the keyboard begins; the foot of the screen when it is down. */
  const top = () => window.height - (height && height + insets.bottom);

  function move(newHeight: number): void {
    if (newHeight === height) return;
    height = newHeight;
    const endCoordinates = { screenX: 0, screenY: top(), width: window.width, height };
    device.emit(height ? 'keyboardDidShow' : 'keyboardDidHide', { endCoordinates });
  }

  function focus(view: View): void {
    const before = focused;
    focused = view;
    if (before?.tag !== view.tag) {
      if (before) surface.send(before, 'topBlur');
      surface.send(view, 'topFocus');
    }
    if (isField(view)) move(Math.max(LEAST_HEIGHT, Math.round(window.height * SHARE_OF_SCREEN)));
  }

  function blur(view: View): void {
    if (focused?.tag !== view.tag) return;
    focused = undefined;
    surface.send(view, 'topBlur');
    move(0);
  }

  return {
    top,
    isUp: () => height > 0,
    lower: () => move(0),
    focus,
    blur,
    /** Lowers the keyboard when the field that was typed into is gone. */
    leaveWhatIsGone() {
      if (!focused || surface.isPresent(focused)) return;
      if (surface.all(({ tag }) => tag === focused?.tag).length) return blur(focused);
      focused = undefined;
      move(0);
    },
    /** Scrolls a list or page as Android does, so that the field stays in sight above the keyboard. */
    keepInSight(scroller: View) {
      if (!focused || !contains(scroller, focused)) return;
      const [field, frame] = [focused, scroller].map(surface.placeOf) as [Place, Place];
      const hidden = field.y + field.height - (frame.y + frame.height);
      if (hidden > 0) surface.scrollBy(scroller, hidden);
    },
    isFocused: (view: View) => focused?.tag === view.tag,
    /** Replaces what is in the field. */
    type(text: string) {
      if (!focused) throw new Error(`No field is there for “${text}”.`);
      surface.send(focused, 'topChange', { text, eventCount: ++keystrokes });
    },
    /** The key at the lower right. */
    submit: () => focused && surface.send(focused, 'topSubmitEditing', { text: focused.props.text ?? '' }),
  };
}

export type Keyboard = ReturnType<typeof createKeyboard>;
