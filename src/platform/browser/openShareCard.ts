import { element } from './element';
import { openOverlay } from './openOverlay';
import { printPage } from './printPage';
import { screenWords } from './screenWords';

/** On 58 mm as on 80 mm paper, the usual receipt fills the line at this size. */
const RECEIPT = `<style>
  @page { margin: 4mm }
  body { margin: 0; container-type: inline-size }
  pre { margin: 0; font: 2.45mm/1.3 monospace; white-space: pre-wrap; overflow-wrap: anywhere }
</style><pre></pre>`;

/** What has longer lines than a receipt is no receipt, and may break them. */
const RECEIPT_WIDTH = 48;

/** Shows a text to copy or print; resolves when the user is done with it. */
export async function openShareCard(text: string, title: string): Promise<void> {
  const words = screenWords();
  const shown = element('textarea', {
    readOnly: true,
    value: text,
    // Without this the text would open at its end.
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
    void printPage(RECEIPT, title, (page) => {
      const paper = page.querySelector('pre');
      if (!paper) return;
      paper.append(text);
      // The columns of a receipt stand below each other also on a printer that leaves wider margins.
      const width = Math.max(...text.split('\n').map((line) => line.length));
      if (width <= RECEIPT_WIDTH) paper.style.fontSize = `clamp(1.7mm, ${160 / width}cqw, 2.45mm)`;
    });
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
