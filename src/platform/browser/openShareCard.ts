import { element } from './element';
import { openOverlay } from './openOverlay';
import { printPage } from './printPage';
import { screenWords } from './screenWords';

/** On 58 mm as on 80 mm paper, the usual receipt fills the line at this size. */
const RECEIPT = '<pre style="margin: 0; font: 2.5mm/1.3 monospace"></pre>';

/** Shows a text to copy or print; resolves when the user is done with it. */
export async function openShareCard(text: string, title: string): Promise<void> {
  const words = screenWords();
  const shown = element('textarea', {
    readOnly: true,
    value: text,
    // Else it opens at its end.
    selectionEnd: 0,
    ariaLabel: title,
  });
  const copy = element('button', { onclick: copyText }, words.copy);

  /** Works on pages over plain HTTP too, where the clipboard's own interface is missing. */
  function copyText(): void {
    shown.select();
    document.execCommand('copy');
    copy.textContent = words.copied;
  }

  function print(): void {
    void printPage(RECEIPT, title, (page) => page.querySelector('pre')?.append(text));
  }

  let close = () => {};
  await new Promise<void>((leave) => {
    close = openOverlay(
      { name: title, look: 'card', onLeave: leave },
      element('h2', {}, title),
      shown,
      element(
        'div',
        { className: 'buttons' },
        element('button', { onclick: () => leave() }, words.close),
        copy,
        element('button', { className: 'main', onclick: print }, words.print),
      ),
    );
  });
  close();
}
