import { element } from './element';

/**
 * Opens the browser's print screen for a page of its own. Texts that must not be taken for HTML are put in by
 * `fill` once the page is there.
 */
export async function printPage(
  html: string,
  title: string,
  fill: (page: Document) => void = () => {},
): Promise<void> {
  const frame = element('iframe', { srcdoc: html, ariaHidden: 'true' });
  // Pages carry what customers typed: nothing in them may run.
  frame.sandbox.add('allow-same-origin', 'allow-modals');
  // Unseen, but as wide as a page: the size of letters depends on the paper, and some browsers ask the frame.
  frame.style.cssText = 'position: fixed; left: -210mm; width: 210mm; height: 0; border: 0';
  await new Promise((resolve) => {
    frame.onload = resolve;
    document.body.append(frame);
  });
  const { contentDocument: page, contentWindow: view } = frame;
  if (!page || !view) return;
  page.title = title;
  fill(page);
  view.onafterprint = () => frame.remove();
  view.print();
}
