/*
 * Builds the scanning screen and links its buttons to two callbacks: `tell` passes on what the
 * user did, `onLeave` that the screen is to end. The caller answers through the returned
 * functions, which change the status, ask which product was meant or add a pack to the cart.
 * Neither callback closes the overlay here; that takes a call of the returned `close`.
 */
import { createScanCart } from './createScanCart';
import { element } from './element';
import type { Camera } from './openCamera';
import { openOverlay } from './openOverlay';
import { screenWords } from './screenWords';
import type { ClosingReason, LiveOptions, LiveScanEvent } from '../nativeModules';

interface ScanScreenOptions extends Pick<LiveOptions, 'session' | 'photo' | 'labels'> {
  camera: Camera;
  tell: (event: LiveScanEvent) => void;
  /** The user leaves: "closed", or "photo" to choose one instead. */
  onLeave: (reason: ClosingReason) => void;
}

/**
 * Opens the browser's stand-in for the live scanner: the camera, a line of text, products to choose from, and
 * in a session the cart.
 */
export function openScanScreen({ session, photo, labels, camera, tell, onLeave }: ScanScreenOptions) {
  const words = screenWords();
  const status = element('p', { className: 'status', role: 'status' }, words.aim);
  const choices = element('div', { className: 'choices', hidden: true });
  const done = element('button', { className: 'main', disabled: true }, words.done);
  // Runs after each change of the cart: two packs of one product and one of another give "Done ·
  // 3", and an empty cart disables the button.
  const cart = createScanCart(() => {
    const units = cart.units();
    done.disabled = units === 0;
    done.textContent = units > 0 ? `${words.done} · ${units}` : words.done;
  });
  const readLabel = element('button', { hidden: !labels, onclick: photographLabel }, words.readLabel);
  const choosePhoto = element(
    'button',
    { hidden: !photo, onclick: () => onLeave('photo') },
    words.choosePhoto,
  );
  const panel = element(
    'div',
    { className: 'panel' },
    choices,
    cart.list,
    element('div', { className: 'buttons' }, readLabel, choosePhoto, ...(session ? [done] : [])),
  );

  /** Until the cart is taken over, a change of it would be lost. */
  let isHandingOver = false;
  // `done` can be enabled again without a look at the cart: it was pressed with something in it,
  // and the inert panel keeps the user from emptying it meanwhile.
  function setHandingOver(handsOver: boolean): void {
    isHandingOver = handsOver;
    panel.inert = handsOver;
    done.disabled = handsOver;
  }

  done.onclick = () => {
    setHandingOver(true);
    tell({ type: 'done', rows: cart.rows() });
  };

  // The button stays disabled from the press until `labelDone`, so that one label is read at a
  // time.
  async function photographLabel(): Promise<void> {
    readLabel.disabled = true;
    tell({ type: 'ocr', image: await camera.takePhoto(), frameAt: Date.now() });
  }

  // There is one place for questions, so a new one replaces the one before it. The choices are
  // hidden before `act` runs; the other way round, a question asked by `act` itself would vanish
  // at once.
  function ask(question: string, answers: readonly (readonly [answer: string, act: () => void])[]): void {
    const buttons = answers.map(([answer, act]) => {
      const choose = () => {
        choices.hidden = true;
        act();
      };
      return element('button', { onclick: choose }, answer);
    });
    choices.replaceChildren(element('h2', {}, question), ...buttons);
    choices.hidden = false;
    buttons[0]?.focus();
  }

  /** What was scanned is not lost to a slip of the finger. */
  function leave(): void {
    // During the handover the question would stand in the inert panel, where nobody could answer
    // it.
    if (isHandingOver || cart.units() === 0) return onLeave('closed');
    ask(words.leaveCart, [
      [words.keepScanning, () => {}],
      [words.leave, () => onLeave('closed')],
    ]);
  }

  const close = openOverlay(
    { name: words.scan, look: 'camera', onLeave: leave },
    element('div', { className: 'view' }, camera.video, element('div', { className: 'aim' }), status),
    panel,
    element('button', { className: 'close', ariaLabel: words.close, onclick: leave }, '×'),
  );

  return {
    close,
    finish: () => onLeave('finished'),
    isScanning: () => !isHandingOver,
    showStatus(text: string): void {
      status.textContent = text;
    },
    showChoices(products: readonly { id: string; name: string }[]): void {
      const answers = products.map(({ id, name }) => {
        return [name, () => tell({ type: 'choice', productId: id, name })] as const;
      });
      ask(words.whichOne, [...answers, [words.noneOfThese, () => {}]]);
    },
    // With `off` the button goes away altogether; otherwise it can be pressed again.
    labelDone(off: boolean): void {
      readLabel.disabled = false;
      readLabel.hidden = off;
    },
    add(productId: string, name: string): void {
      status.textContent = name;
      cart.add(productId, name);
    },
    doneFailed: () => setHandingOver(false),
  };
}

export type ScanScreen = ReturnType<typeof openScanScreen>;
